/*
 * Shows the link preview above its two states: while `data` is empty a spinner and a waiting text,
 * afterwards the title, a second line and a thumbnail. Both states stand in the same `DraftLine`,
 * so the preview can be declined before it has loaded. The texts fall back with `||`, so an empty
 * title gives way to the site's name and then to the host, just as a missing one does.
 */
import { StyleSheet } from 'react-native';

import { Column } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type LinkPreviewDraft } from '../composer/draft';
import { DraftLine } from '../composer/DraftLine';

/** The preview of the link that is being typed. */
export const LinkDraft = ({ draft: { data }, onClose }: { draft: LinkPreviewDraft; onClose: () => void }) => (
  <DraftLine icon="link" closeLabel="Отправить без превью ссылки" onClose={onClose}>
    {data ? (
      <>
        <Column grow gap={0}>
          <Txt kind="bodySm" weight="700" lines={1}>
            {data.title || data.siteName || data.host}
          </Txt>
          <Txt kind="note" color={C.mu} lines={1}>
            {data.description || data.host}
          </Txt>
        </Column>
        {data.image?.url ? <SmartImage uri={data.image.url} style={styles.thumb} /> : null}
      </>
    ) : (
      <>
        <Spinner />
        <Txt kind="bodySm" color={C.mu}>
          Собираю превью ссылки…
        </Txt>
      </>
    )}
  </DraftLine>
);

/**
 * A fixed square, whatever the picture's own proportions.
 */
const styles = StyleSheet.create({ thumb: { width: 40, height: 40, borderRadius: 8 } });

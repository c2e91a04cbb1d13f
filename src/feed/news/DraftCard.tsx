/*
 * Draws one collected news item for a moderator: cover, title, summary, retelling, source, and the
 * buttons that settle its fate. Approving, hiding and deleting are passed as requests to decide,
 * which the queue provides. The picture buttons work differently: they change the item where it
 * stands and then reload the queue, so the new cover or count arrives through the draft prop.
 */
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { counted } from '@/core/text/numbers';
import { type Decide } from '@/moderation/admin/useQueue';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { openExternal } from '@/ui/openExternal';
import { useAction } from '@/ui/sheets';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { OverlayChip } from '../card/OverlayChip';
import { type NewsItem } from '../records';
import { markFeedDirty } from '../state';

/**
 * decide takes a function that sends the request, not a promise, so nothing is sent until decide
 * calls it. reload reads the whole queue again, not just this item.
 */
type DraftCardProps = { draft: NewsItem; decide: Decide; reload: () => Promise<void> };

/**
 * Approval alone marks the feed dirty, and not before its request has succeeded; a failed one
 * leaves the feed as it was. Optional parts of the item are dropped when empty, except the source
 * row: without a link it shows the source's name in grey and gets null for its press handler.
 */
export function DraftCard({ draft, decide, reload }: DraftCardProps) {
  const { id, useOrigImage, summary, fullText, sourceUrl } = draft;
  // The flag decides alone, with no fallback to the other picture: if the chosen one is missing,
  // the cover is left out together with its chip. The chip's text follows the same flag, so the
  // two agree.
  const cover = useOrigImage ? draft.origImageUrl : draft.imageUrl;
  // Decisions go to the item's public path, the picture requests below to the admin one: id 7
  // gives /news/7/approve here and /admin/news/7/genimage there.
  const path = apiPath`/news/${id}`;
  return (
    <Panel flush role="article">
      {cover ? (
        <View style={styles.cover}>
          <SmartImage uri={cover} style={StyleSheet.absoluteFill} />
          <OverlayChip text={useOrigImage ? 'фото источника' : 'изображение ИИ'} style={styles.origin} />
        </View>
      ) : null}
      <Column gap={10} style={styles.body}>
        <Txt role="heading" kind="h1">
          {draft.title}
        </Txt>
        {summary ? <Txt color={C.mu}>{summary}</Txt> : null}
        {fullText ? (
          <Column gap={6} style={styles.retold}>
            <Txt
              kind="micro"
              color={C.mu2}
            >{`ПОЛНЫЙ ПЕРЕСКАЗ · ${counted(fullText.length, 'символ', 'символа', 'символов')}`}</Txt>
            <Txt kind="bodySm" lines={6}>
              {fullText}
            </Txt>
          </Column>
        ) : null}
        <MaybeButton
          role="link"
          hitSlop={8}
          onPress={sourceUrl ? () => openExternal(sourceUrl) : null}
          style={styles.source}
        >
          <Icon name="link" size={15} color={C.mu} />
          <Txt kind="bodySm" color={sourceUrl ? HUE.blue : C.mu} lines={1}>
            {sourceUrl || draft.sourceName}
          </Txt>
        </MaybeButton>
        <Pictures draft={draft} reload={reload} />
        <Row>
          <Button
            color={HUE.green}
            icon="checkmark"
            label="Одобрить"
            onPress={() => decide(() => write.post(`${path}/approve`).then(markFeedDirty))}
          />
          <Button look="plain" label="Скрыть" onPress={() => decide(() => write.post(`${path}/reject`))} />
          <IconButton
            bare
            icon="trash-outline"
            label="Удалить"
            size={48}
            color={C.red}
            onPress={() => decide(() => write.delete(path))}
            style={styles.remove}
          />
        </Row>
      </Column>
    </Panel>
  );
}

/**
 * Changes the cover or adds a generated picture without deciding on the draft. The cover switch
 * appears only if the source had a photo.
 */
function Pictures({
  draft: { id, origImageUrl, useOrigImage, extraImages },
  reload,
}: Omit<DraftCardProps, 'decide'>) {
  // One action serves both buttons, so while either request or the reload after it is running, the
  // other button is held back too.
  const [busy, run] = useAction();
  const path = apiPath`/admin/news/${id}`;
  // The new value is the opposite of the prop, so the reload is part of the action: until fresh
  // props arrive, a second press would send the same value again.
  const toggleOrig = () => run(() => write.patch(path, { useOrigImage: !useOrigImage }).then(reload));
  const genImage = () => run(() => write.post(`${path}/genimage`).then(reload));
  return (
    <Row wrap>
      {origImageUrl ? (
        <Button
          small
          look={useOrigImage ? 'tinted' : 'plain'}
          icon="image-outline"
          label={useOrigImage ? 'Обложка: исходное фото' : 'Взять исходное фото'}
          busy={busy}
          onPress={toggleOrig}
        />
      ) : null}
      <Button
        small
        look="plain"
        label={`+ ИИ-фото${extraImages?.length ? ` (${extraImages.length})` : ''}`}
        disabled={busy}
        onPress={genImage}
      />
    </Row>
  );
}

/**
 * The cover picture is absolutely positioned and adds no height, so the aspect ratio has to give
 * it: a card 360 wide gets a cover 270 high. The automatic left margin pushes the delete button to
 * the far end of the row, away from the other two.
 */
const styles = StyleSheet.create({
  cover: { aspectRatio: 4 / 3, backgroundColor: C.bg3 },
  origin: { position: 'absolute', right: 8, bottom: 8 },
  body: { padding: 14 },
  retold: {
    padding: 10,
    borderWidth: 1,
    borderColor: C.brd,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  source: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  remove: { marginLeft: 'auto' },
});

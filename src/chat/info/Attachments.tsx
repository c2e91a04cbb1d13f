/*
 * Draws what the attachment tabs of a chat's details are made of: rows of square media tiles,
 * lines for files and links, and the footer that ends the list. None of these parts holds state:
 * entries and page state come in as props, and a press goes out through a callback or to the
 * shared helpers for file actions, opening and copying. The footer is where a retry or a further
 * page is asked for, through the `load` that it is given.
 */
import { StyleSheet, useWindowDimensions } from 'react-native';

import { openWebAddress } from '@/core/links/links';
import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Column, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fileSizeLabel } from '../attachments/labels';
import { fileActions, titleOf } from '../gallery/saving';
import { Tile } from '../gallery/Tile';
import { type AttachmentType, type ChatAttachmentEntry } from '../infoRecords';
import { chatDay } from '../times';
import { type Pages, TILES_IN_ROW } from './attachmentPages';
import { copyLink } from './invitations';

/**
 * Shared with the info screen's header and headings, so that tiles, links and texts keep one side
 * edge.
 */
export const INSET = 14;
const GAP = 3;

export function TileRow({
  entries,
  onOpen,
}: {
  entries: ChatAttachmentEntry[];
  /**
   * `place` counts within this row from 0; the caller adds the row's first index.
   */
  onOpen: (place: number) => void;
}) {
  const { width } = useWindowDimensions();
  // Rounded down so that three tiles and two gaps fit between the insets: at a width of 390, (390
  // - 28 - 6) / 3 = 118.67 gives 118. Rounded up, the row could become wider than the screen.
  const side = Math.floor((width - 2 * INSET - (TILES_IN_ROW - 1) * GAP) / TILES_IN_ROW);
  return (
    <Row gap={GAP} style={styles.tiles}>
      {entries.map((entry, i) => (
        <Tile key={i} compact file={entry} size={{ width: side, height: side }} onPress={() => onOpen(i)} />
      ))}
    </Row>
  );
}

export const FileLine = ({ entry }: { entry: ChatAttachmentEntry }) => (
  <ListRow
    left={<IconTile icon="document-text-outline" color={C.acc} size={44} />}
    title={titleOf(entry)}
    sub={dotted(fileSizeLabel(entry.size), chatDay(entry.createdAt))}
    spoken={`Файл ${titleOf(entry)}`}
    right={null}
    onPress={() => fileActions(entry)}
  />
);

/**
 * The failure is caught here and becomes a toast, so a press can drop the promise with `void`.
 */
const openLink = (url: string) =>
  openWebAddress(url).catch(() => showToast({ text: 'Не получилось открыть ссылку.', tone: 'danger' }));

export const LinkLine = ({ entry: { host, url, createdAt } }: { entry: ChatAttachmentEntry }) => (
  <Pressable
    role="link"
    aria-label={`Ссылка ${host ?? url}`}
    onPress={() => void openLink(url)}
    onLongPress={() => copyLink(url)}
    style={({ pressed }) => [styles.link, pressed && styles.pressed]}
  >
    <IconTile icon="link-outline" color={C.acc} size={44} />
    <Column grow gap={1}>
      <Txt kind="h2" lines={1}>
        {host}
      </Txt>
      <Txt kind="bodySm" color={C.accTxt} lines={1}>
        {url}
      </Txt>
      <Txt kind="note" lines={1}>
        {chatDay(createdAt)}
      </Txt>
    </Column>
  </Pressable>
);

/**
 * Shown only after a load that succeeded and left the list empty.
 */
const NONE: Record<AttachmentType, string> = {
  media: 'Фото и видео в этом чате пока нет.',
  file: 'Файлов в этом чате пока нет.',
  link: 'Ссылок в этом чате пока нет.',
};

type PagesEndProps = {
  type: AttachmentType;
  pages?: Pages;
  load: (type: AttachmentType, further?: boolean) => unknown;
};

/**
 * Missing `pages` means that nothing was asked for yet and counts as loading, so the text for an
 * empty chat doesn't show before the first reply. A failure hides that text too, since it proves
 * nothing about the chat. The retry calls `load` without `further`: it starts again from the first
 * page, even when a later one failed.
 */
export const PagesEnd = ({ type, pages, load }: PagesEndProps) => (
  <Column style={styles.end}>
    {!pages || pages.loading ? (
      <Spinner />
    ) : (
      <>
        {pages.failed ? (
          <Button look="plain" label="Не загрузилось — повторить" onPress={() => load(type)} />
        ) : null}
        {pages.failed || pages.items.length ? null : (
          <Txt color={C.mu} center>
            {NONE[type]}
          </Txt>
        )}
        {pages.nextBefore ? (
          <Button look="plain" label="Показать ещё" onPress={() => load(type, true)} />
        ) : null}
      </>
    )}
  </Column>
);

const styles = StyleSheet.create({
  tiles: { paddingHorizontal: INSET, paddingBottom: GAP },
  link: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: INSET, paddingVertical: 8 },
  pressed: { backgroundColor: ink(0.05) },
  end: { paddingHorizontal: INSET, paddingTop: 16 },
});

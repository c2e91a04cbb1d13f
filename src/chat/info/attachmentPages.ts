/*
 * Loads one chat's attachments by type and shapes them into list rows. `attachmentPages` returns a
 * store and the `load` that writes to it; whoever shows the pages watches the store and passes the
 * items on to `attachmentRows`.
 */
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { createStore } from '@/core/state/store';

import { type AttachmentsReply, type AttachmentType, type ChatAttachmentEntry } from '../infoRecords';

export type Pages = {
  items: ChatAttachmentEntry[];
  /**
   * The server's cursor for the next page. Null means there is none, and `load` with `further`
   * then does nothing.
   */
  nextBefore: string | number | null;
  loading: boolean;
  failed: boolean;
};

export const NO_PAGES: Pages = { items: [], nextBefore: null, loading: false, failed: false };
export const TILES_IN_ROW = 3;

/** A chat's photos, files and links: each kind is loaded when it is first asked for, a page at a time. */
export function attachmentPages(chatId: Id) {
  const byType = createStore<Partial<Record<AttachmentType, Pages>>>({});

  async function load(type: AttachmentType, further = false): Promise<void> {
    const had = byType.get()[type] ?? NO_PAGES;
    // Keeps to one request per type at a time. This holds because `loading` is written below
    // before the first `await`.
    if (had.loading || (further && !had.nextBefore)) return;
    // Builds on the state from before this load, in which `loading` is false: writing a result or
    // a failure thus ends the loading, and a failure keeps the items and the cursor.
    const become = (fields: Partial<Pages>) =>
      byType.set((all) => ({ ...all, [type]: { ...had, failed: false, ...fields } }));
    become({ loading: true });
    const cursor = further ? apiPath`&before=${had.nextBefore ?? ''}` : '';
    const reply = await api
      .get<AttachmentsReply | null>(apiPath`/chats/${chatId}/attachments?type=${type}` + cursor)
      .catch(() => null);
    if (!reply) return become({ failed: true });
    // A further page is added at the end; a first page replaces what was there, so a retry doesn't
    // double the items.
    become({
      items: [...(further ? had.items : []), ...(reply.items ?? [])],
      nextBefore: reply.nextBefore ?? null,
    });
  }
  return { byType, load };
}

export type AttachmentRow = { key: string } & (
  | { kind: 'tiles'; entries: ChatAttachmentEntry[]; firstIndex: number }
  | { kind: 'file' | 'link'; entry: ChatAttachmentEntry }
);

/**
 * Media go three to a row, and the last row takes the rest: 7 items give 3 rows, starting at 0, 3
 * and 6, the last with one tile. Keys come from positions, so they stay the same when pages are
 * added at the end.
 */
export function attachmentRows(type: AttachmentType, items: ChatAttachmentEntry[]): AttachmentRow[] {
  if (type !== 'media') return items.map((entry, i) => ({ key: `${type}:${i}`, kind: type, entry }));
  return Array.from({ length: Math.ceil(items.length / TILES_IN_ROW) }, (_, row) => {
    const firstIndex = row * TILES_IN_ROW;
    return {
      key: `media:${row}`,
      kind: 'tiles',
      firstIndex,
      entries: items.slice(firstIndex, firstIndex + TILES_IN_ROW),
    };
  });
}

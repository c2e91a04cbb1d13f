/*
 * Gives moderation one way to find, show and erase comments, stories and chat messages, whatever
 * list they live in. A lookup by kind and id returns the owner, the fields for the card and an
 * erase function bound to the row that was found. It returns undefined when the thing is gone,
 * which the queue shows as deleted.
 */
import { type ContentReportGroup } from '@/moderation/admin/records';
import { type World } from '@server/world';
import { changeMessage } from '@server/world/chats/rows';
import { type ReportKind } from '@server/world/reports';

import { remove } from '../ask';

/** A thing that may be complained of, as its card shows it, and how it is removed. */
type Content = { ownerId: number; createdAt: string; shown: Partial<ContentReportGroup>; erase(): void };

type Written = { id: string; ownerId: number; text: string; createdAt: string; parentId?: string | null };

/**
 * The rows must be the world's own array, not a copy, because erase takes the comment out of that
 * same array.
 */
function commentAmong(rows: Written[], id: string): Content | undefined {
  const row = rows.find((one) => one.id === id);
  return (
    row && {
      ...row,
      shown: { text: row.text },
      // Replies that name this comment as their parent go with it, or they would hang on a missing
      // one.
      erase: () => remove(rows, (one) => one === row || one.parentId === id),
    }
  );
}

/** By the kind under which a complaint is filed; `kind` is its name in the queue. */
export const CONTENT: Partial<
  Record<ReportKind, { kind: string; find(world: World, id: string): Content | undefined }>
> = {
  postComment: { kind: 'postComment', find: ({ feed }, id) => commentAmong(feed.comments, id) },
  comment: { kind: 'newsComment', find: ({ feed }, id) => commentAmong(feed.newsComments, id) },
  storyComment: { kind: 'storyComment', find: ({ feed }, id) => commentAmong(feed.storyComments, id) },
  story: {
    kind: 'story',
    find({ stories }, id) {
      const row = stories.find((one) => one.id === id);
      if (!row) return;
      const { caption: text, mediaUrl, thumbUrl, mediaType } = row;
      // 86,400,000 ms is 24 hours, so a story created at 09:00 expires at 09:00 the next day.
      const expiresAt = new Date(Date.parse(row.createdAt) + 86_400_000).toISOString();
      return {
        ...row,
        shown: { text, mediaUrl, thumbUrl, mediaType, expiresAt },
        erase: () => remove(stories, (one) => one === row),
      };
    },
  },
  message: {
    kind: 'message',
    // Chats are searched one after another, as a complaint holds the message id but not its chat.
    // A message already marked deleted counts as not found.
    find({ chats }, id) {
      const row = chats.rows.flatMap(({ messages }) => messages).find((one) => one.id === id && !one.deleted);
      return (
        row && {
          ownerId: row.userId,
          createdAt: row.createdAt,
          shown: { text: row.text },
          // The message is marked through changeMessage and not cut out of its chat, unlike
          // comments and stories.
          erase: () => changeMessage(row, { deleted: true }),
        }
      );
    },
  },
};

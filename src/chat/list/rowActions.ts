import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { refreshChatUnread } from '@/core/dock/counters';
import { type Query } from '@/core/load/useApi';
import { createStore } from '@/core/state/store';
import { runAction } from '@/ui/sheets';
import { undoTime } from '@/ui/undoTime';

import { noteChat } from '../changes';
import { askToLeave } from '../leaving';
import { type ChatsReply, type ChatSummary } from '../records';

export const undoMs = () => undoTime(5000);

/** What a row of the list can do. A refused change is undone by the server's own list. */
export function rowActions({ reload }: Pick<Query<ChatsReply>, 'reload'>) {
  /** The chat that was muted a moment ago. */
  const undoable = createStore<Id | null>(null);
  let undoTimer: ReturnType<typeof setTimeout> | undefined;

  function offerUndo(id: Id | null) {
    clearTimeout(undoTimer);
    undoable.set(id);
    if (id !== null) undoTimer = setTimeout(() => undoable.set(null), undoMs());
  }
  const post = (id: Id, what: string, body: object) => () => write.post(apiPath`/chats/${id}/${what}`, body);

  return {
    undoable,
    endUndo: () => offerUndo(null),

    async toggleMute({ id, muted }: ChatSummary) {
      noteChat(id, { muted: !muted });
      offerUndo(muted ? null : id);
      if (await runAction(post(id, 'mute', { muted: !muted }), { phrase: 'сохранить' })) return;
      offerUndo(null);
      void reload();
    },

    async toggleArchive({ id, archived }: ChatSummary) {
      const moved = archived ? { archived: false } : { archived: true, pinned: false, pinnedAt: null };
      noteChat(id, moved);
      const words = archived
        ? { phrase: 'вернуть из архива', done: 'Чат возвращён из архива' }
        : { phrase: 'убрать в архив', done: 'Чат в архиве. Вернётся сам, когда в нём напишут.' };
      if (!(await runAction(post(id, 'archive', { archived: !archived }), words))) return void reload();
      noteChat(id, moved); // a poll may have overtaken the request, and brought the chat back
      void refreshChatUnread(true);
    },

    /** Only the server knows where the chat belongs now. */
    async togglePin({ id, pinned }: ChatSummary) {
      const phrase = pinned ? 'открепить чат' : 'закрепить чат';
      if (await runAction(post(id, 'pin-top', { pinned: !pinned }), { phrase })) void reload();
    },

    askDelete: ({ id, kind }: ChatSummary) => askToLeave(id, kind),
  };
}

export type RowActions = ReturnType<typeof rowActions>;

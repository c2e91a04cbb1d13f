import { apiPath } from '@/core/api/apiPath';
import { mayHaveArrived } from '@/core/api/error';
import { briefly } from '@/core/api/look';
import { inOwnName } from '@/core/api/ownName';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { serial } from '@/core/state/serial';
import { tap } from '@/ui/cues';
import { runAction, showError, showToast } from '@/ui/sheets';

import { TEXT_MAX, withEditing, withoutEditing } from '../composer/draft';
import { type Chat } from '../conversation/chat';
import { nameOf } from '../conversation/meta';
import { readMessages } from '../conversation/sync';
import { findMessage } from '../conversation/thread';
import { quoteOf } from '../messages/rows';
import { type ChatMessage, type MessageReply, type Reaction } from '../records';
import { ownReaction, withReaction } from './reactions';

// What the rider does to one message. Each tells its own failure.

const pathOf = (chat: Chat, id: Id) => apiPath`/chats/${chat.id}/messages/${id}`;

type Change = {
  /** Shown at once. */
  fields?: Partial<ChatMessage>;
  /** Resolves with what the server has made of the message. */
  send(): Promise<Partial<ChatMessage> | null | undefined>;
  /** Whether the server's copy shows that it has been done. */
  isDone?(copy: ChatMessage): boolean;
};

/** When nobody knows the end, the message is looked at before that is a failure, and before it is changed again. */
async function sendOnce(chat: Chat, id: Id, { send, isDone }: Change) {
  const changes = chat.changes.get(String(id))!;
  async function findDone(since: string) {
    const query = apiPath`?after=${chat.thread.get().lastSeq}&since=${since}`;
    const { changed } = await briefly(readMessages(chat.id, query));
    changes.doubtfulSince = null;
    return changed?.find((copy) => sameId(copy.id, id) && isDone?.(copy));
  }
  const done = changes.doubtfulSince && (await findDone(changes.doubtfulSince));
  if (done) return done;
  const { since } = chat.thread.get();
  try {
    return await send();
  } catch (error) {
    if (!since || !isDone || !mayHaveArrived(error)) throw error;
    changes.doubtfulSince = since;
    const arrived = await findDone(since).catch(() => null);
    if (!arrived) throw error;
    return arrived;
  }
}

/** Changes a message, after the changes of the same message that are under way. */
export async function change(chat: Chat, { id }: ChatMessage, what: Change): Promise<void> {
  const changes = chat.changes.get(String(id)) ?? { inOrder: serial(), doubtfulSince: null };
  chat.changes.set(String(id), changes);
  const { fields = {} } = what;
  const waiting = { ...what, send: inOwnName(what.send) };
  chat.tell({ type: 'changing', id, fields });
  let stored: Partial<ChatMessage> | undefined;
  try {
    stored = (await changes.inOrder(() => sendOnce(chat, id, waiting))) ?? fields;
  } finally {
    chat.tell({ type: 'changeEnded', id, fields: stored });
  }
}

/** As it is listed now: a menu or the composer may have held its copy for a while. */
const listed = (chat: Chat, message: ChatMessage) => findMessage(chat.thread.get(), message.id) ?? message;

export const replyTo = (chat: Chat, message: ChatMessage): void =>
  chat.draft.set((draft) => ({ ...draft, replyTo: quoteOf(message) }));

export async function react(chat: Chat, shown: ChatMessage, emoji: string): Promise<void> {
  tap();
  const message = listed(chat, shown);
  const reactions = withReaction(message.reactions ?? [], emoji);
  const what: Change = {
    fields: { reactions },
    async send() {
      const path = `${pathOf(chat, message.id)}/reaction`;
      const reply = await write.post<Sent<{ reactions: Reaction[] }> | null>(path, { emoji });
      return reply?.reactions && { reactions: reply.reactions };
    },
    // Sent twice, it would be taken back.
    isDone: (copy) => ownReaction(copy.reactions) === ownReaction(reactions),
  };
  await runAction(() => change(chat, message, what), { phrase: 'поставить реакцию' });
}

export function edit({ draft, unsavedEdits }: Chat, message: ChatMessage): void {
  const id = String(message.id);
  draft.set((now) => withEditing(now, message, unsavedEdits.get(id)));
  unsavedEdits.delete(id);
}

export async function saveEdit(chat: Chat): Promise<void> {
  const { editing, text: typed } = chat.draft.get();
  if (!editing) return;
  tap();
  const text = typed.trim();
  if (!text && !editing.media?.length) {
    return showToast({ text: 'Пустое сообщение сохранить нельзя — удалите его.', tone: 'danger' });
  }
  if (text.length > TEXT_MAX)
    return showToast({ text: `Сообщение длиннее ${TEXT_MAX} знаков.`, tone: 'danger' });
  chat.draft.set(withoutEditing);
  const left = chat.draft.get();
  if (text === (editing.text ?? '')) return;
  try {
    await change(chat, editing, {
      fields: { text, edited: true },
      send: async () => (await write.patch<MessageReply | null>(pathOf(chat, editing.id), { text }))?.message,
      isDone: (copy) => copy.text === text,
    });
  } catch (error) {
    // The new wording returns to the composer, or waits for the next edit while something else is being written there.
    const now = chat.draft.get();
    if (!now.editing && now.text === left.text && now.assets === left.assets) {
      chat.draft.set(withEditing(now, editing, typed));
    } else chat.unsavedEdits.set(String(editing.id), typed);
    showError(error, 'изменить сообщение');
  }
}

export async function removeMsg(chat: Chat, { id }: ChatMessage, send = write.delete): Promise<void> {
  chat.tell({ type: 'deleting', id });
  const done = await runAction(() => send(pathOf(chat, id)), { phrase: 'удалить сообщение' });
  chat.tell({ type: 'deletionEnded', id, done });
}

/** Null unpins. */
export async function pin(chat: Chat, message: ChatMessage | null): Promise<void> {
  const words = message
    ? { phrase: 'закрепить', done: 'Сообщение закреплено' }
    : { phrase: 'снять закреп', done: 'Закреп снят' };
  await runAction(async () => {
    await write.post(apiPath`/chats/${chat.id}/pin`, { messageId: message?.id ?? null });
    const pinned = message && { id: message.id, userId: message.userId, text: message.text || 'Вложение' };
    chat.tell({ type: 'meta', change: () => ({ pinned }) });
  }, words);
}

/** A club's chat takes the events' path too, with the club's id. */
export async function setBan(chat: Chat, userId: Id, ban: boolean): Promise<void> {
  const { meta, users } = chat.thread.get();
  if (!meta?.event) return;
  const path = apiPath`/events/${meta.event.id}/chat/ban`;
  const name = nameOf(users, userId);
  const words = ban
    ? { phrase: 'отстранить', done: `${name} больше не может писать в этот чат` }
    : { phrase: 'вернуть в чат', done: `${name} снова может писать` };
  await runAction(async () => {
    await (ban ? write.post(path, { userId }) : write.delete(path + apiPath`/${userId}`));
    chat.tell({
      type: 'meta',
      change: ({ banned }) => ({
        banned: [...banned.filter((id) => !sameId(id, userId)), ...(ban ? [userId] : [])],
      }),
    });
  }, words);
}

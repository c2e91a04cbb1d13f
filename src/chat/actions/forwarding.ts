import { apiPath } from '@/core/api/apiPath';
import { type ApiError, noConnection } from '@/core/api/error';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { plural } from '@/core/text/numbers';
import { showError, showToast, type ToastOptions } from '@/ui/sheets';

import { type Chat } from '../conversation/chat';
import { pollTick, readMessages } from '../conversation/sync';
import { type ChatMessage, type ForwardReply } from '../records';

const NO_REASON = 'Не получилось переслать.';
const danger = (text: string): ToastOptions => ({ text, tone: 'danger' });

/** Those of the chats in which the rider's copy of the message has appeared since then, by the server's clock. */
async function chatsWithCopy(message: ChatMessage, chats: Id[], since: string | null): Promise<Id[]> {
  const gist = ({ text, media }: ChatMessage) => JSON.stringify([text || '', media?.length || 0]);
  const isCopy = (one: ChatMessage) =>
    one.mine && one.fwd && since !== null && one.createdAt >= since && gist(one) === gist(message);
  const pages = await Promise.all(chats.map((id) => readMessages(id)));
  return chats.filter((_, i) => pages[i]!.messages?.some(isCopy));
}

/**
 * When nobody knows the end, the copies are looked for at once, and again before the same message is sent once more.
 * `arrivals` would read all the chats before each message: too much for a forest's network.
 */
async function forward(chat: Chat, message: ChatMessage, to: Id[]) {
  const id = String(message.id);
  const doubtful = chat.doubtful.get(id);
  const since = doubtful ?? chat.thread.get().since;
  const find = () => chatsWithCopy(message, to, since);
  const there = doubtful ? await find() : [];
  const left = to.filter((one) => !there.includes(one));
  chat.doubtful.delete(id);
  if (!left.length) return { sent: there, failure: null };
  try {
    const body = { messageId: message.id, to: left };
    const reply = await write.post<ForwardReply | null>(apiPath`/chats/${chat.id}/forward`, body);
    if (!reply) throw noConnection();
    const failure = reply.failed?.length ? reply.failed[0]?.error || NO_REASON : null;
    return { sent: [...there, ...(reply.sent ?? [])], failure };
  } catch (error) {
    if (((error as ApiError).status ?? 500) < 500) throw error;
    chat.doubtful.set(id, since);
    const sent = await find().catch(() => []);
    if (!sent.length) throw error;
    chat.doubtful.delete(id);
    return { sent, failure: sent.length < to.length ? NO_REASON : null };
  }
}

function outcomeOfOne(chats: number, failure: string | null): ToastOptions {
  if (!chats) return danger(failure ?? NO_REASON);
  if (failure) return danger(`Переслано не везде: ${failure}`);
  return {
    text: chats === 1 ? 'Переслано' : `Переслано в ${chats} ${plural(chats, 'чат', 'чата', 'чатов')}`,
  };
}

function outcomeOfMany(gone: number, all: number, failure: string | null): ToastOptions {
  if (!gone) return danger(failure ? `Не переслано: ${failure}` : NO_REASON);
  if (gone === all && !failure) return { text: `Переслано сообщений: ${gone}` };
  return danger(`Переслано ${gone} из ${all}: ${failure ?? NO_REASON}`);
}

function showOwnCopy(chat: Chat, chatIds: Id[]): void {
  if (chatIds.some((id) => sameId(id, chat.id))) void pollTick(chat);
}

export async function forwardTo(chat: Chat, message: ChatMessage, chatIds: Id[]): Promise<void> {
  try {
    const { sent, failure } = await forward(chat, message, chatIds);
    showToast(outcomeOfOne(sent.length, failure));
    showOwnCopy(chat, sent);
  } catch (error) {
    showError(error, 'переслать');
  }
}

/** One after another, so that they arrive in their order. Without a connection the rest is not tried. */
export async function forwardMany(chat: Chat, messages: ChatMessage[], chatIds: Id[]): Promise<void> {
  chat.selection.set(null);
  const left = [...messages];
  let firstFailure: string | null = null;
  for (const message of messages) {
    try {
      const { sent, failure } = await forward(chat, message, chatIds);
      if (sent.length) left.splice(left.indexOf(message), 1);
      firstFailure ??= failure;
    } catch (error) {
      const { status, message: reason } = error as ApiError;
      firstFailure ??= status ? reason : 'нет связи';
      if (!status) break;
    }
  }
  // Another press sends just these.
  if (left.length && chat.screens) {
    chat.selection.set((selected) => [...(selected ?? []), ...left.map(({ id }) => id)]);
  }
  showToast(outcomeOfMany(messages.length - left.length, messages.length, firstFailure));
  showOwnCopy(chat, chatIds);
}

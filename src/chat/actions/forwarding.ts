import { apiPath } from '@/core/api/apiPath';
import { type ApiError, mayHaveArrived, noConnection } from '@/core/api/error';
import { briefly } from '@/core/api/look';
import { inOwnName } from '@/core/api/ownName';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { plural } from '@/core/text/numbers';
import { showError, showToast, type ToastOptions } from '@/ui/sheets';

import { type Chat } from '../conversation/chat';
import { pollTick, readMessages } from '../conversation/sync';
import { type ChatMessage, type ForwardReply } from '../records';

const NO_REASON = 'Не получилось переслать.';
const danger = (text: string): ToastOptions => ({ text, tone: 'danger' });

/** What a copy is known by: nothing tells which message it was made from. */
const copyIn = (chatId: Id, { text, media }: Pick<ChatMessage, 'text' | 'media'>) =>
  JSON.stringify([String(chatId), text || '', media?.length || 0]);

/** Those of the chats that hold a copy of the message which is not accounted for by one like it. */
async function findArrived({ forwards }: Chat, message: ChatMessage, chats: Id[]): Promise<Id[]> {
  const { since, arrived } = forwards;
  const pages = await briefly(Promise.all(chats.map((id) => readMessages(id))));
  return chats.filter((id, i) => {
    const copy = copyIn(id, message);
    const isCopy = (one: ChatMessage) =>
      one.mine && one.fwd && since !== null && one.createdAt >= since && copyIn(id, one) === copy;
    const copies = pages[i]!.messages?.filter(isCopy).length ?? 0;
    return copies > arrived.filter((known) => known === copy).length;
  });
}

/**
 * Forwards the messages of one press. When nobody knows the end, the copies are looked for at once, and again before the
 * same message is sent once more. `arrivals` would read all the chats before each message: too much for a forest's
 * network.
 */
function forwarder(chat: Chat) {
  const { forwards } = chat;
  const { doubtful } = forwards;
  const { since } = chat.thread.get();
  if (!doubtful.size && forwards.since !== since) Object.assign(forwards, { since, arrived: [] });
  const post = inOwnName((body: object) =>
    write.post<ForwardReply | null>(apiPath`/chats/${chat.id}/forward`, body),
  );

  return async function forward(message: ChatMessage, to: Id[]) {
    const id = String(message.id);
    function noted(sent: Id[]): Id[] {
      forwards.arrived.push(...sent.map((one) => copyIn(one, message)));
      return sent;
    }
    const find = async (chats: Id[]) => noted(await findArrived(chat, message, chats));

    const there = doubtful.has(id) ? await find(to) : [];
    const left = to.filter((one) => !there.includes(one));
    doubtful.delete(id);
    if (!left.length) return { sent: there, failure: null };
    try {
      doubtful.add(id);
      const reply = await post({ messageId: message.id, to: left });
      if (!reply) throw noConnection();
      doubtful.delete(id);
      const failure = reply.failed?.length ? reply.failed[0]?.error || NO_REASON : null;
      return { sent: [...there, ...noted(reply.sent ?? [])], failure };
    } catch (error) {
      const sent = mayHaveArrived(error) ? [...there, ...(await find(left).catch(() => []))] : [];
      if (!mayHaveArrived(error) || sent.length) doubtful.delete(id);
      if (!sent.length) throw error;
      return { sent, failure: sent.length < to.length ? NO_REASON : null };
    }
  };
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
    const { sent, failure } = await forwarder(chat)(message, chatIds);
    showToast(outcomeOfOne(sent.length, failure));
    showOwnCopy(chat, sent);
  } catch (error) {
    showError(error, 'переслать');
  }
}

/** One after another, so that they arrive in their order. Without a connection the rest is not tried. */
export async function forwardMany(chat: Chat, messages: ChatMessage[], chatIds: Id[]): Promise<void> {
  chat.selection.set(null);
  const forward = forwarder(chat);
  const left = [...messages];
  let firstFailure: string | null = null;
  for (const message of messages) {
    try {
      const { sent, failure } = await forward(message, chatIds);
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

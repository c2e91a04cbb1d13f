import { apiPath } from '@/core/api/apiPath';
import { type ApiError, noConnection } from '@/core/api/error';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { plural } from '@/core/text/numbers';
import { showError, showToast, type ToastOptions } from '@/ui/sheets';

import { type Chat } from '../conversation/chat';
import { pollTick } from '../conversation/sync';
import { type ChatMessage, type ForwardReply } from '../records';

const NO_REASON = 'Не получилось переслать.';
const danger = (text: string): ToastOptions => ({ text, tone: 'danger' });

async function forward(chat: Chat, { id }: ChatMessage, to: Id[]) {
  const reply = await write.post<ForwardReply | null>(apiPath`/chats/${chat.id}/forward`, {
    messageId: id,
    to,
  });
  if (!reply) throw noConnection();
  return {
    sent: reply.sent ?? [],
    failure: reply.failed?.length ? reply.failed[0]?.error || NO_REASON : null,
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
  let gone = 0;
  let firstFailure: string | null = null;
  for (const message of messages) {
    try {
      const { sent, failure } = await forward(chat, message, chatIds);
      if (sent.length) gone++;
      firstFailure ??= failure;
    } catch (error) {
      const { status, message: reason } = error as ApiError;
      firstFailure ??= status ? reason : 'нет связи';
      if (!status) break;
    }
  }
  showToast(outcomeOfMany(gone, messages.length, firstFailure));
  showOwnCopy(chat, chatIds);
}

import { apiPath } from '@/core/api/apiPath';
import { api, dropCache } from '@/core/api/client';
import { type ApiError, mayHaveArrived, noConnection } from '@/core/api/error';
import { inOwnName } from '@/core/api/ownName';
import { type Id, sameId } from '@/core/api/record';
import { refreshChatUnread } from '@/core/dock/counters';
import { incoming, tap } from '@/ui/cues';
import { showError, showToast } from '@/ui/sheets';

import { noteChat } from '../changes';
import { type ChatMessage, type ChatUsers, type MessagesReply } from '../records';
import { type Chat } from './chat';
import { findMessage } from './thread';

// How an open chat keeps in step with the server. What an answer does to the list is the thread's business.

export const POLL_MS = 3000;
const FULL_PAGE = 50;
const JUMP_PAGES = 8;
/** A minute. */
const TRIES_AFTER_LEAVING = 20;

export async function readMessages(id: Id, query = ''): Promise<MessagesReply> {
  const path = apiPath`/chats/${id}/messages` + query;
  const reply = await api.get<MessagesReply | null>(path);
  dropCache(path); // every tick has a path of its own: they would push all else out of the cache
  if (!reply) throw noConnection();
  return reply;
}

const hasForeign = ({ messages }: MessagesReply) => Boolean(messages?.some(({ mine }) => !mine));

/** Every answer of the server is an occasion to tell it, until that has arrived. */
function markRead(chat: Chat): void {
  if (!chat.isUnread) return;
  chat.isUnread = false;
  noteChat(chat.id, { unread: 0 });
  chat.receipt = api.post(apiPath`/chats/${chat.id}/read`).then(
    // Whoever has left by now was told a count that still held these.
    () => void (chat.screens || refreshChatUnread(true)),
    (error) => {
      if (mayHaveArrived(error)) chat.isUnread = true;
    },
  );
}

/**
 * Whoever has left has no ticks any more. The receipt counts for all that the server has: once something new has come,
 * which they have not seen, it is not sent.
 */
export async function finishReading(chat: Chat): Promise<void> {
  const { lastSeq } = chat.thread.get();
  const read = inOwnName(readMessages);
  await chat.receipt;
  for (let tries = 0; tries < TRIES_AFTER_LEAVING && chat.isUnread && !chat.screens; tries++) {
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
    const news = await read(chat.id, apiPath`?after=${lastSeq}`).catch(() => null);
    if (chat.screens || (news && hasForeign(news))) return;
    if (news) markRead(chat);
    await chat.receipt;
  }
}

/** Whoever has to confirm a second factor first still belongs to the chat. */
const isPutOut = ({ status, needStepUp }: ApiError) => status === 403 && !needStepUp;

export async function loadFirstPage(chat: Chat): Promise<void> {
  const counts = chat.firstPages.ticket();
  try {
    const reply = await readMessages(chat.id);
    if (!chat.screens || !counts()) return;
    chat.tell({ type: 'firstPage', reply });
    chat.isUnread ||= hasForeign(reply);
    markRead(chat);
  } catch (error) {
    const isGone = (error as ApiError).status === 404 || isPutOut(error as ApiError);
    if (chat.screens) chat.tell({ type: isGone ? 'gone' : 'loadFailed' });
  }
}

export async function pollTick(chat: Chat): Promise<void> {
  if (chat.isTicking) return;
  chat.isTicking = true;
  const { lastSeq, since, generation } = chat.thread.get();
  try {
    const reply = await readMessages(
      chat.id,
      apiPath`?after=${lastSeq}` + (since ? apiPath`&since=${since}` : ''),
    );
    chat.tell({ type: 'tick', asked: { since, generation }, reply });
    if (!chat.screens || generation !== chat.thread.get().generation) return;
    if (hasForeign(reply)) {
      chat.isUnread = true;
      incoming();
    }
    markRead(chat);
  } catch (error) {
    if (!chat.screens) return;
    if ((error as ApiError).status === 404) chat.tell({ type: 'gone' });
    else if (isPutOut(error as ApiError)) await loadFirstPage(chat); // which decides
  } finally {
    chat.isTicking = false;
  }
}

/** Every few seconds: what is new. Where no list has come yet, a tick would begin it at the chat's first message. */
export function catchUp(chat: Chat): Promise<void> {
  const { lastSeq, loading, loadFailed } = chat.thread.get();
  return !lastSeq && (loading || loadFailed) ? loadFirstPage(chat) : pollTick(chat);
}

/** Up to so many pages before the oldest listed message, or fewer once `isEnough`. The list is not touched. */
async function olderPages(chat: Chat, most: number, isEnough = (_page: ChatMessage[]) => false) {
  const { messages: listed, since, generation } = chat.thread.get();
  const before = listed[0]!.seq;
  let messages: ChatMessage[] = [];
  let users: ChatUsers = {};
  let full = true;
  for (let pages = 0; pages < most && full && chat.screens && !isEnough(messages); pages++) {
    const reply = await readMessages(chat.id, apiPath`?before=${messages[0]?.seq ?? before}`);
    const page = reply.messages ?? [];
    messages = [...page, ...messages];
    users = { ...users, ...reply.users };
    full = page.length >= FULL_PAGE;
  }
  return { type: 'history' as const, asked: { since, generation }, before, messages, users, full };
}

function hasHistory(chat: Chat): boolean {
  const { hasMore, messages } = chat.thread.get();
  return hasMore && messages.length > 0;
}

export async function loadMore(chat: Chat): Promise<void> {
  if (!hasHistory(chat) || chat.loadingMore.get()) return;
  chat.loadingMore.set(true);
  try {
    chat.tell(await olderPages(chat, 1));
  } catch (error) {
    if (chat.screens) showError(error, 'загрузить историю');
  } finally {
    chat.loadingMore.set(false);
  }
}

/** Brings a message into view, out of the history if need be. */
export async function jumpTo(chat: Chat, id: Id): Promise<void> {
  tap();
  const isListed = () => Boolean(findMessage(chat.thread.get(), id));
  const isAmong = (messages: ChatMessage[]) => messages.some((message) => sameId(message.id, id));
  if (isListed()) return chat.revealTarget.set(id);
  if (chat.isJumping) return;
  chat.isJumping = true;
  try {
    // A second round only when the list's oldest end has moved meanwhile, and the pages no longer fit before it.
    while (chat.screens && !isListed() && hasHistory(chat)) {
      const history = await olderPages(chat, JUMP_PAGES, isAmong);
      if (!isAmong(history.messages)) break;
      chat.tell(history);
    }
    if (isListed()) chat.revealTarget.set(id);
    else if (chat.screens) {
      showToast({ text: 'Это сообщение слишком далеко в истории или уже удалено.', tone: 'danger' });
    }
  } catch (error) {
    if (chat.screens) showError(error, 'перейти к сообщению');
  } finally {
    chat.isJumping = false;
  }
}

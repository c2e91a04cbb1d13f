import { changeCache } from '@/core/api/client';
import { type Id, sameId } from '@/core/api/record';

import { type ChatsReply, type ChatSummary } from './records';

// What the rider has done to a chat. The list shows it at once, also where it opens with the last reply, until the server
// has told what it makes of it.

type Change = (reply: ChatsReply) => ChatsReply;

const lists = new Set<(change: Change) => void>();

/** For a mounted list. Returns the function that ends it. */
export function onChatsChanged(apply: (change: Change) => void): () => void {
  lists.add(apply);
  return () => void lists.delete(apply);
}

function tell(change: (chats: ChatSummary[]) => ChatSummary[]): void {
  const apply: Change = (reply) => ({ ...reply, chats: reply.chats && change(reply.chats) });
  changeCache('/chats', apply);
  for (const list of [...lists]) list(apply);
}

export const noteChat = (id: Id, fields: Partial<ChatSummary>): void =>
  tell((chats) => chats.map((chat) => (sameId(chat.id, id) ? { ...chat, ...fields } : chat)));

export const noteChatGone = (id: Id): void => tell((chats) => chats.filter((chat) => !sameId(chat.id, id)));

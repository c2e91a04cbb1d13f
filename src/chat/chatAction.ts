import { type Id } from '@/core/api/record';

import { type ChatAttachmentDraft } from './records';

/** What a chat's screen is to do once, when it next shows: open its search, or take files into the composer. */
export type ChatAction = 'search' | { draft: ChatAttachmentDraft[] };

const waiting = new Map<string, ChatAction>();

export const setChatAction = (chatId: Id, action: ChatAction): void =>
  void waiting.set(String(chatId), action);

export function takeChatAction(chatId: Id): ChatAction | null {
  const action = waiting.get(String(chatId)) ?? null;
  waiting.delete(String(chatId));
  return action;
}

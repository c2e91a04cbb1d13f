import { useCallback, useEffect, useState } from 'react';

import { refreshChatUnread } from '@/core/dock/counters';
import { poll } from '@/core/load/polling';
import { useRenewal } from '@/core/load/renewed';
import { useScreenFocus } from '@/core/load/screenFocus';

import { takeChatAction } from '../chatAction';
import { withAssets, worthKeeping } from '../composer/draft';
import { type Chat } from './chat';
import { catchUp, finishReading, loadFirstPage, POLL_MS } from './sync';
import { chatOf } from './unsent';

/** The screen that asked for the search has to slide away first. */
const SEARCH_AFTER_MS = 380;

/** Follows the server until the function that it returns is called. */
function follow(chat: Chat): () => void {
  void loadFirstPage(chat);
  let rounds = 0;
  // A poll begins at once, but its first round is the first page's.
  const stopTicks = poll(
    () => rounds++ > 0 && catchUp(chat),
    () => POLL_MS,
  );

  const action = takeChatAction(chat.id);
  let search: ReturnType<typeof setTimeout> | undefined;
  if (action === 'search') search = setTimeout(() => chat.overlay.set({ kind: 'search' }), SEARCH_AFTER_MS);
  else if (action) chat.draft.set((draft) => withAssets(draft, action.draft));

  return () => {
    stopTicks();
    clearTimeout(search);
    void refreshChatUnread(true);
  };
}

/** The chat may be open twice, one above a passport that was opened from the other. */
function open(chat: Chat): () => void {
  chat.screens++;
  return () => {
    if (--chat.screens) return;
    chat.draft.set(worthKeeping);
    chat.selection.set(null);
    chat.overlay.set(null);
    chat.revealTarget.set(null);
    void finishReading(chat);
    chat.tell({ type: 'closed' });
  };
}

/** The conversation of a screen: it follows the server while that is in front. */
export function useChat(id: string): Chat {
  const [chat] = useState(() => chatOf(id));
  useEffect(() => open(chat), [chat]);
  useScreenFocus(useCallback(() => follow(chat), [chat]));
  useRenewal(() => chat.tell({ type: 'redrawn' }));
  return chat;
}

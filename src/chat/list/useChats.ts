/*
 * Joins the loaded list to what changes it: the clock and pushes poll it while focused, and
 * changes noted elsewhere are written into its data by setData.
 */
import { useCallback, useEffect, useMemo } from 'react';

import { refreshChatUnread } from '@/core/dock/counters';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useApi } from '@/core/load/useApi';
import { onPushReceived } from '@/core/push';

import { onChatsChanged } from '../changes';
import { type ChatsReply } from '../records';
import { rowActions } from './rowActions';

const POLL_MS = 15_000;

/** The rider's chats, kept fresh while the list has the focus: by the clock, and by every push of a chat. */
export function useChats() {
  const query = useApi<ChatsReply>('/chats');
  const { reload, poll, setData } = query;

  useScreenFocus(
    useCallback(() => {
      const timer = setInterval(poll, POLL_MS);
      const stopListening = onPushReceived(({ chatId }) => {
        if (!chatId) return;
        void poll();
        void refreshChatUnread(true);
      });
      return () => {
        clearInterval(timer);
        stopListening();
        // On leaving the list the unread counter is read once more.
        void refreshChatUnread(true);
      };
    }, [poll]),
  );

  useEffect(() => onChatsChanged(setData), [setData]);
  // Kept between renders, because the actions hold the undo store and its timer.
  const actions = useMemo(() => rowActions({ reload }), [reload]);
  // The effect's cleanup is endUndo, so no timer is left running after unmounting.
  useEffect(() => actions.endUndo, [actions]);
  return { query, actions };
}

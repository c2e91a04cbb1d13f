/*
 * Waits until the wanted message is among the rows of a focused screen, then scrolls to it and
 * lights it up for a while through `chat.flashed`, which the rows read.
 */
import { type LegendListRef } from '@legendapp/list/react-native';
import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect, useRef } from 'react';

import { sameId } from '@/core/api/record';
import { useStore } from '@/core/state/store';
import { scrollToMiddle } from '@/platform/screen/listScrolling';

import { type Chat } from '../conversation/chat';
import { type MessageRowData } from './rows';

/** Rows that have just come out of the history have to find their places first. */
const SETTLE_MS = 120;
const FLASH_MS = 2000;

/** Scrolls the chat's `revealTarget` into the middle, and flashes it. */
export function useReveal(chat: Chat, rows: MessageRowData[], list: RefObject<LegendListRef | null>): void {
  const target = useStore(chat.revealTarget);
  const flash = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isFocused = useIsFocused();
  // A plain boolean, so rows that change during the wait do not restart the timer.
  const isListed = isFocused && target !== null && rows.some(({ message }) => sameId(message.id, target));

  useEffect(() => {
    if (!isListed) return;
    const timer = setTimeout(() => {
      void scrollToMiddle(list.current, String(target));
      // Clearing the target runs this effect's cleanup. The flash timer is therefore kept in a
      // ref, out of the cleanup's reach.
      chat.revealTarget.set(null);
      chat.flashed.set(target);
      // Otherwise the timer of an earlier reveal would put out the new flash too soon.
      clearTimeout(flash.current);
      flash.current = setTimeout(() => chat.flashed.set(null), FLASH_MS);
    }, SETTLE_MS);
    return () => clearTimeout(timer);
  }, [chat, list, target, isListed]);
}

import { type LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useRef } from 'react';
import { type LayoutChangeEvent } from 'react-native';

import { useLatest } from '@/core/state/useLatest';
import { placeOf } from '@/platform/screen/placeOf';

const LOOK_EVERY_MS = 100;
const MOST_LOOKS = 20;
const ROOM_ABOVE = 64;

/**
 * Scrolls a list to a pane in its head, whose `onLayout` it gives. 'soon' waits until what stands above the pane has
 * loaded and moves it no more, but no longer than two seconds: by then the rider scrolls by themselves.
 */
export function useLanding(list: RefObject<LegendListRef | null>, landing: 'soon' | 'now' | undefined) {
  const place = useRef<(() => { y: number }) | null>(null);
  const latest = useLatest(landing);
  const isWanted = landing !== undefined;
  useEffect(() => {
    if (!isWanted) return;
    let looks = 0;
    let wasSettled = false; // at the look before: it has been laid out since
    const timer = setInterval(() => {
      const isLast = ++looks === MOST_LOOKS;
      const pane = wasSettled || isLast ? place.current?.() : null;
      wasSettled = latest.current === 'now';
      if (pane)
        void list.current?.scrollToOffset({ offset: Math.max(0, pane.y - ROOM_ABOVE), animated: true });
      if (pane || isLast) clearInterval(timer);
    }, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [list, isWanted, latest]);
  return (event: LayoutChangeEvent) => void (place.current = placeOf(event));
}

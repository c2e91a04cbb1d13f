import { type RefObject, useEffect, useRef } from 'react';
import { type LayoutChangeEvent, type ScrollView } from 'react-native';

import { useLatest } from '@/core/state/useLatest';
import { placeOf } from '@/platform/screen/placeOf';

const LOOK_EVERY_MS = 100;
const MOST_LOOKS = 20;
const ROOM_ABOVE = 64;

/**
 * Scrolls to a pane, whose `onLayout` it gives. It waits until what stands above the pane has loaded and moves it no
 * more, but no longer than two seconds: by then the rider scrolls by themselves.
 */
export function useLanding(scroll: RefObject<ScrollView | null>, wanted: boolean, isSettled: boolean) {
  const place = useRef<(() => { y: number }) | null>(null);
  const settled = useLatest(isSettled);
  useEffect(() => {
    if (!wanted) return;
    let looks = 0;
    let wasSettled = false; // at the look before: it has been laid out since
    const timer = setInterval(() => {
      const isLast = ++looks === MOST_LOOKS;
      const pane = wasSettled || isLast ? place.current?.() : null;
      wasSettled = settled.current;
      if (pane) scroll.current?.scrollTo({ y: Math.max(0, pane.y - ROOM_ABOVE), animated: true });
      if (pane || isLast) clearInterval(timer);
    }, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [scroll, wanted, settled]);
  return (event: LayoutChangeEvent) => void (place.current = placeOf(event));
}

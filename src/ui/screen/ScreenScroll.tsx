/*
 * Joins a ScrollView to `useScrolling`, which supplies the padding, the pull and the scroll
 * handler, and gets a way to scroll to the top in return.
 */
import { type RefObject, useRef } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

import { type Scrolling, useScrolling } from './scrolling';

export type ScreenScrollProps = Omit<ScrollViewProps, 'onScroll'> &
  Scrolling & { gap?: number; scrollRef?: RefObject<ScrollView | null> };

/** A screen's column, when all of it may be drawn at once. */
export function ScreenScroll({
  onRefresh,
  onScroll,
  inset,
  gap = 12,
  scrollRef,
  contentContainerStyle,
  ...view
}: ScreenScrollProps) {
  const own = useRef<ScrollView>(null);
  const ref = scrollRef ?? own;
  const { props, padding } = useScrolling({ onRefresh, onScroll, inset }, () =>
    ref.current?.scrollTo({ y: 0 }),
  );
  // Later styles win: the `paddingBottom` of 16 that `FormScreen` passes with a footer replaces
  // the computed one.
  return (
    <ScrollView
      ref={ref}
      style={{ flex: 1 }}
      {...props}
      {...view}
      contentContainerStyle={[padding, { gap }, contentContainerStyle]}
    />
  );
}

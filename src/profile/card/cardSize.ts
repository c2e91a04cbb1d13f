import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet } from 'react-native';

export type CardSize = { w: number; h: number };

/** For a card with a drawn background: its size, and the `onLayout` that measures it. */
export function useCardSize() {
  const [size, setSize] = useState<CardSize>({ w: 0, h: 0 });
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSize((now) =>
      now.w === layout.width && now.h === layout.height ? now : { w: layout.width, h: layout.height },
    );
  return [size, onLayout] as const;
}

/** A drawing fills its card, which clips it, and takes no touches. */
export const overCard = [StyleSheet.absoluteFill, { pointerEvents: 'none' } as const];

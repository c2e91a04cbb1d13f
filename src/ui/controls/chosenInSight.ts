import { useCallback, useEffect, useRef } from 'react';
import { type LayoutChangeEvent, type ScrollView, useWindowDimensions } from 'react-native';

/** For a row that scrolls sideways across the screen: brings the chosen item to its middle, whoever has chosen it. */
export function useChosenInSight(chosen: string | null) {
  const ref = useRef<ScrollView>(null);
  const middles = useRef(new Map<string | null, number>());
  const { width } = useWindowDimensions();
  const show = useCallback(() => {
    const middle = middles.current.get(chosen);
    if (middle !== undefined) ref.current?.scrollTo({ x: Math.max(0, middle - width / 2) });
  }, [chosen, width]);
  useEffect(show, [show]);
  const onLayoutOf =
    (key: string) =>
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      middles.current.set(key, layout.x + layout.width / 2);
      if (key === chosen) show();
    };
  return [ref, onLayoutOf] as const;
}

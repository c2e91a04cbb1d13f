/*
 * Writes changing values from Reanimated reactions straight into the page's elements, so that a
 * new text or window needs no render by React. Each component holds a ref to its element, and its
 * reaction does nothing while that ref is empty.
 */
import { useRef } from 'react';
import { Text, View } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import Svg from 'react-native-svg';

import { type LiveSvgProps, type LiveTextProps } from './live.types';

// A browser has one thread: the page's elements are written directly.

export function LiveText({ text, style }: LiveTextProps) {
  const element = useRef<Text & HTMLElement>(null);
  useAnimatedReaction(
    () => text.get(),
    (now) => {
      if (element.current) element.current.textContent = now;
    },
  );
  return <Text ref={element} numberOfLines={1} style={[{ pointerEvents: 'none' }, style]} />;
}

export function LiveSvg({ window, height, children }: LiveSvgProps) {
  const frame = useRef<View & HTMLElement>(null);
  // The `Svg` must stay the first child of the `View`, where this looks for it.
  useAnimatedReaction(
    () => window.get(),
    ({ x, width }) => frame.current?.firstElementChild?.setAttribute('viewBox', `${x} 0 ${width} ${height}`),
  );
  return (
    <View ref={frame}>
      <Svg width="100%" height={height} preserveAspectRatio="none">
        {children}
      </Svg>
    </View>
  );
}

import { type ReactNode, useState } from 'react';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { secureStore } from '@/platform/storage/secureStore';
import { useReducedMotion } from '@/ui/reducedMotion';
import { M } from '@/ui/theme';

function stored<Key extends string>(name: string, segments: readonly { key: Key }[]): Key | undefined {
  try {
    const value = secureStore.readNow(name);
    return segments.find(({ key }) => key === value)?.key;
  } catch {
    return undefined;
  }
}

/** The chosen segment of a tab, kept across starts under `name`. Its pane goes through `faded`, which eases each change. */
export function useSegment<Segment extends { key: string }>(
  name: string,
  segments: readonly Segment[],
  atFirst: Segment['key'],
) {
  const [chosen, setChosen] = useState<Segment['key']>(() => stored(name, segments) ?? atFirst);
  const still = useReducedMotion();
  const opacity = useSharedValue(1);
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  function choose(next: Segment['key']) {
    setChosen(next);
    secureStore.write(name, next).catch(() => {}); // it holds until the app is closed all the same
    if (still) return;
    opacity.set(0.55);
    opacity.set(withTiming(1, { duration: M.dur.fast }));
  }
  return {
    segment: segments.find(({ key }) => key === chosen)!,
    choose,
    faded: (pane: ReactNode) => <Animated.View style={[{ flex: 1 }, fading]}>{pane}</Animated.View>,
  };
}

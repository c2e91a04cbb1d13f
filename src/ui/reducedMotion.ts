import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';

import { createStore, useStore } from '@/core/state/store';

const reduced = createStore<boolean | null>(null);

const ask = () =>
  AccessibilityInfo.isReduceMotionEnabled().then(
    (answer) => reduced.set(Boolean(answer)),
    () => {}, // asked again by the next view that mounts
  );

void ask();
AccessibilityInfo.addEventListener('reduceMotionChanged', (answer) => reduced.set(Boolean(answer)));

/** True while the system asks for reduced motion: animations then show their end state or a short fade. */
export function useReducedMotion(): boolean {
  const answer = useStore(reduced);
  useEffect(() => {
    if (reduced.get() === null) void ask();
  }, []);
  return answer ?? false;
}

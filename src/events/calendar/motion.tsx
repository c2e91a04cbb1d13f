import { type ReactNode, useEffect, useState } from 'react';
import { LayoutAnimation } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withSpring,
} from 'react-native-reanimated';

import { FadeInUp } from '@/ui/motion/FadeInUp';
import { useReducedMotion } from '@/ui/reducedMotion';

const ENTRANCE_MS = 1000;
const GROW = { stiffness: 154, damping: 20, mass: 1 };
const SHRINK = { stiffness: 149, damping: 15, mass: 1 };

/** Gives what makes the next change of layout a smooth one. */
export function useSmoothLayout(): () => void {
  const still = useReducedMotion();
  return () => void (still || LayoutAnimation.easeInEaseOut());
}

type EntranceProps = { delay?: number; /** When the list appeared. */ since: number; children: ReactNode };

/** Rows come in with the screen. Those that scrolling brings into being later are simply there. */
export function Entrance({ delay, since, children }: EntranceProps) {
  const [isFirst] = useState(() => delay !== undefined && Date.now() - since < ENTRANCE_MS);
  return isFirst ? <FadeInUp delay={delay}>{children}</FadeInUp> : children;
}

/** Shows where something has moved to. */
export function PopHighlight({ active, children }: { active: boolean; children: ReactNode }) {
  const scale = useSharedValue(1);
  useEffect(() => {
    if (active) scale.set(withDelay(280, withSequence(withSpring(1.05, GROW), withSpring(1, SHRINK))));
  }, [active, scale]);
  const popping = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return <Animated.View style={popping}>{children}</Animated.View>;
}

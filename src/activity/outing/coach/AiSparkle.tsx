import Animated, { useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';

import { Icon } from '@/ui/Icon';
import { useEndless } from '@/ui/motion/endless';
import { C, M } from '@/ui/theme';

const breathe = () => withRepeat(withTiming(1, { duration: 900, easing: M.ease.breathe }), -1, true);

/** The breathing mark of every way to the coach. */
export function AiSparkle({ size = 20, color = C.acc }: { size?: number; color?: string }) {
  const breath = useEndless(breathe, { rest: 0.5 });
  const style = useAnimatedStyle(() => ({
    opacity: 0.55 + 0.45 * breath.get(),
    transform: [{ scale: 0.88 + 0.24 * breath.get() }],
  }));
  return (
    <Animated.View style={style}>
      <Icon name="sparkles" size={size} color={color} />
    </Animated.View>
  );
}

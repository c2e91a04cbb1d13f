import { useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';
import Animated, { useAnimatedProps } from 'react-native-reanimated';
import Svg from 'react-native-svg';

import { type LiveSvgProps, type LiveTextProps } from './live.types';

// The display thread writes the native views' own props. When they have come to rest, Reanimated hands them to the
// component as well, which would overrule them: so each is given under the component's name too.

const AnimatedInput = Animated.createAnimatedComponent(TextInput);
const AnimatedSvg = Animated.createAnimatedComponent(Svg);

/** A read-only field: the text of a `Text` is no prop. */
export function LiveText({ text, style }: LiveTextProps) {
  const animatedProps = useAnimatedProps(() => ({ text: text.get(), defaultValue: text.get() }));
  return (
    <AnimatedInput
      editable={false}
      allowFontScaling={false}
      underlineColorAndroid="transparent"
      animatedProps={animatedProps}
      style={[styles.text, style]}
    />
  );
}

export function LiveSvg({ window, height, children }: LiveSvgProps) {
  const [first] = useState(() => window.get());
  const animatedProps = useAnimatedProps(() => {
    const { x, width } = window.get();
    return { minX: x, vbWidth: width, viewBox: `${x} 0 ${width} ${height}` };
  });
  return (
    <AnimatedSvg
      width="100%"
      height={height}
      viewBox={`${first.x} 0 ${first.width} ${height}`}
      preserveAspectRatio="none"
      animatedProps={animatedProps}
    >
      {children}
    </AnimatedSvg>
  );
}

const styles = StyleSheet.create({ text: { padding: 0, pointerEvents: 'none' } });

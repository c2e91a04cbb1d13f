import { type ReactNode, useEffect, useState } from 'react';
import { Keyboard, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { T } from './theme';

/**
 * How much of the window's bottom the keyboard covers. `bar` is the system's bar, which the keyboard's height leaves
 * out, `shrunk` what the system took off the window for the keyboard.
 */
export const keyboardCover = (keyboard: number, bar: number, shrunk: number): number =>
  keyboard > 0 ? Math.max(0, keyboard + bar - Math.max(0, shrunk)) : 0;

const heightNow = () => (Keyboard.isVisible() ? (Keyboard.metrics()?.height ?? 0) : 0);

/** The part of the window's bottom that the keyboard covers, 0 while it is hidden. */
export function useKeyboardInset(): number {
  const { height } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const [keyboard, setKeyboard] = useState(heightNow);
  const [fullHeight, setFullHeight] = useState(height);
  if (keyboard === 0 && fullHeight !== height) setFullHeight(height);

  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', (event) =>
      setKeyboard(event.endCoordinates?.height ?? 0),
    );
    const hidden = Keyboard.addListener('keyboardDidHide', () => setKeyboard(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);

  return keyboardCover(keyboard, bottom, fullHeight - height);
}

type BarProps = { children: ReactNode; style?: StyleProp<ViewStyle>; minPad?: number };

/** A bottom bar whose content stays above the keyboard. */
export function KeyboardSafeBar({ children, style, minPad = T.space.sm }: BarProps) {
  const keyboard = useKeyboardInset();
  const { bottom } = useSafeAreaInsets();
  const paddingBottom = keyboard > 0 ? keyboard + minPad : Math.max(bottom, minPad);
  return <View style={[style, { paddingBottom }]}>{children}</View>;
}

/** The end of a scrolling form: lets its last field rise above the keyboard. */
export function KeyboardPad() {
  const height = useKeyboardInset();
  return height > 0 ? <View style={{ height }} /> : null;
}

import { type ReactNode } from 'react';
import { type StyleProp, type TextStyle } from 'react-native';
import { type DerivedValue } from 'react-native-reanimated';

// Views that follow a finger at every frame, without being drawn anew by React.

export type LiveTextProps = {
  text: DerivedValue<string>;
  /** Give it a width, or a share of a row: on the phone it does not grow with its text. */
  style?: StyleProp<TextStyle>;
};

export type LiveSvgProps = {
  /** The part of the drawing that is stretched over the whole width. */
  window: DerivedValue<{ x: number; width: number }>;
  /** Of the view and of the drawing alike. */
  height: number;
  children: ReactNode;
};

import { type View } from 'react-native';

export type CaptureOptions = {
  /** A PNG keeps what is transparent. */
  format?: 'png' | 'jpg';
  /** Of a JPEG, from 0 to 1. */
  quality?: number;
  /** Pixels; the height follows. Else as many as the screen has. */
  width?: number;
};

/**
 * A picture file of a view, which may lie off screen. The view needs `collapsable={false}`, and each picture in it
 * `loading="eager"`: a browser would wait half a minute for one that is off screen.
 */
export type CaptureView = (view: View, options?: CaptureOptions) => Promise<string>;

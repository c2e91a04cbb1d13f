import { type Vibrate } from './vibrate.types';

/** A browser's pattern begins with a buzz: one of no length goes in front. */
export const vibrate: Vibrate = (pattern) =>
  void navigator.vibrate?.(typeof pattern === 'number' ? pattern : [0, ...pattern]);

/** One buzz of so many milliseconds, or waits and buzzes in turn, beginning with a wait. Never throws. */
export type Vibrate = (pattern: number | readonly number[]) => void;

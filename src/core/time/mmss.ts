import { twoDigits } from './civilDay';

/** The length of a recording, in whole seconds: 65.9 is "1:05". */
export const mmss = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${twoDigits(Math.floor(seconds % 60))}`;

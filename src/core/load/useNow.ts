import { useCallback, useState } from 'react';

import { poll } from './polling';
import { useScreenFocus } from './screenFocus';

const MINUTE_MS = 60_000;
const LOOK_EVERY_MS = 10_000;

const thisMinute = () => Math.floor(Date.now() / MINUTE_MS) * MINUTE_MS;

const follow = (tell: (now: number) => void) =>
  poll(
    () => tell(thisMinute()),
    () => LOOK_EVERY_MS,
  );

/**
 * The present, to the minute, for a screen that stays open while its day begins: also on a phone that has slept in a
 * pocket since yesterday.
 */
export function useNow(): number {
  const [now, setNow] = useState(thisMinute);
  useScreenFocus(useCallback(() => follow(setNow), []));
  return now;
}

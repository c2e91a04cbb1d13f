import { useRef } from 'react';

/** On a phone the press follows in the same moment, in a browser a little after the finger has left. */
const CLICK_MS = 300;

/**
 * Handlers for a `Pressable` whose press is a time. It acts when the finger lifts, but the time is that of its coming
 * down: gloves press long. `act` learns how many milliseconds ago that was, and 0 of a press without a finger, as a
 * screen reader makes it.
 */
export function usePressTime(act: (heldMs: number) => void) {
  const touch = useRef({ down: 0, up: -Infinity });
  return {
    onPressIn: () => void (touch.current = { down: performance.now(), up: Infinity }),
    onPressOut: () => void (touch.current.up = performance.now()),
    onPress() {
      const now = performance.now();
      const { down, up } = touch.current;
      touch.current.up = -Infinity;
      act(now - up < CLICK_MS ? now - down : 0);
    },
  };
}

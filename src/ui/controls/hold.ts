import { useEffect, useRef, useState } from 'react';
import { type ViewStyle } from 'react-native';
import { Easing, ReduceMotion, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';

import { haptic, type HapticCue } from '@/platform/device/haptics';

/** `done` lasts from the completed hold until the finger lifts: nothing more happens in it. */
export type HoldState = 'idle' | 'held' | 'done';
export type HoldEvent = 'press' | 'full' | 'release';

const NEXT: Record<HoldState, Partial<Record<HoldEvent, HoldState>>> = {
  idle: { press: 'held' },
  held: { full: 'done', release: 'idle' },
  done: { release: 'idle', press: 'held' },
};
export const nextHold = (state: HoldState, event: HoldEvent): HoldState => NEXT[state][event] ?? state;

const TAP_MS = 350;
/** A timer that rings later than this after its time tells of a thread that was busy. */
const BUSY_MS = 50;
/** A thread that is busy all the time, as beside a moving map on a slow phone, must still let a hold complete. */
const MOST_WAITS = 2;

/** The one core of all holds: a press either completes once or falls back. */
export function createHold(clock: () => number = () => performance.now()) {
  let state: HoldState = 'idle';
  let pressedAt = -Infinity;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const go = (event: HoldEvent): boolean => {
    const before = state;
    state = nextHold(state, event);
    return state !== before;
  };

  return {
    /** Calls `complete` when the finger has stayed down for `ms`. False when it is down already. */
    press(ms: number, complete: () => void): boolean {
      if (!go('press')) return false;
      pressedAt = clock();
      const ring = (due: number, waits: number) => {
        // While the thread was busy the finger may have lifted unheard: that release comes first.
        if (clock() - due > BUSY_MS && waits < MOST_WAITS) timer = setTimeout(ring, 0, clock(), waits + 1);
        else if (go('full')) complete();
      };
      timer = setTimeout(ring, ms, pressedAt + ms, 0);
      return true;
    },
    /** True when this ended a hold too early. */
    release(): boolean {
      clearTimeout(timer);
      const early = state === 'held';
      go('release');
      return early;
    },
    /** Whether a finger that lifts now has only tapped. */
    isTap: (): boolean => clock() - pressedAt < TAP_MS,
  };
}

export type HoldOptions = {
  /** How long the finger has to stay down, in milliseconds. */
  duration: number;
  onComplete?: () => void;
  /** In its place at a screen reader's double tap, where that is too easily done. */
  onActivate?: () => void;
  onShortTap?: () => void;
  disabled?: boolean;
  /** How long the progress takes to fall back after a release that came too early. */
  fallBack?: number;
  startCue?: HapticCue;
  doneCue?: HapticCue;
};

/** A screen reader's double tap: whoever uses one cannot hold. */
const ACTIVATE = [{ name: 'activate' }];

/** In a browser a long touch selects the button's texts, and the selection ends the hold. */
export const holdStyle = { userSelect: 'none' } as ViewStyle;

/**
 * Press and hold. `progress` runs from 0 to 1 for a `Ring` or any view that fills; the handlers are spread on the
 * `Pressable`, whose style takes `holdStyle`.
 */
export function useHold(options: HoldOptions) {
  const progress: SharedValue<number> = useSharedValue(0);
  const [held, setHeld] = useState(false);
  const [hold] = useState(createHold);
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });
  useEffect(() => () => void hold.release(), [hold]);

  const complete = (isActivated = false) => {
    const { disabled, doneCue = 'heavy', onComplete, onActivate } = latest.current;
    setHeld(false);
    progress.set(0);
    if (disabled) return;
    if (isActivated && onActivate) return onActivate();
    haptic(doneCue);
    onComplete?.();
  };

  const handlers = {
    onPressIn() {
      const { disabled, duration, startCue = 'selection' } = latest.current;
      if (disabled || !hold.press(duration, () => complete())) return;
      setHeld(true);
      haptic(startCue);
      // The ring says when to let go: it fills at its pace with reduced motion too.
      progress.set(withTiming(1, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never }));
    },
    onPressOut() {
      if (!hold.release()) return;
      setHeld(false);
      const { fallBack = 160 } = latest.current;
      progress.set(withTiming(0, { duration: fallBack, easing: Easing.inOut(Easing.ease) }));
    },
    // Not at the release: a list that takes the finger over to scroll releases it too.
    onPress() {
      if (hold.isTap()) latest.current.onShortTap?.();
    },
    // Nothing to do, but a browser opens its own menu at a long touch unless somebody handles it.
    onLongPress() {},
    accessibilityActions: ACTIVATE,
    onAccessibilityAction: () => complete(true),
  };
  return { progress, held, handlers };
}

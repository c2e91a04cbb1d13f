import { NavigationContext } from 'expo-router/react-navigation';
import { use, useCallback, useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';

import { useLatest } from '../state/useLatest';
import { newReading, type Reading } from './again';

/**
 * Runs `enter` whenever the screen gains focus; what it returns runs when the focus goes. A view outside any screen,
 * such as a sheet above them all, counts as focused. `enter` has to be stable.
 */
export function useScreenFocus(enter: () => (() => void) | void) {
  const navigation = use(NavigationContext);
  useEffect(() => {
    if (!navigation) return enter();
    let focused = false;
    let leave: (() => void) | void;
    const blur = () => {
      focused = false;
      leave?.();
      leave = undefined;
    };
    const focus = () => {
      if (focused) return; // a new screen tells of its first focus as well
      focused = true;
      leave = enter();
    };
    if (navigation.isFocused()) focus();
    const ends = [navigation.addListener('focus', focus), navigation.addListener('blur', blur)];
    return () => {
      for (const end of ends) end();
      blur();
    };
  }, [navigation, enter]);
}

/**
 * Runs `enter` whenever the screen can be seen: it has the focus, and the app is in front. What it returns runs when that
 * ends. `enter` has to be stable.
 */
export function useInSight(enter: () => (() => void) | void) {
  useScreenFocus(
    useCallback(() => {
      let leave: (() => void) | void;
      let isSeen = false;
      const follow = (state: string | null) => {
        if (isSeen === (state !== 'background')) return;
        isSeen = !isSeen;
        if (isSeen) leave = enter();
        else leave?.();
      };
      const watching = AppState.addEventListener('change', follow);
      follow(AppState.currentState);
      return () => {
        watching.remove();
        follow('background');
      };
    }, [enter]),
  );
}

/** Runs at every return to the screen, and not at its opening: for the `reload` of a `useLoad`. */
export function useOnReturn(work: () => unknown) {
  const latest = useLatest(work);
  const hasLeft = useRef(false);
  useScreenFocus(
    useCallback(() => {
      if (hasLeft.current) void latest.current();
      return () => void (hasLeft.current = true);
    }, [latest]),
  );
}

/**
 * Reads again what the screen shows when a write has ended and nobody knows how, until the server has answered. A screen
 * below another does so at its return. Nobody has asked for it: `read` tells no failure. Its readings, and the others of
 * the view, go through `follow` of `reading`.
 */
export function useReadAgain(reading: Reading, read: () => unknown) {
  const latest = useLatest(read);
  useScreenFocus(useCallback(() => reading.whileSeen(() => latest.current()), [reading, latest]));
}

/** Reads again whenever the app returns to the front with this screen: hours may have passed in the pocket. */
export function useFrontReading(read: () => unknown) {
  const latest = useLatest(read);
  useScreenFocus(
    useCallback(() => {
      let wasAway = false;
      const watching = AppState.addEventListener('change', (state) => {
        if (state === 'active' && wasAway) void latest.current();
        wasAway = state === 'background';
      });
      return () => watching.remove();
    }, [latest]),
  );
}

/**
 * Reads whenever the screen gains focus, and after a write whose end nobody knows. `read` has to be stable, and
 * rejects without an answer: nobody is told.
 */
export function useFocusReading(read: () => Promise<unknown>) {
  const [own] = useState(newReading);
  const again = useCallback(() => void own.follow(read).catch(() => {}), [own, read]);
  useScreenFocus(again);
  useReadAgain(own, again);
}

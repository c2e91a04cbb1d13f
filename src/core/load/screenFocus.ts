import { NavigationContext } from 'expo-router/react-navigation';
import { use, useCallback, useEffect, useRef } from 'react';

import { useLatest } from '../state/useLatest';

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

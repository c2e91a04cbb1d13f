import { createContext, type ReactNode, useCallback, useContext, useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { overlay } from '@/platform/screen/overlay';

/** Hides what lies below from the screen reader. Returns the function that shows it again. */
type HideBelow = () => () => void;
const Below = createContext<HideBelow | null>(null);

/**
 * Views, and what may lie `over` them. While a `Cover` in it is open, a screen reader finds nothing below, as a finger
 * does not, nor does a browser's keyboard. A window of its own needs none of this: the system hides what is below it.
 */
export function Coverable({ over, children, ...view }: ViewProps & { over: ReactNode }) {
  const [covers, setCovers] = useState(0);
  const below = useContext(Below);
  const hide = useCallback(() => {
    const showBelow = below?.();
    setCovers((now) => now + 1);
    return () => {
      setCovers((now) => now - 1);
      showBelow?.();
    };
  }, [below]);
  const views = useRef<View>(null);
  const isCovered = covers > 0;
  useEffect(() => (isCovered && views.current ? overlay.shut(views.current) : undefined), [isCovered]);
  return (
    <>
      <View
        {...view}
        ref={views}
        importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
        collapsable={false} // or hiding it would take a map or a field inside out of its window for a moment
      >
        <Below value={null}>{children}</Below>
      </View>
      <Below value={hide}>{over}</Below>
    </>
  );
}

/** For a view in `over` that takes all touches while it is open. */
export function useCover(open = true): void {
  const hide = useContext(Below);
  useEffect(() => (open ? hide?.() : undefined), [open, hide]);
}

/** A layer over everything else of its screen. */
export function Cover({ style, ...view }: ViewProps) {
  useCover();
  return <View {...view} style={[StyleSheet.absoluteFill, style]} />;
}

import { useRef, useState } from 'react';
import { useWindowDimensions, type View } from 'react-native';

/** How far a view must have come up from the lower edge. */
const MARGIN = 80;
const LOOK_EVERY_MS = 32;

/** Whether a view of a scrolled page has come into sight yet. `look` goes with its layout, and with the scrolling. */
export function useSeen() {
  const view = useRef<View>(null);
  const lookedAt = useRef(0);
  const { height } = useWindowDimensions();
  const [isSeen, setSeen] = useState(false);

  function look() {
    if (isSeen || Date.now() - lookedAt.current < LOOK_EVERY_MS) return;
    lookedAt.current = Date.now();
    // A little later, so that the last move of a scroll is not missed.
    setTimeout(
      () => view.current?.measureInWindow((_, top) => top < height - MARGIN && setSeen(true)),
      LOOK_EVERY_MS,
    );
  }
  return [view, isSeen, look] as const;
}

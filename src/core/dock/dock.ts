import { UNIFIED_RUNTIME } from '../session/unifiedMap';
import { createStore, type Store, useStore } from '../state/store';

// What screens may ask of the floating dock: to make room, to come back, to bring their list to its top.

const hidden = createStore(false);
const compact = createStore(false);

export const setDockHidden = (value: boolean): void => hidden.set(Boolean(value));
export const setDockCompact = (value: boolean): void => compact.set(Boolean(value));
export function showDock(): void {
  setDockHidden(false);
  setDockCompact(false);
}

const listen = (store: Store<boolean>, listener: (value: boolean) => void) =>
  store.subscribe(() => {
    try {
      listener(store.get());
    } catch {
      // One screen's trouble must not keep the dock from the others.
    }
  });

/** The listener hears whether the dock is hidden. Returns the function that ends it. */
export const subscribeDock = (listener: (isHidden: boolean) => void) => listen(hidden, listener);
export const useDockHidden = (): boolean => useStore(hidden);
export const useDockCompact = (): boolean => useStore(compact);

const toTop = new Map<string, () => void>();

/** What a second tap on a tab's button does. Returns the function that takes it back. */
export function registerScrollTop(tab: string, scroll: () => void): () => void {
  toTop.set(tab, scroll);
  return () => {
    if (toTop.get(tab) === scroll) toTop.delete(tab);
  };
}

/** False when that tab has nothing to scroll. */
export function scrollTopFor(tab: string): boolean {
  const scroll = toTop.get(tab);
  if (!scroll) return false;
  try {
    scroll();
  } catch {
    // The list may be gone by now: the tap was still meant for it.
  }
  return true;
}

type Scrolled = { nativeEvent: { contentOffset: { y: number } } };

/** For the `onScroll` of one list: the dock makes room on the way down and comes back on the way up. */
export function makeDockScrollHandler({ threshold = 24, minY = 140 } = {}) {
  const makeRoom = UNIFIED_RUNTIME ? setDockCompact : setDockHidden;
  let last = 0;
  let run = 0; // how far the finger has gone in one direction, down is positive

  return ({ nativeEvent }: Scrolled): void => {
    const { y } = nativeEvent.contentOffset;
    const step = y - last;
    last = y;
    if (y < minY) {
      run = 0;
      makeRoom(false);
      return;
    }
    run = step > 0 === run > 0 ? run + step : step;
    if (Math.abs(run) < threshold) return;
    run = 0;
    makeRoom(step > 0);
  };
}

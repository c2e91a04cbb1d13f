import { type Overlay } from './overlay.types';

const listeners: (() => void)[] = [];

function onKey(event: KeyboardEvent) {
  // A modal window hears the key by itself: the screen below must not be left with the same press.
  if (event.key !== 'Escape' || document.querySelector('body > :not(#root) [aria-modal="true"]')) return;
  event.stopPropagation();
  listeners.at(-1)?.();
}

/** Those that are open, the newest last. */
const sheets: HTMLElement[] = [];
let lastField: HTMLElement | null = null;
window.addEventListener(
  'focus',
  ({ target }) => {
    if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) lastField = target;
  },
  true,
);

const drop = (event: Event) => event.stopPropagation();
// The click comes after the release, before any timer.
const hearAgain = () => void setTimeout(() => document.removeEventListener('click', drop, true));

/** Whether something between the touched place and the view could still scroll up. */
function isScrolled(touched: EventTarget | null, view: HTMLElement): boolean {
  for (let node = touched as HTMLElement | null; node && node !== view; node = node.parentElement) {
    if (node.scrollTop > 0) return true;
  }
  return false;
}

export const overlay: Overlay = {
  onBackButton: () => () => {},
  onDismissKey(listener) {
    if (listeners.push(listener) === 1) document.addEventListener('keyup', onKey);
    return () => {
      listeners.splice(listeners.lastIndexOf(listener), 1);
      if (listeners.length === 0) document.removeEventListener('keyup', onKey);
    };
  },
  takeFocus(view) {
    const element = view as unknown as HTMLElement;
    const before = document.activeElement;
    // A field inside that took the focus when it appeared keeps it.
    if (!element.contains(before)) element.focus({ preventScroll: true });
    sheets.push(element);
    return () => {
      const above = sheets.at(-1) === element ? null : sheets.at(-1);
      sheets.splice(sheets.indexOf(element), 1);
      if (!above) {
        if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
        return;
      }
      // A sheet that has opened meanwhile gets back the focus that this one's window has held on to.
      setTimeout(() => (above.contains(lastField) ? lastField! : above).focus({ preventScroll: true }));
    };
  },
  shut(view) {
    const element = view as unknown as HTMLElement;
    // Whoever is typing goes on: a list that is only being read again is covered for a moment.
    element.inert = !element.querySelector('input:focus, textarea:focus');
    return () => void (element.inert = false);
  },
  readFrom() {}, // it follows the focus
  timeToAct: async () => 0,
  keepPullDown(view) {
    const element = view as unknown as HTMLElement;
    let start: Touch | undefined;
    let kept = false;
    const onStart = ({ touches }: TouchEvent) => {
      start = touches.length === 1 ? touches[0] : undefined;
      kept = false;
    };
    const onMove = (event: TouchEvent) => {
      const touch = event.touches[0];
      if (!start || !touch) return;
      const down = touch.clientY - start.clientY;
      kept ||= down > Math.abs(touch.clientX - start.clientX) && !isScrolled(event.target, element);
      if (kept && event.cancelable) event.preventDefault();
    };
    element.addEventListener('touchstart', onStart, { passive: true });
    element.addEventListener('touchmove', onMove, { passive: false });
    return () => {
      element.removeEventListener('touchstart', onStart);
      element.removeEventListener('touchmove', onMove);
    };
  },
  dropClick() {
    document.addEventListener('click', drop, true);
    document.addEventListener('pointerup', hearAgain, { capture: true, once: true });
    document.addEventListener('pointercancel', hearAgain, { capture: true, once: true });
  },
};

import { useEffect, useRef } from 'react';

/** Scrolls a sheet's content to a height in it, or to its end. */
export type SheetScroll = (y?: number) => void;

/** While the keyboard rises, and once more when the slowest has. */
const AFTER_MS = [180, 520];

/** `const [scrollRef, reveal] = useReveal();`: the first for the sheet, the second for the focus of its last fields. */
export function useReveal() {
  const scrollRef = useRef<SheetScroll>(null);
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  useEffect(() => () => timers.current.forEach(clearTimeout), []);
  const reveal: SheetScroll = (y) => {
    timers.current.forEach(clearTimeout);
    timers.current = AFTER_MS.map((ms) => setTimeout(() => scrollRef.current?.(y), ms));
  };
  return [scrollRef, reveal] as const;
}

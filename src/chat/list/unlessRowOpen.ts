import { closeOpenRow, isAnyRowOpen } from '@/ui/controls/SwipeRow';

/** While a row stands swiped open, a press anywhere only closes it. */
export function unlessRowOpen(act: () => unknown): void {
  if (isAnyRowOpen()) closeOpenRow();
  else act();
}

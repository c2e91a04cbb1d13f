import { nowMs } from '../queue/clock';
import { holdMark } from '../queue/queue';

// One press of a button that takes a time, and how long it may wait for the network. A network that stalls must not
// keep the marshal from the next rider.

/** A sound network has answered by then, and nobody has typed another number and reached the button. */
const BRIEF_MS = 700;
export const STALLED_MS = 5000;

export const LATE = Symbol('late');

export type PressOptions = {
  /** How long ago the finger came down. */
  heldMs?: number;
  /** The refused mark that this press sends once more, and its time. */
  markId?: string;
  at?: string;
  /** It starts the line that is shown. */
  isLine?: boolean;
};

export function newPress({ heldMs = 0, markId, at, isLine = false }: PressOptions = {}) {
  const pressedAt = performance.now();
  let giveWay = () => {};
  const displaced = new Promise<void>((resolve) => (giveWay = resolve));
  return {
    /** The server's time at which the finger came down. */
    at: at ?? new Date(nowMs() - heldMs).toISOString(),
    /** By the running clock. */
    pressedAt,
    isLine,
    mark: holdMark(markId),
    /** What the work gives, or LATE. The work goes on either way. */
    within<T>(work: Promise<T>): Promise<T | typeof LATE> {
      let timer: ReturnType<typeof setTimeout>;
      const stalled = new Promise<void>((resolve) => (timer = setTimeout(resolve, STALLED_MS)));
      const late = Promise.race([stalled, displaced]).then((): typeof LATE => LATE);
      return Promise.race([work, late]).finally(() => clearTimeout(timer));
    },
    /** The next number is being typed. */
    hurry: () => void setTimeout(giveWay, pressedAt + BRIEF_MS - performance.now()),
    giveWay,
  };
}
export type Press = ReturnType<typeof newPress>;

// One press of a button that takes a time, and how long it may wait for the network. A network that stalls must not
// keep the marshal from the next rider: that rider's time is the moment at which the button can be pressed again.

/** A sound network has answered by then, and nobody has typed another number and reached the button. */
const BRIEF_MS = 700;
export const STALLED_MS = 5000;

export const LATE = Symbol('late');

export function newPress() {
  const pressedAt = Date.now();
  let giveWay = () => {};
  const displaced = new Promise<void>((resolve) => (giveWay = resolve));
  return {
    /** What the work gives, or LATE. The work goes on either way. */
    within<T>(work: Promise<T>): Promise<T | typeof LATE> {
      let timer: ReturnType<typeof setTimeout>;
      const stalled = new Promise<void>((resolve) => (timer = setTimeout(resolve, STALLED_MS)));
      const late = Promise.race([stalled, displaced]).then((): typeof LATE => LATE);
      return Promise.race([work, late]).finally(() => clearTimeout(timer));
    },
    /** The next number is being typed. */
    hurry: () => void setTimeout(giveWay, Math.min(BRIEF_MS, pressedAt + BRIEF_MS - Date.now())),
    giveWay,
  };
}
export type Press = ReturnType<typeof newPress>;

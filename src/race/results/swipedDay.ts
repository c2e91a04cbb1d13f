const FAR_ENOUGH = 40;

/** The day that a drag of that travel asks for, if there is one. */
export function swipedDay(day: number, dx: number, dy: number): number | null {
  if (Math.abs(dx) <= FAR_ENOUGH || Math.abs(dx) <= Math.abs(dy)) return null;
  const next = day - Math.sign(dx);
  return next >= 1 && next <= 2 ? next : null;
}

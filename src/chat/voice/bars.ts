export const BAR = { width: 3, gap: 2, least: 3, most: 20 };
const LOUDEST = 31;
/** Until the server has measured a recording. */
const FLAT = 4;

export const within = (value: number, least: number, most: number): number =>
  Math.min(most, Math.max(least, value));

/** The heights of a voice message's bars: more of them for a longer one. */
export function barsFor(wave: readonly number[] | null | undefined, durationS?: number | null): number[] {
  const count = within(Math.round(10 + 2.2 * (durationS ?? 0)), 18, 42);
  return Array.from({ length: count }, (_, i) => {
    const level = wave?.[Math.floor((i * wave.length) / count)] ?? FLAT;
    return BAR.least + Math.round(((BAR.most - BAR.least) * within(level, 0, LOUDEST)) / LOUDEST);
  });
}

/** A typed "13:55" or "13:55:47" as the first moment after the start at which the phone's clock shows it. */
export function wallToIso(text: string, startInstant: string | null | undefined): string | null {
  const typed = /^([01]?\d|2[0-3]):([0-5]\d)(?::([0-5]\d))?$/.exec(text.trim());
  const start = new Date(startInstant ?? NaN);
  if (!typed || Number.isNaN(start.getTime())) return null;
  const [, hours, minutes, seconds = 0] = typed;
  const after = (days: number) =>
    new Date(
      start.getFullYear(),
      start.getMonth(),
      start.getDate() + days,
      Number(hours),
      Number(minutes),
      Number(seconds),
    );
  return (after(0) > start ? after(0) : after(1)).toISOString();
}

// The seed is reckoned from the day on which the server starts.

/** The valley's zone, which knows no summer time. */
export const ZONE = 'Asia/Yekaterinburg';
const AHEAD_MS = 5 * 3_600_000;
const DAY_MS = 86_400_000;

/** The valley's calendar day of an instant. */
export const dayAt = (ms: number): string => new Date(ms + AHEAD_MS).toISOString().slice(0, 10);

/** The valley's calendar day that many days from now. */
export const dayIn = (days: number): string => dayAt(Date.now() + days * DAY_MS);

/** The instant of that hour of that day in the valley. */
export const at = (days: number, hour = 12): string =>
  new Date(Date.parse(dayIn(days)) - AHEAD_MS + hour * 3_600_000).toISOString();

export const minutesAgo = (minutes: number): string => new Date(Date.now() - minutes * 60_000).toISOString();
export const now = (): string => minutesAgo(0);

const MINUTE_MS = 60_000;

/** A screen's own words for each span of time. */
export type AgoWording = {
  justNow: string;
  minutes(n: number): string;
  hours(n: number): string;
  /** From 24 hours on. It gets the moment too, for a wording that goes over to the date. */
  days(n: number, at: Date): string;
};

export const AGO: AgoWording = {
  justNow: 'только что',
  minutes: (n) => `${n} мин назад`,
  hours: (n) => `${n} ч назад`,
  days: (n) => `${n} дн назад`,
};

/** How long ago, in whole units. A moment in the future is just now; what is no moment gives nothing. */
export function timeAgo(moment: string | number | null | undefined, now: number, wording = AGO): string {
  const at = new Date(moment ?? NaN);
  const minutes = Math.floor((now - at.getTime()) / MINUTE_MS);
  if (Number.isNaN(minutes)) return '';
  if (minutes < 1) return wording.justNow;
  if (minutes < 60) return wording.minutes(minutes);
  const hours = Math.floor(minutes / 60);
  return hours < 24 ? wording.hours(hours) : wording.days(Math.floor(hours / 24), at);
}

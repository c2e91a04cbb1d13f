import { twoDigits } from '@/core/time/civilDay';
import { mmss } from '@/core/time/mmss';
import { C, HUE, tone } from '@/ui/theme';

type Seconds = number | null | undefined;

const isTime = (seconds: Seconds): seconds is number => Number.isFinite(seconds);

/** "1:02:05", "9:59". Nothing is less than "0:00". */
export function fmtRaceTime(seconds: Seconds): string {
  if (!isTime(seconds)) return '—';
  const whole = Math.max(0, Math.round(seconds));
  if (whole < 3600) return mmss(whole);
  return [Math.floor(whole / 3600), twoDigits(Math.floor(whole / 60) % 60), twoDigits(whole % 60)].join(':');
}

/** With a sign: a split is negative where two marks were passed out of their order. */
export function fmtSec(seconds: Seconds): string {
  if (!isTime(seconds)) return '—';
  const whole = Math.round(seconds);
  return (whole < 0 ? '−' : '') + fmtRaceTime(Math.abs(whole));
}

/** Without hours: "62:05". */
export function fmtMinutes(seconds: Seconds | string): string {
  const value = seconds === '' ? NaN : Number(seconds ?? NaN);
  return isTime(value) ? mmss(value) : '—';
}

/** What stands beside a finished rider's time. */
export const gapText = (gap: Seconds, place: number | null | undefined): string =>
  (gap ?? 0) > 0 ? fmtRaceTime(gap) : place === 1 ? 'лидер' : '—';

export const MEDAL_COLORS = [C.gold, '#cbd5e1', '#c97e3a'];

export const medalOf = (place: number | null | undefined): string | undefined =>
  MEDAL_COLORS[(place ?? 0) - 1];

export const placeColor = (place: number | null | undefined): string => medalOf(place) ?? C.mu;

const MEDALS_IN_THE_SUN = ['#8a5d00', '#566273', '#9b602b'];

/** A medal's colour as a text's: silver cannot be read on white. */
export const placeInk = (place: number | null | undefined): string =>
  tone(placeColor(place), MEDALS_IN_THE_SUN[(place ?? 0) - 1] ?? C.mu);

export const conformanceColor = (pct: number): string =>
  pct >= 90 ? tone(HUE.green, C.grn) : pct >= 70 ? C.gold : C.red;

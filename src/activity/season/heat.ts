import { dayKey } from '@/core/time/civilDay';
import { dayStart, mondayOf, plusDays } from '@/core/time/localDay';
import { C, tone } from '@/ui/theme';

import { type ActivityOuting } from './records';

export type DayInfo = { count: number; km: number };
export type HeatDay = { key: string; info?: DayInfo; inRange: boolean };
/** A column, Monday first. It is labelled with the month that begins in it. */
export type HeatWeek = { days: HeatDay[]; monthLabel?: { m: number; key: string } };

const MOST_WEEKS = 60;

export function dayMapOf(outings: readonly ActivityOuting[]): Map<string, DayInfo> {
  const days = new Map<string, DayInfo>();
  for (const { day, km } of outings) {
    const known = days.get(day);
    days.set(day, { count: (known?.count ?? 0) + 1, km: (known?.km ?? 0) + (km ?? 0) });
  }
  return days;
}

/** A year up to today; for all time, the last 365 days. */
function windowOf(season: string, today: Date): [first: Date, last: Date] {
  if (!/^\d{4}$/.test(season)) return [plusDays(today, -364), today];
  const year = Number(season);
  return [new Date(year, 0, 1), year === today.getFullYear() ? today : new Date(year, 11, 31)];
}

export function buildHeatmap(
  dayMap: ReadonlyMap<string, DayInfo>,
  season: string,
  now = new Date(),
): HeatWeek[] {
  const [first, last] = windowOf(season, dayStart(now));
  const weeks: HeatWeek[] = [];
  for (
    let monday = mondayOf(first);
    monday <= last && weeks.length < MOST_WEEKS;
    monday = plusDays(monday, 7)
  ) {
    const week: HeatWeek = { days: [] };
    for (let i = 0; i < 7; i++) {
      const day = plusDays(monday, i);
      const key = dayKey(day);
      const inRange = day >= first && day <= last;
      week.days.push({ key, inRange, info: inRange ? dayMap.get(key) : undefined });
      if (inRange && day.getDate() === 1) week.monthLabel = { m: day.getMonth(), key: key.slice(0, 7) };
    }
    weeks.push(week);
  }
  return weeks;
}

export const HEAT_LEVELS = [
  tone(C.bg2, C.bg3),
  'rgba(232,80,26,0.30)',
  'rgba(232,80,26,0.52)',
  'rgba(232,80,26,0.74)',
  C.acc,
];
/** Kilometres from which a day has the levels 2, 3 and 4. */
const LEVEL_KM = [3, 12, 30];

export const heatColor = (info?: DayInfo): string =>
  HEAT_LEVELS[info?.count ? 1 + LEVEL_KM.filter((km) => info.km >= km).length : 0]!;

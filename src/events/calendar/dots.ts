import { dayKey } from '@/core/time/civilDay';
import { plusDays } from '@/core/time/localDay';

import { daysOf, qualificationOf, wallStart } from '../dates';
import { type EventBrief } from '../records/event';
import { typeColor } from '../vocabulary';

/** A ring marks a qualification. */
export type Dot = { color: string; ring: boolean };
/** By `dayKey`. */
export type DotIndex = ReadonlyMap<string, readonly Dot[]>;

const DOTS_A_DAY = 4;
const DAYS_AN_EVENT = 60;

export function buildDotIndex(calendar: readonly EventBrief[], planned: readonly EventBrief[]): DotIndex {
  const index = new Map<string, Dot[]>();
  function add(day: Date, color: string, ring: boolean) {
    const key = dayKey(day);
    const dots = index.get(key) ?? [];
    if (dots.length < DOTS_A_DAY && !dots.some((dot) => dot.color === color && dot.ring === ring))
      index.set(key, [...dots, { color, ring }]);
  }

  const seen = new Set(calendar.map(({ id }) => String(id)));
  for (const event of [...calendar, ...planned.filter(({ id }) => !seen.has(String(id)))]) {
    const [start, color, qualification] = [wallStart(event), typeColor(event.type), qualificationOf(event)];
    for (let i = 0; i < Math.min(daysOf(event), DAYS_AN_EVENT); i++) add(plusDays(start, i), color, false);
    if (qualification) add(qualification, color, true);
  }
  return index;
}

import { dotted } from '@/core/text/names';
import { ruNumber } from '@/core/text/numbers';
import { MONTHS_SHORT_GEN } from '@/core/time/names';
import { eventMeta } from '@/events/vocabulary';
import { diffOf } from '@/maps/difficulty';

export type Forms = readonly [one: string, few: string, many: string];

export const TRAILS: Forms = ['тропа', 'тропы', 'троп'];
export const PLACES: Forms = ['место', 'места', 'мест'];
export const EVENTS: Forms = ['событие', 'события', 'событий'];

/** "12 мая", in the phone's zone. Empty for what is no date. */
export function shortDay(date: string | null | undefined): string {
  const day = new Date(date ?? NaN);
  return Number.isNaN(day.getTime()) ? '' : `${day.getDate()} ${MONTHS_SHORT_GEN[day.getMonth()]}`;
}

/** "12,4 км", "1 250 км" */
export const mapKm = (metres: number): string => `${ruNumber(metres / 1000, metres < 100_000 ? 1 : 0)} км`;

/** "Сложность: средний". Empty for a level that we do not know. */
export function levelText(level: number | null | undefined): string {
  const known = diffOf(level);
  return known ? `Сложность: ${known.label.toLowerCase()}` : '';
}

/** "Гонка · 12 мая" */
export const eventLine = (type: string | null | undefined, start: string | null | undefined): string =>
  dotted(eventMeta(type).label, shortDay(start));

/*
 * Puts trail levels, distances and events into the short Russian phrases that the map's sheets and
 * search results share.
 */
import { dotted } from '@/core/text/names';
import { ruNumber } from '@/core/text/numbers';
import { startDay } from '@/events/dates';
import { type EventBrief } from '@/events/records/event';
import { eventMeta } from '@/events/vocabulary';
import { diffOf } from '@/maps/difficulty';

/**
 * The order matters, because the forms are spread into `counted` as separate arguments: 1 тропа, 2
 * тропы, 5 троп.
 */
export type Forms = readonly [one: string, few: string, many: string];

export const TRAILS: Forms = ['тропа', 'тропы', 'троп'];
export const PLACES: Forms = ['место', 'места', 'мест'];
export const EVENTS: Forms = ['событие', 'события', 'событий'];

/** "12,4 км", "1 250 км" */
export const mapKm = (metres: number): string => `${ruNumber(metres / 1000, metres < 100_000 ? 1 : 0)} км`;

/** "Сложность: средний". Empty for a level that we do not know. */
export function levelText(level: number | null | undefined): string {
  // Null and undefined match no level either, so callers can put their own word after `||`, as the
  // trail rows do with "Тропа".
  const known = diffOf(level);
  return known ? `Сложность: ${known.label.toLowerCase()}` : '';
}

/** "Гонка · 12 мая" */
export const eventLine = (event: Pick<EventBrief, 'type' | 'startDate' | 'timezone'>): string =>
  dotted(eventMeta(event.type).label, startDay(event));

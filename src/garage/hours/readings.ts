import { own } from '@/core/ownKey';

import { type HoursCounter } from '../records';
import { hoursField, typedHours } from '../typed';

export type Reading = { counterId: string; hours: number };

/** By counter: what was typed, over which of its hours, and in which opening of the sheet. */
export type TypedReadings = Record<string, { text: string; over: number; opening: number }>;

const hoursOf = (counter: HoursCounter) => Number(counter.hours ?? 0);

/** What an earlier opening has left for a counter, unless that has moved since: a ride has added its hours. */
export const leftReading = (counter: HoursCounter, typed: Partial<TypedReadings>) => {
  const reading = own(typed as TypedReadings, String(counter.id));
  return reading?.over === hoursOf(counter) ? reading : undefined;
};

/** The sheet's fields. Each follows its counter until it is touched. */
export const hoursFields = (
  counters: readonly HoursCounter[],
  typed: Partial<TypedReadings>,
  opening: number,
) =>
  counters.map((counter) => {
    const counterId = String(counter.id);
    const now = own(typed as TypedReadings, counterId);
    const reading = now?.opening === opening ? now : leftReading(counter, typed);
    const over = hoursOf(counter);
    const shown = hoursField(over);
    const text = reading?.text ?? shown;
    const hours = typedHours(text) ?? 0;
    return { counterId, name: counter.name, text, over, hours, isChanged: hours !== Number(shown) };
  });

/** Counters that nobody touched may have moved on. If none was touched, all are read anew, with today's date. */
export function readingsToSend(fields: ReturnType<typeof hoursFields>): Reading[] {
  const changed = fields.filter(({ isChanged }) => isChanged);
  return (changed.length ? changed : fields).map(({ counterId, hours }) => ({ counterId, hours }));
}

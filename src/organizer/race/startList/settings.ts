import { type Id, listOf, sameId } from '@/core/api/record';
import { type EventClass } from '@/events/records/race';
import { type StartFormat, type StartList, type StartListRequest } from '@/race/course/records';

// How a day's start is to go.

/** The fastest start first. An event's own classes come before them all. */
const START_ORDER = ['MASTER', 'PRO', 'GOLD', 'SILVER', 'BRONZE', 'NOVICE', 'ELECTRO', 'JUNIOR', 'LADIES'];

export type StartSettings = {
  format: StartFormat;
  lineSize: number;
  intervalSeconds: number;
  classOrder: Id[];
};

export const sortedClasses = (classes: EventClass[] | null | undefined): EventClass[] =>
  [...listOf(classes)].sort((a, b) => START_ORDER.indexOf(a.name) - START_ORDER.indexOf(b.name));

/** Those of the list that there is, with the classes that were added since at the end. */
export function settingsOf(list: StartList | null, classes: EventClass[] | null | undefined): StartSettings {
  const saved = listOf(list?.config?.classOrder);
  const added = sortedClasses(classes).filter(({ id }) => !saved.some((one) => sameId(one, id)));
  return {
    format: list?.format ?? 'MASS',
    lineSize: Number(list?.config?.lineSize) || 5,
    intervalSeconds: Number(list?.config?.intervalSeconds) || 30,
    classOrder: [...saved, ...added.map(({ id }) => id)],
  };
}

export const swapped = (order: readonly Id[], a: number, b: number): Id[] =>
  order.map((id, i) => (i === a ? order[b]! : i === b ? order[a]! : id));

export function requestOf(settings: StartSettings, day: number): StartListRequest {
  const { format, classOrder, lineSize, intervalSeconds } = settings;
  const spacing = { MASS: {}, LINE: { lineSize, intervalSeconds }, QUEUE: { intervalSeconds } }[format];
  return { format, config: { classOrder, ...spacing }, day };
}

import { plural } from '@/core/text/numbers';
import { CLASS_ORDER, classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';

import { placesProblem, type Problem, whole } from '../form';

/** The numbers are texts, as they were typed. */
export type ClassRow = {
  name: string;
  registered: number;
  /** Before this form was opened; 0 without a limit. */
  placesBefore: number;
} & Record<ClassField, string>;
export type ClassField = 'numberFrom' | 'numberTo' | 'maxRiders' | 'laps' | 'timeBarMin';

export type ClassResolution = { action: 'MOVE'; toClass: string } | { action: 'CANCEL' };
/** A class with riders that goes when the race is saved. Until then it can be brought back as it was. */
export type Removal = { row: ClassRow; resolution: ClassResolution };
export type Classes = { classes: ClassRow[]; removals: Removal[] };

/** Every class has its own hundred of start numbers. */
const HUNDREDS = [1, 2, 3, 4, 0, 5, 6, 7, 8];

export const RACE_CLASS_DEFAULTS: readonly ClassRow[] = CLASS_ORDER.map((name, i) => ({
  name,
  numberFrom: String(HUNDREDS[i]! * 100 + 1),
  numberTo: String(HUNDREDS[i]! * 100 + 99),
  maxRiders: '25',
  laps: '1',
  timeBarMin: '',
  registered: 0,
  placesBefore: 0,
}));

export const rowOfClass = (one: EventClass): ClassRow => ({
  name: one.name,
  numberFrom: String(one.numberFrom ?? ''),
  numberTo: String(one.numberTo ?? ''),
  maxRiders: String(one.maxRiders ?? ''),
  laps: String(one.laps ?? 1),
  timeBarMin: String(one.timeBarMin ?? ''),
  registered: one.registeredCount ?? 0,
  placesBefore: one.maxRiders ?? 0,
});

function numberOrNull(text: string): number | null {
  const number = parseInt(text, 10);
  return Number.isNaN(number) ? null : number;
}

export const classOfRow = (row: ClassRow) => ({
  name: row.name,
  numberFrom: numberOrNull(row.numberFrom),
  numberTo: numberOrNull(row.numberTo),
  maxRiders: numberOrNull(row.maxRiders),
  laps: whole(row.laps) || 1,
  timeBarMin: row.timeBarMin ? numberOrNull(row.timeBarMin) : undefined,
});

const filledOf = ({ numberFrom, numberTo, maxRiders }: ClassRow) =>
  [numberFrom, numberTo, maxRiders].filter((text) => text.trim()).length;

/** An announcement taken from outside has classes without numbers. */
export const isUnnumbered = (row: ClassRow): boolean => filledOf(row) === 0;

export function withoutClass(
  { classes, removals }: Classes,
  row: ClassRow,
  resolution?: ClassResolution,
): Classes {
  return {
    classes: classes.filter(({ name }) => name !== row.name),
    removals: resolution ? [...removals, { row, resolution }] : removals,
  };
}

export function withClass({ classes, removals }: Classes, name: string): Classes {
  const row = [...removals.map((one) => one.row), ...RACE_CLASS_DEFAULTS].find((one) => one.name === name);
  return {
    classes: row ? [...classes, row] : classes,
    removals: removals.filter((one) => one.row.name !== name),
  };
}

/** With those who are moved into it. */
const ridersAfter = ({ name, registered }: ClassRow, removals: readonly Removal[]): number =>
  removals
    .filter(({ resolution }) => resolution.action === 'MOVE' && resolution.toClass === name)
    .reduce((riders, { row }) => riders + row.registered, registered);

/** A class that somebody has entered while it was being removed: what becomes of its riders has not been asked. */
export const enteredSince = (
  stored: readonly EventClass[] | null | undefined,
  { classes, removals }: Classes,
): ClassRow | undefined =>
  stored
    ?.map(rowOfClass)
    .filter(({ registered }) => registered > 0)
    .find(({ name }) => ![...classes, ...removals.map(({ row }) => row)].some((one) => one.name === name));

/** After a save: its removals are done, and the moved riders count in their new classes. */
export function afterRemovals({ classes, removals }: Classes, saved: readonly Removal[]): Classes {
  return {
    classes: classes.map((row) => ({ ...row, registered: ridersAfter(row, saved) })),
    removals: removals.filter((one) => !saved.includes(one)),
  };
}

export const freePlaces = ({ maxRiders, registered }: ClassRow): number =>
  whole(maxRiders) > 0 ? whole(maxRiders) - registered : Infinity;

function problemOfRow(row: ClassRow, riders: number, editing: boolean): string | null {
  if (editing && isUnnumbered(row)) return null;
  if (editing && filledOf(row) < 3) return 'Заполните номера и число мест — либо очистите все три поля';
  const { numberFrom: from, numberTo: to, maxRiders: places } = classOfRow(row);
  if (from === null || to === null || places === null) return 'Заполните номера и число мест';
  if (from <= to && to - from + 1 >= places) return placesProblem(places, riders, row.placesBefore);
  return `Номеров ${from}–${to} меньше, чем мест (${places}). Нужно не менее ${places}`;
}

/** The field of a problem that belongs to none: it is told in a toast. */
export const NO_FIELD = '';

export function validateClasses({ classes, removals }: Classes, editing: boolean): Problem | null {
  if (!classes.length) return ['classes', 'Нужен хотя бы один зачётный класс'];
  for (const row of classes) {
    const problem = problemOfRow(row, ridersAfter(row, removals), editing);
    if (problem) return [`class:${row.name}`, problem];
  }

  const numbered = classes.filter((row) => !isUnnumbered(row));
  for (const [i, a] of numbered.entries()) {
    const b = numbered
      .slice(i + 1)
      .find(
        (one) => whole(a.numberFrom) <= whole(one.numberTo) && whole(one.numberFrom) <= whole(a.numberTo),
      );
    if (b)
      return [
        NO_FIELD,
        `Пересечение номеров. Диапазоны классов «${classLabel(a.name)}» и «${classLabel(b.name)}» пересекаются.`,
      ];
  }

  for (const { row, resolution } of removals) {
    if (resolution.action === 'CANCEL' || classes.some(({ name }) => name === resolution.toClass)) continue;
    return [
      'classes',
      `Класс «${classLabel(resolution.toClass)}» убран, а в него переносятся участники из «${classLabel(row.name)}». Верните класс или выберите другой`,
    ];
  }
  return null;
}

/** «Золото: 3 круга, лимит 240 мин» */
export function lapsLine({ name, laps, timeBarMin }: ClassRow): string {
  const word = plural(numberOrNull(laps) ?? 1, 'круг', 'круга', 'кругов');
  return `${classLabel(name)}: ${laps || 1} ${word}${timeBarMin ? `, лимит ${timeBarMin} мин` : ''}`;
}

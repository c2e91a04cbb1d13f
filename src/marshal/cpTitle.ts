import { dotted } from '@/core/text/names';
import { isTwoDay } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';

import { type MarshalAssignment } from './records';

export type Point = Pick<MarshalAssignment, 'type' | 'name' | 'order' | 'position'>;

export const numberOf = ({ order, position }: Point) => order ?? (position == null ? null : position + 1);

/** "КП 3" */
export const cpNumbered = (point: Point): string => `КП ${numberOf(point) ?? ''}`.trim();

/** Both days of a race have a start and a finish. Where it is not known how many there are, the day is named. */
export const raceDayName = (event: EventRecord | null | undefined, day: number | null | undefined): string =>
  !event || isTwoDay(event) ? `День ${day ?? 1}` : '';

/** Start, checkpoints, finish. */
export const cpOrderKey = (point: Point): number =>
  point.type === 'START' ? -1 : point.type === 'FINISH' ? 1_000_000 : (numberOf(point) ?? 500);

/** A name that begins with its number: "КП-2 Седловина". */
const NUMBERED = /^(?:кп|cp|checkpoint)[\s-]*(\d*)[\s.:–—-]*/i;

/** "Старт гонки", "КП 2 квалификации · Брод" */
export function cpTitle(point: Point, isQual: boolean | null | undefined): string {
  const phase = isQual ? 'квалификации' : 'гонки';
  if (point.type === 'START') return `Старт ${phase}`;
  if (point.type === 'FINISH') return `Финиш ${phase}`;
  const name = (point.name ?? '')
    .trim()
    .replace(/\((день \d|квал\.)\)$/i, '')
    .trim();
  const [before = '', number] = NUMBERED.exec(name) ?? [];
  const isSaid = before === name || number === String(numberOf(point));
  return dotted(`${cpNumbered(point)} ${phase}`, isSaid ? name.slice(before.length) : name);
}

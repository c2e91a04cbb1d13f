import { dotted } from '@/core/text/names';

import { type MarshalAssignment } from './records';

export type Point = Pick<MarshalAssignment, 'type' | 'name' | 'order' | 'position'>;

export const numberOf = ({ order, position }: Point) => order ?? (position == null ? null : position + 1);

/** "КП 3" */
export const cpNumbered = (point: Point): string => `КП ${numberOf(point) ?? ''}`.trim();

/** Start, checkpoints, finish. */
export const cpOrderKey = (point: Point): number =>
  point.type === 'START' ? -1 : point.type === 'FINISH' ? 1_000_000 : (numberOf(point) ?? 500);

/** "Старт гонки", "КП 2 квалификации · Брод" */
export function cpTitle(point: Point, isQual: boolean | null | undefined): string {
  const phase = isQual ? 'квалификации' : 'гонки';
  if (point.type === 'START') return `Старт ${phase}`;
  if (point.type === 'FINISH') return `Финиш ${phase}`;
  const name = (point.name ?? '')
    .trim()
    .replace(/\((день \d|квал\.)\)$/i, '')
    .trim();
  return dotted(`${cpNumbered(point)} ${phase}`, !/^(кп|cp|checkpoint)[\s-]*\d*$/i.test(name) && name);
}

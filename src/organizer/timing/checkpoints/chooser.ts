import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { classLabel } from '@/events/classes';
import { type DayRoutes, type QualificationCheckpoint, type RaceCheckpoint } from '@/race/course/records';

import { type CoursePoint } from './points';

/** A point whose scanner the organiser can open. */
export type ScannerRow = { point: CoursePoint; forWhom: string; marshals: string[] };

const SHARED = 'Общий для всех классов';

const typeKey = ({ type, order, position }: CoursePoint) =>
  (type === 'START' ? 0 : type === 'FINISH' ? 2 : 1) * 1000 + (order ?? position ?? 0);

const inOrder = (rows: ScannerRow[]) => rows.sort((a, b) => typeKey(a.point) - typeKey(b.point));

/** Both days have a start, a finish and a first checkpoint. */
const onDay = (day: number | null | undefined, forWhom: string) => dotted(day === 2 && 'День 2', forWhom);

/** A point that several routes list keeps its first place, and is described by the last of them. */
export function raceRows({ routes, globalCps }: DayRoutes): ScannerRow[] {
  const rows = new Map<string, { point: RaceCheckpoint; forWhom: string }>();
  for (const point of listOf(globalCps))
    rows.set(String(point.id), { point, forWhom: onDay(point.day, SHARED) });
  for (const { name, day, classes, checkpoints } of listOf(routes)) {
    const labels = listOf(classes).map((one) => classLabel(one.name));
    for (const point of listOf(checkpoints)) {
      const isShared = point.type === 'START' || point.type === 'FINISH' || point.isGlobal;
      rows.set(String(point.id), {
        point: { ...rows.get(String(point.id))?.point, ...point },
        forWhom: onDay(point.day ?? day, isShared ? SHARED : dotted(labels.join(', '), name)),
      });
    }
  }
  return inOrder(
    [...rows.values()].map((row) => ({
      ...row,
      marshals: listOf(row.point.marshals).flatMap(({ marshal }) => marshal?.name || []),
    })),
  );
}

export const qualificationRows = (points: QualificationCheckpoint[]): ScannerRow[] =>
  inOrder(
    points.map((point) => ({
      point,
      forWhom: 'Все участники квалификации',
      marshals: point.marshal_name ? [point.marshal_name] : [],
    })),
  );

import { type Id, type Sent } from '@/core/api/record';
import { classLabel } from '@/events/classes';

/** One rider over both days. The times are with their penalties. */
export type OverallResultRow = { registration_id: Id } & Sent<{
  class_id: Id;
  class_name: string;
  /** In the class. */
  place: number;
  participant_name: string;
  start_number: number;
  /** "COMPLETE" when both days count. */
  status: string;
  day1Sec: number;
  day2Sec: number;
  totalSec: number;
}>;

export type OverallLine = { key: string; title: string } | { key: string; row: OverallResultRow };

/** Each class under its title, where its first rider stands. Places and order are the server's. */
export function overallLines(rows: readonly OverallResultRow[]): OverallLine[] {
  const classes = new Map<string, OverallLine[]>();
  for (const row of rows) {
    const key = `class ${row.class_id ?? ''}`;
    if (!classes.has(key)) classes.set(key, [{ key, title: classLabel(row.class_name) || 'Класс' }]);
    classes.get(key)!.push({ key: `rider ${row.registration_id}`, row });
  }
  return [...classes.values()].flat();
}

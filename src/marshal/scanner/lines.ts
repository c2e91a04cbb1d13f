import { type Id, listOf, sameId } from '@/core/api/record';

import { type Mark } from '../queue/queueFile';
import { type HeldLines, type Line, type LineRider, type StartLines } from '../records';
import { batchStartPath, startPath } from './paths';

/** null where riders do not start in lines. */
export function heldLines({ startList, lines }: StartLines): HeldLines | null {
  if (!startList || startList.format === 'MASS' || !listOf(lines).length) return null;
  return {
    isQueue: startList.format === 'QUEUE',
    intervalSeconds: startList.intervalSeconds ?? 0,
    list: listOf(lines).map((line) => ({ ...line, riders: listOf(line.riders) })),
  };
}

export const waiting = ({ riders }: Line): LineRider[] => riders.filter(({ startedAt }) => !startedAt);

/** Those whom the line's button starts. */
export const ready = (line: Line, absent: readonly Id[]): LineRider[] =>
  waiting(line).filter(({ registrationId }) => !absent.includes(registrationId));

/** The next one behind that index. Whoever was left behind before it starts by his number. */
export function nextLine({ list }: HeldLines, index: number, absent: readonly Id[] = []): number {
  const at = list.findIndex((line, i) => i > index && ready(line, absent).length);
  return at < 0 ? list.length : at;
}

/** Half of it at least: neither a rider who has left early makes a line gone, nor one who never came keeps it. */
const isGone = (line: Line): boolean =>
  line.riders.length > 0 && waiting(line).length <= line.riders.length / 2;

/** Where the marshal stands who opens the scanner: behind the last line that has gone. */
export const lineToStart = (lines: HeldLines): number => nextLine(lines, lines.list.findLastIndex(isGone));

export const lineOf = (lines: HeldLines | null, registrationId: Id): number | null =>
  lines?.list.find(({ riders }) => riders.some((rider) => sameId(rider.registrationId, registrationId)))
    ?.line ?? null;

/** The lines as they will be once the server has a start of this day's race. Any other mark changes nothing. */
export function withStart(
  lines: HeldLines,
  { eventId, path, body }: Omit<Mark, 'num' | 'label'>,
  day: number,
): HeldLines {
  const race = { eventId, mode: 'race' } as const;
  if ((body.day ?? 1) !== day) return lines;
  const batch = path === batchStartPath(race) ? listOf(body.registrationIds) : [];
  const starts = ({ registrationId, startedAt }: LineRider) =>
    !startedAt &&
    (batch.some((id) => sameId(id, registrationId)) || path === startPath(race, registrationId));
  const list = lines.list.map((line) => ({
    ...line,
    startedAt:
      batch.length && body.lineNumber === line.line && line.riders.some(starts)
        ? body.startTime
        : line.startedAt,
    riders: line.riders.map((rider) => (starts(rider) ? { ...rider, startedAt: body.startTime } : rider)),
  }));
  return { ...lines, list };
}

export const withStarts = (lines: HeldLines, marks: Mark[], day: number): HeldLines =>
  marks.reduce((held, mark) => withStart(held, mark, day), lines);

/** Until the line at that index is due: an interval after the one before it, or else at its planned time. */
export function secondsToLine(
  { list, intervalSeconds }: HeldLines,
  index: number,
  now: number,
): number | null {
  const before = list[index - 1]?.startedAt;
  const due = before ? Date.parse(before) + intervalSeconds * 1000 : Date.parse(list[index]?.plannedAt ?? '');
  return !list[index] || Number.isNaN(due) ? null : Math.round((due - now) / 1000);
}

export function lineButtonText(line: Line, absent: readonly Id[]): string {
  const riders = waiting(line);
  if (!riders.length) return `ЛИНИЯ ${line.line} УШЛА · ДАЛЬШЕ`;
  const without = riders.length - ready(line, absent).length;
  return `СТАРТОВАТЬ ЛИНИЮ ${line.line}${without ? ` (без ${without})` : ''}`;
}

/** "#12, #15" */
export const hashed = (numbers: (string | number | null | undefined)[]): string =>
  numbers.map((number) => `#${number ?? '—'}`).join(', ');

export function allGoneText({ list }: HeldLines): string {
  const left = list.flatMap(waiting).map(({ startNumber }) => startNumber);
  return left.length
    ? `Ещё не стартовали: ${hashed(left)} — стартуйте по номеру`
    : 'Все участники ведомости стартовали';
}

/*
 * Finds a rider in the day's start list and words their place and time. startPosition comes first:
 * the functions after it take its result along with the race's days, and write planned times in
 * the race's zone. Without an entry the figures are empty and the line is null, while raceDayWords
 * still falls back to the general start.
 */
import { type Id, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { fmtTimeZ } from '@/core/time/zones';
import { classLabel } from '@/events/classes';
import { type Figure } from '@/ui/Figures';

import { type StartList, type StartListEntry } from '../course/records';
import { type RaceDays } from './days';

// Where and when the rider starts.

const LONGEST_COUNTDOWN_MIN = 600;

/**
 * What startPosition found for one rider on one day.
 */
export type StartPosition = {
  day: number;
  /**
   * True with a null entry means that the list is out but the rider is not on it.
   */
  published: boolean;
  /** "LINE", "QUEUE"; anything else is a mass start. */
  format: string | null;
  entry: StartListEntry | null;
};

/** A draft tells a rider nothing. */
export function startPosition(
  day: number,
  list: StartList | null | undefined,
  registrationId: Id | undefined,
): StartPosition {
  // An unpublished list and one without an array of entries look the same to callers: not
  // published.
  if (list?.status !== 'PUBLISHED' || !Array.isArray(list.entries))
    return { day, published: false, format: null, entry: null };
  const entry = list.entries.find((one) => sameId(one.registrationId, registrationId)) ?? null;
  return { day, published: true, format: list.format ?? null, entry };
}

/** "09:05", or empty. */
export const plannedStart = ({ entry }: StartPosition, { zone }: RaceDays): string =>
  fmtTimeZ(entry?.plannedStartAt, zone);

const lineAndPlace = (entry: StartListEntry) =>
  `линия ${entry.waveNumber ?? '—'}, место ${entry.positionInWave ?? '—'}`;

/**
 * Two figures, or three when a start time is planned. The second depends on the format: line and
 * place for "LINE", otherwise the format's name.
 */
export function startFigures(start: StartPosition, days: RaceDays): Figure[] {
  const { entry, format } = start;
  if (!entry) return [];
  const planned = plannedStart(start, days);
  // A missing or zero position shows as a dash, while a missing line or place does so on its own,
  // as in "2 · —".
  return [
    { value: entry.globalPosition ? `${entry.globalPosition}-й` : '—', label: 'в очереди старта' },
    format === 'LINE'
      ? { value: `${entry.waveNumber ?? '—'} · ${entry.positionInWave ?? '—'}`, label: 'линия · место' }
      : { value: format === 'QUEUE' ? 'Очередь' : 'Общий', label: 'формат старта' },
    ...(planned ? [{ value: planned, label: 'ваш старт', accent: true }] : []),
  ];
}

/** The same in one line. */
export function startLine(start: StartPosition, days: RaceDays): string | null {
  const { entry, format } = start;
  if (!entry) return null;
  const planned = plannedStart(start, days);
  return [
    entry.globalPosition ? `${entry.globalPosition}-й на старте` : 'позиция —',
    format === 'LINE' ? lineAndPlace(entry) : format === 'QUEUE' ? 'живая очередь' : 'общий старт',
    ...(planned ? [`старт ≈ ${planned}`] : []),
  ].join('  ·  ');
}

function startsIn({ entry }: StartPosition, { now }: RaceDays): string | null {
  // Without a planned time Date.parse gives NaN, which carries through the rounding.
  const minutes = Math.round((Date.parse(entry?.plannedStartAt ?? '') - now) / 60_000);
  // Written as a negation so that NaN also ends here. A start less than half a minute away rounds
  // to 0 and gives null, as does one 600 minutes away.
  if (!(minutes > 0 && minutes < LONGEST_COUNTDOWN_MIN)) return null;
  // 125 minutes read as "через 2 ч 5 мин".
  return minutes < 60 ? `через ${minutes} мин` : `через ${Math.floor(minutes / 60)} ч ${minutes % 60} мин`;
}

export function raceDayWords(start: StartPosition, days: RaceDays, className: string | null | undefined) {
  // The rider's own time comes before the race's; with neither known the title refers to the
  // schedule.
  const planned = plannedStart(start, days);
  // The race's own time is that of its first day.
  const isTold = days.startTime && days.startListDay === 1;
  const general = isTold ? `Старт гонки в ${days.startTime}` : 'Старт по расписанию';
  // The line and place need both the "LINE" format and an entry. The countdown is null when no
  // start is near.
  return {
    title: planned ? `Ваш старт в ${planned}` : general,
    sub: dotted(classLabel(className), start.format === 'LINE' && start.entry && lineAndPlace(start.entry)),
    countdown: startsIn(start, days),
  };
}

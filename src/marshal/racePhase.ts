import { zonedWallToUtcISO } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';

export type Phase = 'race' | 'qual';

type Scheduled = Pick<
  EventRecord,
  'startDate' | 'hasQualification' | 'qualificationDate' | 'qualificationTimeTo' | 'timezone'
>;

/** What runs by the schedule. The days before a qualification belong to it, the night after it to the race. */
export function racePhase(event: Scheduled | null | undefined, now = Date.now()): Phase | null {
  if (!event) return null;
  const { startDate, hasQualification, qualificationDate, qualificationTimeTo } = event;
  if (now >= Date.parse(startDate ?? '') || !hasQualification || !qualificationDate) return 'race';
  const end = zonedWallToUtcISO(qualificationDate.slice(0, 10), qualificationTimeTo || '23:59', tzOf(event));
  return end && now > Date.parse(end) ? 'race' : 'qual';
}

export const isOffPhase = (phase: Phase | null, isQual: boolean): boolean =>
  phase === (isQual ? 'race' : 'qual');

/** Behind the title of a group of places, where there are two groups. */
export const phaseNote = (phase: Phase | null, isQual: boolean): string =>
  !phase ? '' : isOffPhase(phase, isQual) ? ' · сейчас не идёт' : ' · идёт сейчас';

import { type EventRecord } from '@/events/records/event';
import { type Registration } from '@/events/records/registration';

import { type Generation, isQualificationDone, type RaceDays } from './days';
import { isFree, isSettled } from './fees';

/** Where a registered rider stands, and what is open to them now. */
export type RegDayState = {
  isFree: boolean;
  /** Nothing is left to pay. */
  paid: boolean;
  isAdmitted: boolean;
  /** There is riding now: the qualification's hours, or a day of the race. */
  onDay: boolean;
  trackAvailable: boolean;
  /** Why it is not. */
  trackNote: string;
  /** The class can no longer be changed, nor the registration cancelled. */
  locked: boolean;
};

export function regDayState(
  event: EventRecord,
  registration: Registration,
  days: RaceDays,
  { generation, published }: { generation: Generation; /** The day's start list. */ published: boolean },
): RegDayState {
  const isAdmitted = registration.status === 'ADMITTED';
  const onDay = Boolean(days.qualification?.isOpen) || days.isRaceToday || event.status === 'ACTIVE';
  const hasQualified =
    generation === 2 ? isQualificationDone(event, days) : Boolean(days.qualification?.isOver);
  return {
    isFree: isFree(event),
    paid: isSettled(event, registration),
    isAdmitted,
    onDay,
    trackAvailable: onDay && isAdmitted && event.status !== 'FINISHED',
    trackNote: isAdmitted ? 'Откроется в день гонки' : 'Доступна после допуска организатором',
    locked:
      event.status === 'CANCELLED' ||
      days.now >= Date.parse(event.startDate ?? '') ||
      hasQualified ||
      published,
  };
}

export const isRegistrationOpen = (event: EventRecord): boolean =>
  event.status === 'PUBLISHED' && event.registrationAvailable !== false;

/** Finished or called off. */
export const isOver = (event: EventRecord): boolean =>
  event.status === 'FINISHED' || event.status === 'CANCELLED';

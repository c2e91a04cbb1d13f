import { own } from '@/core/ownKey';

import { dateLong } from '../format';
import { type VehicleHistory } from '../journal/history';
import { type DoneHours } from '../plan/grid';
import { type HoursCounter, type ServiceRecord } from '../records';
import { isOpen, type ServiceRequest } from '../serviceRequest';
import { typedHours } from '../typed';

// What the vehicle's screen works out from its replies.

export type Tab = 'schedule' | 'history' | 'analytics';

const TAB_NAMES: Record<string, Tab> = {
  schedule: 'schedule',
  to: 'schedule',
  service: 'schedule',
  analytics: 'analytics',
};

/** The tab that a link asks for. "journal" and "races" are the history, like every name that is not known. */
export const tabOf = (name: string | undefined): Tab => own(TAB_NAMES, name) ?? 'history';

export const engineHours = (counters: readonly HoursCounter[]): number =>
  counters.reduce(
    (sum, { hours }) => sum + ((typeof hours === 'string' ? typedHours(hours) : hours) ?? 0),
    0,
  );

export function doneHoursOf(records: readonly ServiceRecord[]): DoneHours {
  const done = new Map<string, number>();
  for (const { works, motoHoursAtService: hours } of records) {
    if (hours == null) continue;
    for (const { id } of works ?? []) {
      if (id != null) done.set(String(id), Math.max(hours, done.get(String(id)) ?? hours));
    }
  }
  return done;
}

/** The line below the engine hours. Until the history is known it is a blank, which keeps the card's height. */
export function readingNote(history: VehicleHistory | undefined, hours: number): string {
  if (!history) return '\u00a0';
  if (!history.lastReadingAt) return 'Показаний в истории пока нет';
  return Math.abs((history.lastReadingHours ?? 0) - hours) < 0.05
    ? `Последнее показание: ${dateLong(history.lastReadingAt)}`
    : 'Значение изменено вручную, дата не сохранилась';
}

/** The newest request, while it is open, or has come to nothing and the owner does not know yet. */
export function bannerRequest(requests: readonly ServiceRequest[] | null | undefined): ServiceRequest | null {
  const newest = requests?.[0];
  if (!newest) return null;
  const hasFailed = newest.status === 'DECLINED' || newest.status === 'EXPIRED';
  return isOpen(newest.status) || (hasFailed && newest.unseen) ? newest : null;
}

import { matches } from '@/core/text/names';
import { type Booking } from '@/events/records/registration';
import { C, HUE } from '@/ui/theme';

const withStatus = (wanted: string) => (entry: Booking) => entry.status === wanted;

export const FILTERS = [
  { key: 'all', label: 'Все', color: C.acc, keeps: () => true },
  { key: 'pending', label: 'Ожидают', color: C.gold, keeps: withStatus('PENDING') },
  { key: 'admitted', label: 'Допущены', color: HUE.green, keeps: withStatus('ADMITTED') },
  { key: 'rejected', label: 'Отклонены', color: C.mu, keeps: withStatus('REJECTED') },
  {
    key: 'unpaid',
    label: 'Не оплатили',
    color: C.acc,
    keeps: (entry: Booking) => entry.paymentStatus !== 'PAID',
  },
] as const;
export type Filter = (typeof FILTERS)[number];

/** By the name, or by any digits of the start number. */
export const shownOf = (entries: Booking[], { keeps }: Filter, query: string): Booking[] =>
  entries.filter((entry) => keeps(entry) && matches(query, entry.user?.name, entry.startNumber?.toString()));

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { formatDate } from '@/core/time/dates';
import { type ActionOptions } from '@/ui/sheets';

/** What lists rides or counts them: stale after any change of one. */
export const RIDE_LISTS = ['/profile/activity', '/rides'];

/** "12.3 км"; empty without a distance. */
export const kmLabel = (metres?: number | null): string => (metres ? `${(metres / 1000).toFixed(1)} км` : '');

/** "5 июн." where the phone is; empty for what is no date. */
export function dayLabel(moment?: string | null): string {
  const at = Date.parse(moment ?? '');
  return Number.isNaN(at) ? '' : formatDate(at, { day: 'numeric', month: 'short' });
}

export const unbindRide = (rideId: Id): Promise<unknown> => write.delete(apiPath`/rides/${rideId}/bind`);

export const UNBINDING: ActionOptions = {
  confirm: {
    title: 'Отвязать от события?',
    body: 'Поездка вернётся в журнал как личная. Привязать снова можно в любой момент.',
    confirmLabel: 'Отвязать',
    tone: 'danger',
  },
  drop: RIDE_LISTS,
};

import { twoDigits } from './civilDay';
import { formatDate } from './dates';

const CLOCK = { hour: '2-digit', minute: '2-digit', second: '2-digit' } as const;

/** "13:55:47" in that zone, or on the phone's own clock; "—" for what is no moment. */
export function fmtClock(instant: string | number | null | undefined, zone?: string): string {
  const at = new Date(instant || NaN);
  if (Number.isNaN(at.getTime())) return '—';
  if (zone) return formatDate(at, CLOCK, zone);
  return [at.getHours(), at.getMinutes(), at.getSeconds()].map(twoDigits).join(':');
}

import { twoDigits } from './civilDay';

/** "13:55:47" on the phone's own clock; "—" for what is no moment. */
export function fmtClock(instant: string | number | null | undefined): string {
  const at = new Date(instant || NaN);
  if (Number.isNaN(at.getTime())) return '—';
  return [at.getHours(), at.getMinutes(), at.getSeconds()].map(twoDigits).join(':');
}

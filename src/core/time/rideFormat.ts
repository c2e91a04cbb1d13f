import { formatDate } from './dates';

const twoDigits = (n: number) => String(n).padStart(2, '0');

/** Seconds as "4:05" or "1:02:03". What is no number counts as 0. */
export function fmtDur(seconds?: number | null): string {
  const s = Math.max(0, Math.floor(Number(seconds) || 0));
  const hours = Math.floor(s / 3600);
  const minutes = Math.floor(s / 60) % 60;
  return hours > 0
    ? `${hours}:${twoDigits(minutes)}:${twoDigits(s % 60)}`
    : `${minutes}:${twoDigits(s % 60)}`;
}

/** Time for a kilometre, as "5:00". A dash below 50 m: so short a way says nothing about the pace. */
export function paceStr(seconds?: number | null, metres?: number | null): string {
  if (!seconds || !metres || metres < 50) return '—';
  const pace = Math.round(seconds / (metres / 1000));
  return `${Math.floor(pace / 60)}:${twoDigits(pace % 60)}`;
}

/** "5 мая 2026 г., 09:05" by the phone's own clock. Empty for what is no date. */
export function fmtDateTime(value?: Date | number | string | null): string {
  const at = value ? new Date(value) : null;
  if (!at || Number.isNaN(at.getTime())) return '';
  const day = formatDate(at, { day: 'numeric', month: 'long', year: 'numeric' });
  return `${day}, ${formatDate(at, { hour: '2-digit', minute: '2-digit' })}`;
}

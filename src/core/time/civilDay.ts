const WEEKDAYS = ['вс', 'пн', 'вт', 'ср', 'чт', 'пт', 'сб'];
const MONTHS = ['янв', 'фев', 'мар', 'апр', 'мая', 'июн', 'июл', 'авг', 'сен', 'окт', 'ноя', 'дек'];

const twoDigits = (n: number) => String(n).padStart(2, '0');

/** A calendar day as YYYY-MM-DD: the local day of a date, the day that a text begins with. */
export function toDateStr(day: Date | string | null | undefined): string {
  if (typeof day === 'string') return day.slice(0, 10);
  if (!day || Number.isNaN(day.getTime())) return '';
  const year = String(day.getFullYear()).padStart(4, '0');
  return `${year}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`;
}

/** "2026-06-05" is "пт, 5 июн". */
export function fmtDateShort(day: string): string {
  const [year, month, date] = day.slice(0, 10).split('-').map(Number);
  if (!year || !month || !date) return '';
  const weekday = new Date(Date.UTC(year, month - 1, date)).getUTCDay();
  return `${WEEKDAYS[weekday]}, ${date} ${MONTHS[month - 1]}`;
}

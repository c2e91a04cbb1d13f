// Making a formatter costs a hundred times what using it does: one for each zone and set of options is kept.
const formatters = new Map<string, Intl.DateTimeFormat>();

/** Those without a zone have kept the one that the phone was in. */
export const forgetFormatters = (): void => formatters.clear();

/** `formatDate(ride.startedAt, { day: 'numeric', month: 'long' }, zone)`; without a zone, the phone's own. */
export function formatDate(
  at: Date | number,
  options: Intl.DateTimeFormatOptions,
  timeZone?: string,
): string {
  const key = JSON.stringify([timeZone, options]);
  let format = formatters.get(key);
  if (!format) {
    format = new Intl.DateTimeFormat('ru-RU', { ...options, timeZone });
    formatters.set(key, format);
  }
  return format.format(at);
}

/** "5 июн. 2026 г." where the phone is; nothing for what is no moment. */
export function shortDate(moment: string | null | undefined): string {
  const at = Date.parse(moment ?? '');
  return Number.isNaN(at) ? '' : formatDate(at, { day: 'numeric', month: 'short', year: 'numeric' });
}

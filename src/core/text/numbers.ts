/** `${n} ${plural(n, 'поездка', 'поездки', 'поездок')}` */
export function plural(n: number, one: string, few: string, many: string): string {
  const hundredth = Math.abs(n) % 100;
  const tenth = hundredth % 10;
  if (hundredth > 10 && hundredth < 20) return many;
  return tenth === 1 ? one : tenth >= 2 && tenth <= 4 ? few : many;
}

const formatters = new Map<number, Intl.NumberFormat>();

/** 12345.678 with one digit is "12 345,7". */
export function ruNumber(value: number, digits = 0): string {
  let format = formatters.get(digits);
  if (!format) {
    format = new Intl.NumberFormat('ru-RU', { minimumFractionDigits: digits, maximumFractionDigits: digits });
    formatters.set(digits, format);
  }
  return format.format(value);
}

export const roubles = (value: number): string => `${ruNumber(Math.round(value))} ₽`;

/** The whole number that a typed text begins with: "12 шт." is 12. null when there is none. */
export function wholeNumber(text: string): number | null {
  const digits = /^\s*[+-]?\d+/.exec(text);
  return digits ? Number(digits[0]) : null;
}

/** A typed decimal, with a comma or a point, spaces between thousands allowed. null when it is no number. */
export function decimalNumber(text: string): number | null {
  const typed = text.replace(/[\s\u00a0\u202f]/g, '').replace(',', '.');
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed) ? Number(typed) : null;
}

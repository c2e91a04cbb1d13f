/** `${n} ${plural(n, 'поездка', 'поездки', 'поездок')}` */
export function plural(n: number, one: string, few: string, many: string): string {
  const hundredth = Math.abs(n) % 100;
  const tenth = hundredth % 10;
  if (hundredth > 10 && hundredth < 20) return many;
  return tenth === 1 ? one : tenth >= 2 && tenth <= 4 ? few : many;
}

/** "3 поездки" */
export const counted = (n: number, ...forms: [one: string, few: string, many: string]): string =>
  `${n} ${plural(n, ...forms)}`;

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

type MoneyOptions = {
  /** Before the sign. A fixed space keeps the two on one line. */
  space?: string;
  /** How many decimals it may show; none are shown of a whole sum. */
  decimals?: number;
  /** A plus before what is above zero. */
  signed?: boolean;
};

/** "12 500 ₽" */
export function money(
  value: number,
  { space = ' ', decimals = 0, signed = false }: MoneyOptions = {},
): string {
  const scale = 10 ** decimals;
  const sum = Math.round(value * scale) / scale || 0;
  const digits = String(sum).split('.')[1]?.length ?? 0;
  return `${signed && sum > 0 ? '+' : ''}${ruNumber(sum, digits)}${space}₽`;
}

/** The same for a screen reader, which says the sign in its own way. */
export const spokenMoney = (value: number): string => counted(value, 'рубль', 'рубля', 'рублей');

/** What a badge shows: "99+" above its limit. */
export const countText = (count: number, most = 99): string => (count > most ? `${most}+` : String(count));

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

export const digitsOnly = (text: string): string => text.replace(/\D/g, '');

import { rounded } from './format';

// Numbers in the garage's fields. A Russian keyboard offers a comma, and a pasted price has blanks in it.

const closedUp = (text: string) => text.trim().replace(/(\d)\s+(?=\d)/g, '$1');

/** The engine hours that a text begins with: "12,5 м/ч" is 12.5. */
export function typedHours(text: string): number | null {
  const number = /^[+-]?(\d+\.?\d*|\.\d+)/.exec(closedUp(text).replace(',', '.'));
  return number ? Number(number[0]) : null;
}

/** The whole roubles, or the year, that a text begins with: "150 000,50" is 150000. */
export function typedWhole(text: string): number | null {
  const digits = /^\d+/.exec(closedUp(text));
  return digits ? Number(digits[0]) : null;
}

/** Engine hours as a field is filled with them: a sum of counters has a long tail. */
export const hoursField = (hours: number | string): string => String(rounded(Number(hours), 2));

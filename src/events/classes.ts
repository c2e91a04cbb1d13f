import { own } from '@/core/ownKey';
import { C } from '@/ui/theme';

// The usual classes of a race. An event may have others: they go by their own names, in a neutral colour.

export const CLASS_LABELS: Record<string, string> = {
  NOVICE: 'Новичок',
  BRONZE: 'Бронза',
  SILVER: 'Серебро',
  GOLD: 'Золото',
  PRO: 'Профи',
  MASTER: 'Мастер',
  ELECTRO: 'Электро',
  JUNIOR: 'Юниоры',
  LADIES: 'Девушки',
};
export const CLASS_ORDER: readonly string[] = Object.keys(CLASS_LABELS);

export const CLASS_COLORS: Record<string, string> = {
  NOVICE: '#22c55e',
  BRONZE: '#c97e3a',
  SILVER: C.mu,
  GOLD: C.gold,
  PRO: C.acc,
  MASTER: C.pur,
  ELECTRO: '#3b82f6',
  JUNIOR: '#14b8a6',
  LADIES: '#ec4899',
};

type Code = string | null | undefined;

export const classLabel = (code: Code): string => own(CLASS_LABELS, code) ?? code ?? '';
export const classColor = (code: Code, neutral = C.mu2): string => own(CLASS_COLORS, code) ?? neutral;

/** `ofOwn` is the rank of an event's own classes: last, unless a list wants them first. */
export function classRank(code: unknown, ofOwn = 99): number {
  const rank = CLASS_ORDER.indexOf(code as string);
  return rank < 0 ? ofOwn : rank;
}

/** Codes, or records with the code under `key`. An event's own classes come last, in the order given. */
export function sortClasses<T>(list: readonly T[] | null | undefined, key = 'name'): T[] {
  const rank = (one: T) =>
    classRank(typeof one === 'string' || !key ? one : (one as Record<string, unknown> | null)?.[key]);
  return [...(list ?? [])].sort((a, b) => rank(a) - rank(b));
}

import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';

import { dateShort, hoursText, monthTitle, rub } from '../format';
import { categoryOf, COST_CATEGORIES } from './categories';

/** An entry of the service book when its `kind` is "service", else a reading of the engine hours. */
export type HistoryEntry = { id: Id } & Sent<{
  kind: string;
  at: string;
  title: string;
  hours: number;
  /** Of a reading: the hours since the one before. */
  delta: number;
  category: string;
  works: string[];
  executor: string;
  amount: number;
}>;

/** The answer of `GET /garage/{id}/history`. */
export type VehicleHistory = Sent<{ items: HistoryEntry[]; lastReadingAt: string; lastReadingHours: number }>;

/** A row knows the one before it, so that months are worked out for the rows in sight only. */
export type HistoryRow = { key: string; it: HistoryEntry; before?: HistoryEntry };

/** Readings and entries are numbered apart. */
export const historyRows = (items: readonly HistoryEntry[]): HistoryRow[] =>
  items.map((it, i) => ({ key: `${it.kind} ${it.id}`, it, before: items[i - 1] }));

/** The month that this row opens, if it opens one. */
export function openedMonth({ it, before }: HistoryRow): string | null {
  const month = monthTitle(it.at);
  return before && monthTitle(before.at) === month ? null : month;
}

/** The history has room for longer names than the form's chips. */
export function historyCategory(code: string | null | undefined) {
  const category = categoryOf(code);
  if (category === COST_CATEGORIES.CONSUMABLES) return { ...category, label: 'Расходные материалы' };
  return category === COST_CATEGORIES.OTHER ? { ...category, label: 'Прочие работы' } : category;
}

const EXECUTORS = {
  SELF: { label: 'Самостоятельно', icon: 'person-outline' },
  MECHANIC: { label: 'Механик', icon: 'person-circle-outline' },
  SERVICE: { label: 'Сервис', icon: 'business-outline' },
} as const;

export const executorOf = ({ executor }: HistoryEntry) => own(EXECUTORS, executor);

export const worksOf = ({ works, title }: HistoryEntry): string[] =>
  works?.length ? works : title ? [title] : [];

export const spokenService = (it: HistoryEntry): string =>
  `${historyCategory(it.category).label}. ${worksOf(it).join(', ')}. ` +
  (it.hours == null ? '' : `При ${hoursText(it.hours)}. `) +
  (it.amount ? `Итого ${rub(it.amount)}` : '');

export const readingLine = ({ at, delta }: HistoryEntry): string =>
  dateShort(at) + (delta != null && delta > 0 ? ` · +${hoursText(delta)}` : '');

import { monthTitle, rounded } from '../format';
import { type Expenses } from '../records';
import { categoryOf } from './categories';

const percentOf = (part: number, whole: number) => (whole > 0 ? rounded((part / whole) * 100, 0) : 0);

/** Each category with its share of all that was spent. */
export const categoryShares = ({ stats, total: all }: Expenses) =>
  (stats ?? []).map(({ category, total }) => ({
    ...categoryOf(category),
    total,
    percent: percentOf(total ?? 0, all ?? 0),
  }));

/** Each month against the dearest one. */
export function monthShares({ byMonth }: Expenses) {
  const months = byMonth ?? [];
  const dearest = months.reduce((most, { total }) => Math.max(most, total ?? 0), 0);
  return months.map(({ month, total }) => ({
    label: monthTitle(`${month}-01T12:00:00`),
    total,
    percent: percentOf(total ?? 0, dearest),
  }));
}

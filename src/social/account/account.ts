import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { MONTHS_SHORT } from '@/core/time/names';
import { type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { BLUE, GREEN } from '../vocabulary';
import { amount } from './balance';
import { type PaymentStatus, type Storage, type VisitDay, type VisitItem } from './records';

export const PAYMENT: Record<PaymentStatus, { label: string; color: string; icon: IconName }> = {
  paid: { label: 'оплачено', color: GREEN, icon: 'checkmark-circle' },
  partial: { label: 'частично', color: C.gold, icon: 'contrast' },
  unpaid: { label: 'не оплачено', color: C.acc, icon: 'time' },
};
export const paymentOf = (status: string | null | undefined) => own(PAYMENT, status) ?? PAYMENT.unpaid;

const BUCKETS: Record<string, { color: string; icon: IconName }> = {
  RENT: { color: C.acc, icon: 'bicycle' },
  SERVICE: { color: BLUE, icon: 'build' },
  STORAGE: { color: C.pur, icon: 'cube' },
  OTHER: { color: C.mu, icon: 'pricetag' },
};
export const bucketOf = (bucket: string | null | undefined) => own(BUCKETS, bucket) ?? BUCKETS.OTHER!;

export function settlement(balance: number) {
  const value = amount(balance);
  if (balance < 0) {
    return {
      label: 'К ОПЛАТЕ',
      value,
      hint: 'Задолженность по услугам проката, сервису и хранению',
      color: C.acc,
    };
  }
  if (balance > 0)
    return { label: 'АВАНС', value, hint: 'Переплата — зачтётся в следующие визиты', color: GREEN };
  return {
    label: 'РАСЧЁТЫ',
    value: 'Долгов нет',
    hint: 'По прокату, сервису и хранению всё оплачено',
    color: GREEN,
  };
}

/** The newest year first, each with its twelve cells. A cell without `stored` is a month without storage. */
export function storageYears(storage: Storage | null | undefined) {
  const months = storage?.active === true ? listOf(storage.months) : [];
  const years = [...new Set(months.map(({ year }) => year))].sort((a, b) => b - a);
  return years.map((year) => ({
    year,
    cells: MONTHS_SHORT.map((label, i) => {
      const entry = months.find((one) => one.year === year && one.month === i + 1);
      const stored = entry && {
        ...paymentOf(entry.status),
        cost: `${Math.round((entry.cost ?? 0) / 1000)}т`,
      };
      return { label, stored };
    }),
  }));
}

export const debtLine = ({ status, unpaidTotal }: VisitDay): string | null =>
  status !== 'paid' && (unpaidTotal ?? 0) > 0 ? `долг ${amount(unpaidTotal)}` : null;

export const paidInLine = ({ status, recPaid, recTotal }: VisitItem): string | null =>
  status === 'partial' && recPaid != null ? `внесено ${amount(recPaid)} из ${amount(recTotal)}` : null;

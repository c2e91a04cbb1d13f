/*
 * Answers with a rider's money matters at a club that has a rental: balance, storage fees and
 * visits. Without such a club the reply says only that it is not enabled, and accounts other than
 * REGULAR get a bare one with a zero balance. Visits are fixed rows counted back from today and
 * rebuilt on each call, so their dates move with the calendar.
 */
import { own } from '@/core/ownKey';
import { formatDate } from '@/core/time/dates';
import { type MemberFinance, type Storage, type VisitDay, type VisitItem } from '@/social/account/records';
import { clubsOf } from '@server/world/clubs';
import { at, dayIn, minutesAgo, ZONE } from '@server/world/time';

import { type Family } from '../ask';

// The venue's own accounting, which the platform only reads. Of the cast, the first rider has a history there.

const REGULAR = 1;
const STORAGE_A_MONTH = 2000;
const PERIOD_DAYS = { week: 7, month: 31, year: 366 };
const BUCKET_LABELS = { RENT: 'Прокат', SERVICE: 'Сервис', STORAGE: 'Хранение', OTHER: 'Прочее' };

type Service = [bucket: keyof typeof BUCKET_LABELS, title: string, cost: number, amount?: number];

const VISITS: [daysAgo: number, paid: number, ...services: Service[]][] = [
  [
    2,
    3000,
    ['RENT', 'Трасса, дневной билет', 1500],
    ['SERVICE', 'Замена масла и фильтра', 2100],
    ['OTHER', 'Мойка', 900, 2],
  ],
  [16, 4500, ['RENT', 'Питбайк для гостя, час', 4500, 3]],
  [70, 5200, ['SERVICE', 'Шиномонтаж с муссом', 3200], ['STORAGE', '', 2000]],
];

const days = () =>
  VISITS.map(([daysAgo, paid, ...services]) => {
    // A cost is for the whole line, whatever the amount: the first visit sums 1500 + 2100 + 900 =
    // 4500. With 3000 paid it is partial, and 1500 stays unpaid.
    const total = services.reduce((sum, [, , cost]) => sum + cost, 0);
    const status = paid < total ? 'partial' : 'paid';
    const named = (options: Intl.DateTimeFormatOptions) =>
      formatDate(Date.parse(at(-daysAgo)), options, ZONE);
    // A partial visit repeats its paid and full sums on each item; spreading false adds no keys to
    // the others.
    const items = services.map(([bucket, title, cost, amount = 1]): VisitItem => ({
      bucket,
      bucketLabel: BUCKET_LABELS[bucket],
      title,
      cost,
      amount,
      status,
      ...(status === 'partial' && { recPaid: paid, recTotal: total }),
    }));
    return {
      date: dayIn(-daysAgo),
      label: named({ day: 'numeric', month: 'long' }),
      weekday: named({ weekday: 'long' }),
      total,
      status,
      unpaidTotal: total - paid,
      items,
    } satisfies VisitDay;
  });

/** The last five months, of which the present one is not paid yet. */
function storage(): Storage {
  const [year, month] = dayIn(0).split('-').map(Number) as [number, number];
  const months = [0, 1, 2, 3, 4].map((back) => {
    // Date.UTC carries a negative month into the year before: in February, three back is index -2,
    // which is November.
    const first = new Date(Date.UTC(year, month - 1 - back));
    const status = back ? ('paid' as const) : ('unpaid' as const);
    return { year: first.getUTCFullYear(), month: first.getUTCMonth() + 1, status, cost: STORAGE_A_MONTH };
  });
  return { active: true, unpaidCount: 1, unpaidSum: STORAGE_A_MONTH, months };
}

export const rental: Family = {
  'GET /me/finance'({ world, me, query }): MemberFinance {
    const club = clubsOf(world, me.id).find(({ hasRental }) => hasRental);
    if (!club) return { enabled: false };
    const account = {
      enabled: true,
      teamId: club.id,
      source: 'Прокат-Учёт',
      syncedAt: minutesAgo(25),
      balance: 0,
    };
    if (me.id !== REGULAR) return account;
    // The comparison with this day is strict, so for a week a visit exactly 7 days old is left
    // out. An unknown or missing period gives today, which leaves the list empty.
    const since = dayIn(-(own(PERIOD_DAYS, query.get('period')) ?? 0));
    // The balance covers the visits of any period: -2000 for storage, less the 1500 still unpaid,
    // gives -3500.
    return {
      ...account,
      balance: days().reduce((sum, { unpaidTotal }) => sum - unpaidTotal, -STORAGE_A_MONTH),
      deposit: 0,
      loyalty: 640,
      storage: storage(),
      days: days().filter(({ date }) => date > since),
    };
  },
};

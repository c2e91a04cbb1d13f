import { type Id, type Sent } from '@/core/api/record';

// Amounts are roubles, fractions allowed.

export type PaymentStatus = 'paid' | 'partial' | 'unpaid';
export type Period = 'week' | 'month' | 'year';

/** `month` counts from 1. */
export type StorageMonth = { year: number; month: number } & Sent<{ status: PaymentStatus; cost: number }>;

export type Storage = Sent<{
  active: boolean;
  unpaidCount: number;
  unpaidSum: number;
  months: StorageMonth[];
}>;

export type VisitItem = Sent<{
  bucket: 'RENT' | 'SERVICE' | 'STORAGE' | 'OTHER';
  bucketLabel: string;
  title: string;
  /** How many. */
  amount: number;
  cost: number;
  status: PaymentStatus;
  /** The paid part and the total of the accounting record that the item belongs to. */
  recPaid: number;
  recTotal: number;
}>;

export type VisitDay = { date: string } & Sent<{
  label: string;
  weekday: string;
  total: number;
  status: PaymentStatus;
  unpaidTotal: number;
  items: VisitItem[];
}>;

/** GET /me/finance: the rider's account with the club's venue. */
export type MemberFinance = Sent<{
  enabled: boolean;
  teamId: Id;
  /** Below zero a debt, above zero an advance. */
  balance: number;
  deposit: number;
  loyalty: number;
  storage: Storage;
  days: VisitDay[];
  /** The venue's accounting system. */
  source: string;
  syncedAt: string;
}>;

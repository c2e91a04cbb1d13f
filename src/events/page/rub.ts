import { money } from '@/core/text/numbers';

/** "12 500 ₽"; no sum is "0 ₽". */
export const rub = (amount?: number | null): string => money(amount ?? 0);

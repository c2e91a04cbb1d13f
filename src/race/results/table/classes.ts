import { own } from '@/core/ownKey';
import { classLabel } from '@/events/classes';
import { C, HUE, tone } from '@/ui/theme';

// The table knows fewer classes than an event does. The others go by their codes.
const COLORS: Record<string, string> = {
  NOVICE: HUE.green,
  BRONZE: tone('#c97e3a', '#9b602b'),
  SILVER: C.mu,
  GOLD: C.gold,
  PRO: C.acc,
  MASTER: C.pur,
  ELECTRO: HUE.blue,
};

export function tableClass(code: string | null | undefined): { label: string; color: string } | undefined {
  const color = own(COLORS, code);
  return color ? { label: classLabel(code), color } : undefined;
}

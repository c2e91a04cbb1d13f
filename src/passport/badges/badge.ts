import { type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { formatDate } from '@/core/time/dates';

/** An achievement: the server counts one quantity towards a goal. */
export type Badge = { code: string; title: string } & Sent<{
  description: string;
  /** A joke, told once the badge is earned. */
  humor: string;
  iconUrl: string;
  iconEarnedUrl: string;
  tier: string;
  tierColor: string;
  categoryLabel: string;
  earned: boolean;
  earnedAt: string;
  value: number;
  goal: number;
  unit: string;
  /** How many riders hold it. */
  holders: number;
  /** … as a share of those who have tracks. */
  holdersPct: number;
  isNew: boolean;
}>;

export const TIER_LABEL: Record<string, string> = {
  STEEL: 'Сталь',
  CHROME: 'Хром',
  MOLTEN: 'Раскалённый металл',
};

/** What is simply counted has no word. */
const UNIT_LABEL: Record<string, string> = { km: 'км', m: 'м', h: 'ч' };

export const tierName = ({ tier }: Badge): string => own(TIER_LABEL, tier) ?? tier ?? '';

export function fmtEarned(date?: string | null): string {
  const at = Date.parse(date ?? '');
  return Number.isNaN(at) ? '' : formatDate(at, { day: 'numeric', month: 'long', year: 'numeric' });
}

/** Whole per cent, up to 100. Without a goal there is no progress. */
export const progressOf = ({ value, goal }: Pick<Badge, 'value' | 'goal'>): number =>
  goal ? Math.min(100, Math.round(((value ?? 0) / goal) * 100)) : 0;

/** "120 / 500 км" */
export const progressText = ({ value, goal, unit }: Pick<Badge, 'value' | 'goal' | 'unit'>): string =>
  `${value ?? 0} / ${goal ?? 0} ${own(UNIT_LABEL, unit) ?? ''}`.trim();

export function holdersText({ holders, holdersPct }: Badge): string | null {
  if (holders == null) return null;
  return holders ? `Есть у ${holdersPct ?? 0}% райдеров с треками` : 'Пока ни у кого — станьте первым';
}

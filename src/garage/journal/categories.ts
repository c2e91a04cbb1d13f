/*
 * Defines how each cost category looks and whether its cost is split, and turns a stored code into
 * one of them. `satisfies` makes a missing category a compile error, yet keeps the exact keys of
 * the table.
 */
import { own } from '@/core/ownKey';
import { type IconName } from '@/ui/Icon';
import { C, tone } from '@/ui/theme';

import { type CostCategory } from '../records';

type Category = {
  label: string;
  icon: IconName;
  color: string;
  /** It has an executor, and its cost is parts and labour. The others take one amount. */
  isWork: boolean;
};

/** In the order in which they are offered. */
export const COST_CATEGORIES = {
  PLANNED_SERVICE: {
    label: 'Техническое обслуживание',
    icon: 'construct',
    color: tone('#22c55e', '#167f3d'),
    isWork: true,
  },
  CONSUMABLES: { label: 'Расходники', icon: 'refresh', color: tone('#3b82f6', '#2469da'), isWork: true },
  FUEL: { label: 'Топливо', icon: 'water', color: C.gold, isWork: false },
  TUNING: { label: 'Тюнинг', icon: 'flash', color: C.pur, isWork: true },
  REPAIR: { label: 'Ремонтные работы', icon: 'hammer', color: C.acc, isWork: true },
  SUSPENSION: { label: 'Подвеска', icon: 'git-branch', color: C.mu, isWork: true },
  STORAGE: { label: 'Хранение техники', icon: 'home', color: tone('#c97e3a', '#9b602b'), isWork: false },
  GEAR: { label: 'Экипировка', icon: 'body', color: C.pur, isWork: false },
  OTHER: { label: 'Прочее', icon: 'ellipsis-horizontal', color: C.mu2, isWork: false },
} satisfies Record<CostCategory, Category>;

/**
 * A code that is unknown, null or undefined gives the OTHER object itself. historyCategory
 * compares the result with the table by identity, so returning a copy would lose its longer
 * labels.
 */
export const categoryOf = (code: string | null | undefined): Category =>
  own<Category>(COST_CATEGORIES, code) ?? COST_CATEGORIES.OTHER;

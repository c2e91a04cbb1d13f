import { own } from '@/core/ownKey';
import { C, tone } from '@/ui/theme';

// How hard a community trail is, and what it is ridden on: the words and colours of every screen that shows trails.

type Difficulty = {
  label: string;
  /** Six hex digits: views append two of opacity. */
  color: string;
};

/** By the level that the server stores. */
export const DIFFS: Readonly<Record<1 | 2 | 3 | 4, Difficulty>> = {
  1: { label: 'Лёгкий', color: tone('#22c55e', '#167f3d') },
  2: { label: 'Средний', color: tone('#3b82f6', '#2469da') },
  3: { label: 'Сложный', color: C.red },
  4: { label: 'Экстрим', color: C.mu },
};

export const DIFF_LIST = ([1, 2, 3, 4] as const).map((v) => ({ v, ...DIFFS[v] }));

export const diffOf = (level?: number | null) => own<Difficulty>(DIFFS, String(level));
export const diffColorOf = (level?: number | null): string => diffOf(level)?.color ?? C.mu2;

/** Key and label, in the order of the chooser. */
export const SURFACES = [
  ['gravel', 'Грунт'],
  ['forest', 'Лес'],
  ['sand', 'Песок'],
  ['rock', 'Камни'],
  ['mud', 'Грязь'],
  ['mixed', 'Микс'],
] as const;

export const surfaceLabel = (key?: string | null): string | undefined =>
  SURFACES.find(([one]) => one === key)?.[1];

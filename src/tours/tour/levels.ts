/*
 * Maps a skill level code to its texts, bar count and colour; `keyFacts` shows the price instead
 * when the lookup finds nothing.
 */
import { own } from '@/core/ownKey';
import { C, HUE } from '@/ui/theme';

const TOUR_LEVELS = {
  BEGINNER: { label: 'Начальный уровень', short: 'Начальный', bars: 1, color: HUE.green },
  INTERMEDIATE: { label: 'Средний уровень', short: 'Средний', bars: 2, color: C.gold },
  ADVANCED: { label: 'Высокий уровень', short: 'Высокий', bars: 3, color: C.acc },
  ALL: { label: 'Любой уровень', short: 'Любой', bars: 0, color: HUE.blue },
};

export const levelOf = (skillLevel: string | null | undefined) => own(TOUR_LEVELS, skillLevel);

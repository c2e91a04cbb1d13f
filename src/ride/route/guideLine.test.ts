/*
 * Checks the panel's sentence and the tile figures against one base update, with each row naming
 * just the fields it changes. The first table feeds the eta from progressOf into guideLineOf, so
 * it tests the two in a row; the second looks at progressOf alone.
 */
import { type GuideUpdate } from '@/recording/guide/follow';

import { guideLineOf, progressOf } from './guideLine';

const ON: GuideUpdate = {
  dist: 5,
  brg: 30,
  total: 9000,
  isLoop: false,
  covKey: '1:0',
  phase: 'on',
  left: 6000,
  pct: 33,
  done: 3000,
  dir: 1,
  laps: 0,
  event: null,
};
/**
 * 3000 m in 600 s is 5 m/s, so the 6000 m left take 1200 s and read as ~20:00.
 */
const RIDDEN = { distM: 3000, elapsedMs: 600_000 };

test.each<[Partial<GuideUpdate>, object]>([
  [{}, { text: 'Осталось 6.0 км · ~20:00', pct: 33, away: null }],
  [{ isLoop: true, laps: 1, left: 994 }, { text: 'До конца круга 990 м · ~3:19  · круг 2' }],
  [{ dir: 0 }, { text: 'На маршруте', pct: null }],
  [
    { phase: 'done', pct: 100, left: 0, laps: 1 },
    { text: 'Маршрут пройден', pct: 100 },
  ],
  [
    { phase: 'off', dist: 84 },
    { text: 'Вы съехали — 80 м', away: { angle: 300 }, pct: null },
  ],
  [
    { phase: 'approach', dist: 1500, brg: 89.7 },
    { text: 'До маршрута 1.5 км', away: { angle: 0 } },
  ],
])('on a map turned to the east %j reads %j', (changes, line) => {
  const update = { ...ON, ...changes };
  const { eta } = progressOf(update, RIDDEN);
  expect(guideLineOf(update, { eta, mapBearing: 90, unified: false })).toMatchObject(line);
});

// A time of exactly 60 s is still too short for a pace, and 599 m in 600 s falls just under 1 m/s:
// both leave eta null.
test.each<[Partial<GuideUpdate>, Partial<typeof RIDDEN>, unknown[]]>([
  [{ phase: 'approach' }, {}, [null, null, null]],
  [{ dir: 0, pct: 0 }, {}, [null, 0, null]],
  [{}, { elapsedMs: 60_000 }, [6000, 33, null]],
  [{}, { distM: 599 }, [6000, 33, null]],
  [{ phase: 'off' }, {}, [6000, 33, 1200]],
])('%j after %j fills the tiles with %j', (changes, ridden, [left, pct, eta]) => {
  expect(progressOf({ ...ON, ...changes }, { ...RIDDEN, ...ridden })).toEqual({ left, pct, eta });
});

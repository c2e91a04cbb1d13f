/*
 * Checks the path from recorder statistics through `tileInputs` and `tileOf` to the text of a
 * tile, and the reading of a stored choice. Most rows sit on a threshold, where a changed
 * comparison or rounding shows at once.
 */
import { type LiveStats } from '@/recording';

import { NOTHING_YET } from '../reading';
import { DEFAULT_TILES, fmtLeft, parseTiles, type RouteProgress, tileInputs, tileOf } from './tiles';

const stats = (changes: Partial<LiveStats>): LiveStats => ({ ...NOTHING_YET.stats, ...changes });
/**
 * Built from local time, as `clockOf` reads local hours; the expected 9:05 therefore does not
 * depend on the time zone. Month 5 is June.
 */
const clock = new Date(2026, 5, 13, 9, 5).getTime();

// 9999 m still gets two decimals and rounds up to 10,00, while 10 000 m gets one. The average
// needs more than 30 seconds, so exactly 30 gives a dash. Silent metres are taken off: 5500 − 5000
// = 500 m in 60 s is 30,0 km/h.
test.each<[string, Partial<LiveStats>, string]>([
  ['dist', { distM: 9999 }, '10,00 км'],
  ['dist', { distM: 10_000 }, '10,0 км'],
  ['speed', {}, '— км/ч'],
  ['speed', { curKmh: 41.6 }, '42 км/ч'],
  ['avg', { distM: 500, elapsedMs: 30_000 }, '— км/ч'],
  ['avg', { distM: 49, elapsedMs: 60_000 }, '— км/ч'],
  ['avg', { distM: 500, elapsedMs: 60_000 }, '30,0 км/ч'],
  ['avg', { distM: 5500, silentM: 5000, elapsedMs: 60_000 }, '30,0 км/ч'],
  ['max', {}, '— км/ч'],
  ['gain', {}, '0 м ↑'],
  ['loss', { lossM: 71.4 }, '71 м ↓'],
  ['ele', { ele: 0 }, '0 м'],
  ['ele', {}, '— м'],
  ['pace', { distM: 1000, elapsedMs: 300_000 }, '5:00 мин/км'],
  ['pace', { distM: 199, elapsedMs: 60_000 }, '— мин/км'],
  ['pace', { distM: 1000, elapsedMs: 3_600_000 }, '— мин/км'],
  ['moving', { elapsedMs: 3_723_900 }, '1:02:03 '],
  ['clock', {}, '9:05 '],
  ['hr', {}, '— уд/мин'],
  ['left', {}, '— км'],
  ['eta', {}, '— '],
])('the tile %s of %j shows "%s"', (kind, changes, text) => {
  const { v, u } = tileOf(kind, tileInputs(stats(changes), { comma: true, now: clock }));
  // A tile without a unit leaves a trailing space, which is why some expected texts end in one.
  expect(`${v} ${u}`).toBe(text);
});

test('along a route the tiles count what is left of it', () => {
  // Zero per cent has to show as 0, not as a dash: only null means unknown.
  const progress: RouteProgress = { left: 12_340, pct: 0, eta: 605 };
  const inputs = tileInputs(stats({}), { comma: false, now: clock, progress });
  expect(['left', 'pct', 'eta'].map((kind) => tileOf(kind, inputs).v)).toEqual(['12.3', '0', '10:05']);
});

test.each([
  [1000, '1,0 км'],
  [994, '990 м'],
  [null, '— км'],
])('%s m are left as "%s"', (metres, text) => {
  const { v, u } = fmtLeft(metres, true);
  expect(`${v} ${u}`).toBe(text);
});

test('a stored choice holds only when all four tiles are known', () => {
  expect(parseTiles('["ele","ele","clock","eta"]')).toEqual(['ele', 'ele', 'clock', 'eta']);
  // The last entry is a name that every plain object inherits; it must not pass for a tile.
  for (const odd of [null, '{', '["dist","speed","avg"]', '["dist","speed","avg","constructor"]']) {
    expect(parseTiles(odd)).toBe(DEFAULT_TILES);
  }
});

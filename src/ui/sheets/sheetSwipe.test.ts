/*
 * Checks the plain arithmetic behind dragging a sheet, and how much the keyboard covers, with
 * numbers alone: no gesture or view is involved.
 */
import { keyboardCover } from '../keyboard';
import { claim, dragOffset, handleCloses, leaves, releaseSpeed } from './sheetSwipe';

test.each([
  ['90 px, slowly', 90, 0.1, 16, false],
  ['110 px, slowly', 110, 0.1, 16, true],
  ['a flick of 40 px', 40, 1, 16, true],
  ['a flick that stopped before the release', 40, 1, 120, false],
  ['a fast flick upwards', -60, -3, 16, false],
])('a sheet dragged by %s', (_how, dy, speed, sinceMove, gone) => {
  // The speed goes through releaseSpeed first: 120 ms without a move turns it into 0, so the same
  // 40 px flick stays.
  expect(leaves(dy, releaseSpeed(speed, sinceMove))).toBe(gone);
});

test('a sheet follows the finger down and hardly moves up', () => {
  expect([dragOffset(50), dragOffset(-50)]).toEqual([50, -3]);
});

test.each([
  [0, 5, 'wait'],
  [2, 9, 'take'],
  [8, 10, 'leave'],
  [0, -12, 'leave'],
])('a drag of %i aside and %i down: the sheet says "%s"', (dx, dy, whose) => {
  // With 1.5 as the ratio, 9 down beats 2 aside (3), but 10 down loses to 8 aside (12).
  expect(claim(dx, dy, 8, 1.5)).toBe(whose);
});

test('a handle closes beyond 80 px or by a flick', () => {
  // Both limits are exclusive: exactly 80 px does not close.
  expect([handleCloses(81, 0), handleCloses(80, 0.5), handleCloses(20, 0.8)]).toEqual([true, false, true]);
});

test.each([
  ['a window of full height', 300, 24, 0, 324],
  ['a window that shrank as well', 300, 24, 300, 24],
  ['no keyboard', 0, 24, 0, 0],
])('what the keyboard covers in %s', (_where, keyboard, bar, shrunk, covered) => {
  expect(keyboardCover(keyboard, bar, shrunk)).toBe(covered);
});

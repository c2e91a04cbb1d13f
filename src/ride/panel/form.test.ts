/*
 * Pins the thresholds of the panel's form, drag and size by values at or just beyond them.
 */
import { columnWidth, formAfter, isDrag, isTight, type PanelForm } from './form';

test.each<[PanelForm, number, number, string]>([
  ['full', 50, 0.2, 'full'],
  ['full', 20, 0.9, 'compact'],
  ['full', 81, 0, 'compact'],
  ['full', -200, -2, 'full'],
  ['compact', 81, 0, 'left'],
  ['compact', 50, 0.5, 'compact'],
  ['compact', -61, 0, 'full'],
  ['compact', -20, -0.7, 'full'],
])('a %s panel dragged by %s px at %s px/ms is then %s', (form, dy, speed, next) => {
  expect(formAfter(form, dy, speed)).toBe(next);
});

// Ten pixels is not yet over the limit, and an equal slide both ways is not mainly vertical.
test('a press that shakes or slides sideways is no drag', () => {
  expect([isDrag(0, 10), isDrag(12, 12), isDrag(3, -11)]).toEqual([false, false, true]);
});

// 36% of 700 is 252, raised to 300; of 1200 it is 432, cut to 400.
test.each([
  [700, 300],
  [1000, 360],
  [1200, 400],
])('in a window %s px wide the column takes %s px and the inset', (window, width) => {
  expect(columnWidth(window, 44)).toBe(width + 44);
});

test.each([
  [772, 2, false],
  [640, 2, true],
  [640, 1, false],
  [568, 1, true],
])('on a screen with %s px free, a panel with %s more rows stands closer: %s', (height, rows, tight) => {
  expect(isTight(height, rows)).toBe(tight);
});

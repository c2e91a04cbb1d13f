/*
 * Pins the limits of the swipe rules from both sides, with actions 76 wide at the left and 152 at
 * the right.
 */
import { isSideways, offsetOf, restAfter } from './swipe';

const sides = { left: 76, right: 152 };

test.each([
  [-11, 0, true],
  [10, 0, false],
  [20, 12, true],
  [20, 13, false],
])('a finger moved %i sideways and %i down takes the row: %s', (dx, dy, taken) => {
  expect(isSideways(dx, dy)).toBe(taken);
});

// From closed, the right side needs more than a third of 152, about 51, so -40 falls back and -60
// opens. The left needs more than half of 76, so 38 falls back and 39 opens.
test.each([
  ['closed', 0, -40, 0, 0],
  ['closed', 0, -60, 0, -152],
  ['closed', 0, -20, -0.7, -152],
  ['closed', 0, 38, 0, 0],
  ['closed', 0, 39, 0, 76],
  ['closed', 0, 15, 0.7, 76],
  ['open at the right', -152, 20, 0, -152],
  ['open at the right', -152, 25, 0, 0],
  ['open at the left', 76, -10, -0.4, 0],
])('a row %s (%i), dragged by %i and let go at %f px/ms, rests at %i', (_, rest, dx, vx, end) => {
  expect(restAfter(rest, dx, vx, sides)).toBe(end);
});

test.each([
  ['gives way by 24 beyond its actions', 0, -300, sides, -176],
  ['does not move towards a side without actions', 0, 50, { left: 0, right: 152 }, 0],
  ['closes before its other side opens', -152, 300, sides, 0],
])('a row %s', (_, rest, dx, actions, offset) => {
  expect(offsetOf(rest, dx, actions)).toBe(offset);
});

/*
 * Checks the place arithmetic of a dragged list: moving a row yields a new map and leaves the old
 * one alone, and a held row stops just past the ends.
 */
import { heldTop, keysInOrder, move, slotAt, toMap } from './DragListSlots';

test.each([
  [0, 2, 'bcad'],
  [3, 1, 'adbc'],
  [1, 1, 'abcd'],
])('a row moved from place %d to %d lets the others close up', (from, to, order) => {
  const before = toMap([...'abcd']);
  expect(keysInOrder(move(before, from, to)).join('')).toBe(order);
  expect(keysInOrder(before).join('')).toBe('abcd');
});

test.each([
  ['far above the list', -500, 4, -20.4, 0],
  ['between two places', 110, 4, 110, 2],
  ['far below the list', 900, 4, 224.4, 3],
  ['in a list of one row', 68, 1, 20.4, 0],
])('a row held %s', (_, finger, count, top, slot) => {
  // A step of 68 allows 20.4 beyond either end.
  expect(heldTop(finger, 68, count)).toBeCloseTo(top);
  expect(slotAt(heldTop(finger, 68, count), 68, count)).toBe(slot);
});

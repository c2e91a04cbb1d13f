/*
 * Drives `createHold` with fake timers to check that a press completes once or falls back. The
 * first cases let Jest move timers and `performance.now` together; the others pass a clock of
 * their own, so that a timer can ring late by it.
 */
import { createHold } from './hold';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['released at 799 ms of 800', 799, 0],
  ['held for 800 ms', 800, 1],
  ['held far longer', 5000, 1],
])('a hold %s completes %i times', (_, held, times) => {
  const complete = jest.fn();
  const hold = createHold();
  hold.press(800, complete);
  jest.advanceTimersByTime(held);
  expect(complete).toHaveBeenCalledTimes(times);
  expect(hold.release()).toBe(times === 0); // only a hold that ended early falls back
  jest.advanceTimersByTime(5000);
  expect(complete).toHaveBeenCalledTimes(times);
});

test('a finger that lifted while the thread was busy does not complete the hold', () => {
  const complete = jest.fn();
  let now = 0;
  const hold = createHold(() => now);
  hold.press(800, complete);
  now = 2000; // nothing was heard in between: the timer rings first, the release waits behind it
  jest.advanceTimersByTime(800);
  hold.release();
  jest.advanceTimersByTime(100);
  expect(complete).not.toHaveBeenCalled();

  hold.press(800, complete);
  now = 4000;
  jest.advanceTimersByTime(800);
  jest.advanceTimersByTime(1); // no release was waiting
  expect(complete).toHaveBeenCalledTimes(1);
});

test('a hold completes on a thread that is never on time', () => {
  jest.useFakeTimers();
  let now = 0;
  const complete = jest.fn();
  // Each reading moves this clock by 1000 ms, so each ring looks late. The press reads 1000 and is
  // due at 1600; the rings read 2000, 4000 and 6000. The first two wait again, the third completes
  // because two waits are the most.
  createHold(() => (now += 1000)).press(600, complete);
  jest.advanceTimersByTime(610);
  expect(complete).toHaveBeenCalledTimes(1);
});

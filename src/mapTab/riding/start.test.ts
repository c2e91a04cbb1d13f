/*
 * Runs the start sequence on fake timers and reads its outcome from the two stores, the dock and
 * the pending ride request. The last two are shared by all the tests, and takeRideRequest empties
 * what it returns, so a test must consume the request it causes.
 */
import { subscribeDock } from '@/core/dock/dock';
import { takeRideRequest } from '@/core/dock/rideRequest';

import { createStart, type Start } from './start';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables whose names
 * begin with mock.
 */
let mockRecords = false;
jest.mock('@/recording', () => ({ isLiveActive: () => mockRecords }));
jest.mock('@/core/session/unifiedMap', () => ({ isRideInMapOn: () => true }));
jest.mock('expo-router', () => ({ router: { navigate() {}, canDismiss() {} } }));

let start: Start;
let dockHidden = false;
subscribeDock((hidden) => (dockHidden = hidden));

beforeEach(() => {
  jest.useFakeTimers();
  mockRecords = false;
  start = createStart(() => false);
});
afterEach(() => {
  // Comes before the real clock returns, as the pending timers belong to the fake one.
  start.clearGo();
  jest.useRealTimers();
});

function pressAndWait(ms: number, reducedMotion = false) {
  start.onStartPress(reducedMotion);
  jest.advanceTimersByTime(ms);
}

test('three lights, then the button grows, asks for the ride and settles on its panel', () => {
  const seen: number[] = [];
  start.lights.subscribe(() => seen.push(start.lights.get()));
  // Lights change at 0, 330 and 660 ms and go out at 800; the request follows at 1100.
  pressAndWait(800);
  expect([seen, dockHidden, takeRideRequest()]).toEqual([[1, 2, 3, 0], true, null]);
  pressAndWait(300); // through the panel
  expect([seen.length, takeRideRequest()?.autostart]).toEqual([4, 1]);
  // A height of 0 is ignored, so the panel waits for 310.
  start.settle(0);
  start.settle(310);
  expect(start.morph.get()).toEqual({ step: 'fades', height: 310 });
  jest.advanceTimersByTime(220);
  expect(start.morph.get()).toBeNull();
});

test.each<[string, number, () => void]>([
  ['a second press', 100, () => start.onStartPress(false)],
  ['a press at green', 790, () => start.onStartPress(false)],
  ['leaving during the lights', 500, () => start.clearGo()],
  ['leaving while the button grows', 900, () => start.clearGo()],
])('%s starts nothing, and leaves the dock', (_, ms, interrupt) => {
  pressAndWait(ms);
  interrupt();
  jest.runAllTimers();
  expect([takeRideRequest(), start.lights.get(), start.morph.get(), dockHidden]).toEqual([
    null,
    0,
    null,
    false,
  ]);
});

test('when no ride comes, the panel goes and the dock returns', () => {
  // Growth begins at 800, patience ends 1500 later and the fade takes 200.
  pressAndWait(800 + 1500 + 200);
  expect([takeRideRequest()?.autostart, start.morph.get(), dockHidden]).toEqual([1, null, false]);
});

test('with reduced motion there is no panel; a running ride opens without lights', () => {
  pressAndWait(800, true);
  expect([takeRideRequest()?.autostart, start.morph.get()]).toEqual([1, null]);
  mockRecords = true;
  pressAndWait(0);
  // The request has no autostart: the running ride is opened, not started.
  expect([takeRideRequest(), start.lights.get()]).toEqual([{ _k: expect.any(Number) }, 0]);
});

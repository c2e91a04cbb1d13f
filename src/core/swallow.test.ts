/**
 * Checks how many failures reach crash reporting within one window and how they are worded, with
 * the clock set by hand.
 */
const mockWarn = jest.fn();
jest.mock('@/platform/device/crashReports', () => ({ crashReports: { warn: mockWarn } }));

test('failures in a loop are reported forty times an hour', () => {
  const { swallow } = require('./swallow') as typeof import('./swallow');
  const clock = jest.spyOn(Date, 'now');
  clock.mockReturnValue(10_000_000);
  swallow('x', 'y');
  for (let i = 0; i < 60; i++) swallow(new Error('disk'), '');
  expect(mockWarn.mock.calls.length).toBe(40);
  expect([mockWarn.mock.calls[0], mockWarn.mock.calls[1]]).toEqual([
    ['[swallow] y: x'],
    ['[swallow] unknown: disk'],
  ]);
  // One millisecond more than the window: the comparison is strict, so after exactly 3,600,000 ms
  // the count would still be used up.
  clock.mockReturnValue(13_600_001);
  swallow('again', 'y');
  expect(mockWarn).toHaveBeenLastCalledWith('[swallow] y: again');
});

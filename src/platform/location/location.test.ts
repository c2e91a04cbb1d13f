/*
 * Checks that the exact position is requested only from a rider who has not given it yet. The
 * mocked module answers the read with one accuracy and the request with another, so each row is a
 * rider before and after the question.
 */
import * as Location from 'expo-location';

import { locationService } from './location';

jest.mock('expo-location');

const answer = (accuracy: 'fine' | 'coarse' | 'none') =>
  ({ granted: accuracy !== 'none', android: { accuracy } }) as Location.LocationPermissionResponse;

test.each([
  ['the exact position', 'fine', 'none', { inUse: true, exact: true }],
  ['the approximate one, and keeps to it', 'coarse', 'coarse', { inUse: true, exact: false }],
  ['the approximate one, and gives in', 'coarse', 'fine', { inUse: true, exact: true }],
] as const)('a rider who has allowed %s is asked only for more', async (_, before, then, allowed) => {
  const ask = jest.mocked(Location.requestForegroundPermissionsAsync).mockResolvedValue(answer(then));
  jest.mocked(Location.getForegroundPermissionsAsync).mockResolvedValue(answer(before));
  // Forgets the calls of the row before, but keeps the answer set above.
  ask.mockClear();
  const inUse = await locationService.inUse.ask();
  // An approximate position is enough for `inUse`, so the read settles it without a request.
  expect(ask).not.toHaveBeenCalled();
  expect({ inUse, exact: await locationService.exact.ask() }).toEqual(allowed);
  expect(ask).toHaveBeenCalledTimes(before === 'fine' ? 0 : 1);
});

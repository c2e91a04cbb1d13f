import { type NetworkState } from 'expo-network';

import { onNetworkChange } from './network';

let mockTell: (state: NetworkState) => void;
jest.mock('expo-network', () => ({
  ...jest.requireActual('expo-network'),
  addNetworkStateListener: (listener: typeof mockTell) => {
    mockTell = listener;
    return { remove() {} };
  },
}));

test('a network is new when it is another one, reaches more than before, or has stayed for a while', () => {
  jest.useFakeTimers();
  const heard = jest.fn();
  onNetworkChange(heard);
  const told = [
    ['CELLULAR', false, 0, true],
    ['CELLULAR', true, 2, true],
    ['CELLULAR', true, 5, false],
    ['CELLULAR', false, 9, false],
    ['CELLULAR', false, 1, true],
    ['CELLULAR', false, 59, false],
    ['CELLULAR', false, 1, true],
    ['CELLULAR', false, 5, false],
    ['WIFI', false, 5, true],
    ['NONE', false, 90, false],
    ['WIFI', false, 0, true],
  ] as const;
  for (const [type, isInternetReachable, sec] of told) {
    jest.advanceTimersByTime(sec * 1000);
    mockTell({ type: type as NetworkState['type'], isConnected: type !== 'NONE', isInternetReachable });
  }
  expect(heard.mock.calls).toEqual(told.map(([type, , , isNew]) => [type !== 'NONE', isNew]));
});

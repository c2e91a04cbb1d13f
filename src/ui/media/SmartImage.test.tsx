/*
 * Checks how a picture goes from the delivery host to the direct one, waits between attempts,
 * gives up and begins anew, and how many are loaded ahead. The image component and the network are
 * mocked: tests read the props of the last drawing, call its error handler by hand and move fake
 * time.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { AppState } from 'react-native';

import { CDN, DIRECT } from '@/settings';

import { prefetchImages, SmartImage } from './SmartImage';

jest.mock('expo-image', () => ({
  Image: Object.assign(
    jest.fn(() => null),
    { prefetch: jest.fn(async () => true) },
  ),
}));

/**
 * Holds the listener the code under test has registered. Unsubscribing puts an empty function
 * here, so later news reaches nobody.
 */
let tellOfNetwork: (online: boolean) => void;
jest.mock('@/platform/network/network', () => ({
  isOnline: async () => true,
  onNetworkChange(listener: typeof tellOfNetwork) {
    tellOfNetwork = listener;
    return () => (tellOfNetwork = () => {});
  },
}));

const shown = () => jest.mocked(Image as unknown as jest.Mock).mock.lastCall![0];
const fail = () => act(() => shown().onError({ error: 'net' }));
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const drawings = () => (Image as unknown as jest.Mock).mock.calls.length;

beforeEach(() => jest.useFakeTimers());

test.each([
  ['of the delivery host falls back to the direct one at once', `${CDN}ride.jpg`, `${DIRECT}ride.jpg`],
  [
    'of another host goes on from there',
    'https://elsewhere.example/ride.jpg',
    'https://elsewhere.example/ride.jpg',
  ],
])('a picture %s, is tried three times more, then given up', (_, uri, last) => {
  const onError = jest.fn();
  render(<SmartImage uri={uri} onError={onError} />);
  expect(shown().source).toBe(uri);
  // The first failure on the delivery host changes the address without a wait. For another host
  // there is nothing to change to, so its first failure already belongs to the loop below.
  if (uri !== last) fail();
  expect(shown().source).toBe(last);
  for (const ms of [1500, 4000, 10000]) {
    fail();
    const before = drawings();
    // One millisecond short of the wait nothing may be drawn; the last one has to bring the new
    // attempt.
    wait(ms - 1);
    expect(drawings()).toBe(before);
    wait(1);
    expect(drawings()).toBeGreaterThan(before);
  }
  expect(onError).not.toHaveBeenCalled();
  // No wait is left after the third retry, so this failure is the final one and the only one the
  // caller hears of.
  fail();
  expect(onError).toHaveBeenCalledTimes(1);
});

test('another picture in the same view starts anew', () => {
  render(<SmartImage uri={`${CDN}a.jpg`} />);
  // The first failure changes the host, the second starts a timer of 1500 ms. The new address has
  // to cancel that timer, or the 20 seconds below would bring another drawing.
  fail();
  fail();
  screen.rerender(<SmartImage uri={`${CDN}b.jpg`} />);
  expect(shown().source).toBe(`${CDN}b.jpg`);
  const before = drawings();
  wait(20000);
  expect(drawings()).toBe(before);
});

test('a picture that was given up begins anew when the network is back, and when the app comes to the front', () => {
  const front = jest.spyOn(AppState, 'addEventListener');
  render(<SmartImage uri={`${CDN}ride.jpg`} />);
  const giveUp = () => {
    fail();
    for (const ms of [1500, 4000, 10000]) {
      fail();
      wait(ms);
    }
    fail();
    expect(shown().source).toBe(`${DIRECT}ride.jpg`);
  };
  giveUp();
  act(() => tellOfNetwork(true)); // it was there all the time
  expect(shown().source).toBe(`${DIRECT}ride.jpg`);
  // Only offline followed by online counts as a return, and the picture then starts from the
  // delivery host again.
  act(() => tellOfNetwork(false));
  act(() => tellOfNetwork(true));
  expect(shown().source).toBe(`${CDN}ride.jpg`);
  giveUp();
  // Calls the handler registered last, which belongs to the second giving up.
  act(() => front.mock.lastCall![1]('active'));
  expect(shown().source).toBe(`${CDN}ride.jpg`);
});

test('loads at most twelve pictures ahead', () => {
  // The empty entries are dropped before the limit is applied: 22 go in, 20 remain, 12 are loaded,
  // and the first is number 0.
  prefetchImages(['', null, ...Array.from({ length: 20 }, (_, n) => `${CDN}${n}.jpg`)]);
  const [uris] = jest.mocked(Image.prefetch).mock.lastCall!;
  expect([uris.length, uris[0]]).toEqual([12, `${CDN}0.jpg`]);
});

import { TurboModuleRegistry } from 'react-native';

import { flySupported, getWebView } from '@/platform/screen/webView';

import { probe, probeAll } from './probe';

jest.mock('expo-haptics', () => {
  throw new Error('Cannot find native module ExpoHaptics: it has not been built into this app');
});
jest.mock('expo-device', () => ({ hasPlatformFeatureAsync: async () => false }));

test('a library that is missing says why, and the others are not touched by it', async () => {
  expect((await probeAll()).map(({ result }) => result)).toEqual([
    'ok',
    'ok',
    'fail: Cannot find native module ExpoHaptics: it has not been built',
    'ok',
    'partial', // a phone without a gyroscope
    'ok',
    'partial',
  ]);
  expect(
    await probe('svg', () => {
      throw new Error('broken');
    }),
  ).toBe('fail: broken');
});

test('web content is offered only by a build that can show it', () => {
  const lookUp = jest.spyOn(TurboModuleRegistry, 'get');
  lookUp.mockReturnValue(null);
  expect([flySupported(), getWebView()]).toEqual([false, null]);
  lookUp.mockImplementation(() => {
    throw new Error('no registry');
  });
  expect(flySupported()).toBe(false);
  lookUp.mockReturnValue({});
  expect(getWebView()).toBe('WebView');
});

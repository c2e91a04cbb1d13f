/**
 * Loads the theme afresh for a given stored choice and phone scheme, because its colours are
 * settled once, while the module is evaluated. The module registry is emptied first, then the
 * store filled and the phone's answer mocked, and only then is the theme required.
 */
const start = (stored: string | null, phoneIs: 'light' | 'dark' | null) => {
  jest.resetModules();
  const phone =
    require('@/platform/storage/secureStore.memory') as typeof import('@/platform/storage/secureStore.memory');
  if (stored) phone.stored.set('appearance', stored);
  jest.spyOn(require('react-native').Appearance, 'getColorScheme').mockReturnValue(phoneIs);
  return require('./theme') as typeof import('./theme');
};

test.each([
  [null, 'light', 'dark'],
  ['Dark', 'light', 'dark'],
  ['light', 'dark', 'light'],
  ['system', 'light', 'light'],
  ['system', null, 'dark'],
] as const)('with "%s" stored and a %s phone the app is %s', (stored, phoneIs, scheme) => {
  const { C, ink, SCHEME, tone } = start(stored, phoneIs);
  // The accent is the same in both schemes.
  expect([SCHEME, tone('dark', 'light'), C.acc]).toEqual([scheme, scheme, '#e8501a']);
  expect(ink(0.28)).toBe(scheme === 'dark' ? 'rgba(255,255,255,0.28)' : 'rgba(20,18,15,0.28)');
});

test('scrolled content ends above the dock, whatever the phone’s edge', () => {
  const { dockClearance } = start(null, 'dark');
  // 6 + 62 + 22 + 12 = 102, plus the phone's edge of 24.
  expect([dockClearance(), dockClearance({ bottom: 24 })]).toEqual([102, 126]);
});

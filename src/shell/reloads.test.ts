const mockUpdates = {
  enabled: true,
  isNewerAvailable: jest.fn(async () => true),
  download: jest.fn(async () => {}),
  restart: jest.fn(async () => {}),
};
let mockRecording = false;
let mockScanner = false;
jest.mock('@/platform/device/updates', () => ({ updates: mockUpdates }));
jest.mock('@/recording', () => ({ isLiveActive: () => mockRecording }));
jest.mock('@/marshal/atWork', () => ({ isScannerOpen: () => mockScanner }));

let comeBack: () => void;
let resize: () => void;
let fontScale = 1;
let phoneIs: 'light' | 'dark';

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  mockRecording = false;
  fontScale = 1;
  phoneIs = 'dark';
});

/** The app starts anew, with the rules in place. */
function start(appearance = 'dark') {
  jest.resetModules();
  const { AppState, Appearance, Dimensions, PixelRatio } =
    require('react-native') as typeof import('react-native');
  const returns: ((state: 'active') => void)[] = [];
  comeBack = () => returns.forEach((listener) => listener('active'));
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    returns.push(listener as never);
    return { remove: () => {} } as never;
  });
  jest.spyOn(Dimensions, 'addEventListener').mockImplementation((_, listener) => {
    resize = listener as never;
    return { remove: () => {} } as never;
  });
  jest.spyOn(PixelRatio, 'getFontScale').mockImplementation(() => fontScale);
  jest.spyOn(Appearance, 'getColorScheme').mockImplementation(() => phoneIs);

  const { stored } =
    require('@/platform/storage/secureStore.memory') as typeof import('@/platform/storage/secureStore.memory');
  stored.set('appearance', appearance);
  const { renderHook } =
    require('@testing-library/react-native/pure') as typeof import('@testing-library/react-native');
  const rules = require('./reloads') as typeof import('./reloads');
  renderHook(() => {
    rules.useFontScaleReload();
    rules.useUpdateOnResume();
    rules.useAppearanceOnResume();
  });
}

test('a burst of size changes with a new font scale starts the app over once', async () => {
  start();
  fontScale = 1.005;
  resize();
  await jest.advanceTimersByTimeAsync(400);
  expect(mockUpdates.restart).not.toHaveBeenCalled();

  fontScale = 1.15;
  for (let i = 0; i < 3; i++) {
    resize();
    await jest.advanceTimersByTimeAsync(300);
  }
  expect(mockUpdates.restart).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(100);
  expect(mockUpdates.restart).toHaveBeenCalledTimes(1);
});

test.each([
  ['during a recording', (is: boolean) => (mockRecording = is)],
  ['while a marshal’s scanner is open', (is: boolean) => (mockScanner = is)],
])('nothing reloads or updates %s; the first return after it does', async (_, work) => {
  start('system');
  work(true);
  fontScale = 1.3;
  phoneIs = 'light';
  await jest.advanceTimersByTimeAsync(60_000);
  comeBack();
  await jest.advanceTimersByTimeAsync(1000);
  expect([mockUpdates.restart, mockUpdates.isNewerAvailable].map((f) => f.mock.calls.length)).toEqual([0, 0]);

  work(false);
  comeBack();
  await jest.advanceTimersByTimeAsync(0);
  expect(mockUpdates.restart).toHaveBeenCalled();
  expect(mockUpdates.download).toHaveBeenCalledTimes(1);
});

test('nothing reloads while something typed would be lost', async () => {
  start('system');
  const { holdUnsaved } = require('@/core/state/unsaved') as typeof import('@/core/state/unsaved');
  const { unsent } = require('@/core/state/unsent') as typeof import('@/core/state/unsent');
  const reloadsNow = async () => {
    comeBack();
    await jest.advanceTimersByTimeAsync(400);
    return mockUpdates.restart.mock.calls.length > 0;
  };
  phoneIs = 'light';
  const closeForm = holdUnsaved();
  expect(await reloadsNow()).toBe(false);
  closeForm();
  const comment = unsent('/posts/1/comments', { text: '' });
  comment.set({ text: 'Где старт?' });
  expect(await reloadsNow()).toBe(false);
  comment.set({ text: '' });
  expect(await reloadsNow()).toBe(true);
});

test('updates are looked for after the first minute, and at most every ten', async () => {
  start();
  for (const [afterMs, checks] of [
    [30_000, 0],
    [31_000, 1],
    [300_000, 1],
    [301_000, 2],
  ] as const) {
    await jest.advanceTimersByTimeAsync(afterMs);
    comeBack();
    await jest.advanceTimersByTimeAsync(0);
    expect(mockUpdates.isNewerAvailable).toHaveBeenCalledTimes(checks);
  }
});

test.each([
  ['dark', 0],
  ['system', 1],
])(
  'the phone turns light while the app is away: with the setting "%s" it reloads %i times',
  async (setting, times) => {
    start(setting);
    phoneIs = 'light';
    comeBack();
    await jest.advanceTimersByTimeAsync(0);
    expect(mockUpdates.restart).toHaveBeenCalledTimes(times);
  },
);

require('react-native-gesture-handler/jestSetup');

// jest-expo pretends to be Expo Go, where importing expo-notifications throws on Android.
jest.mock('expo/src/environment/ExpoGo', () => ({
  isRunningInExpoGo: () => false,
  getExpoGoProjectConfig: () => null,
}));

// The app comes and goes also for a test that resets its mocks.
jest.mock('react-native/Libraries/AppState/AppState', () => ({
  __esModule: true,
  default: { isAvailable: true, currentState: 'active', addEventListener: () => ({ remove() {} }) },
}));

// Native modules that jest-expo has no usable mock for.
const stub = (...classes) =>
  Object.fromEntries(
    classes.map((name) => [
      name,
      class {
        addListener() {
          return { remove() {} };
        }
        release() {}
      },
    ]),
  );
Object.assign(globalThis.expo.modules, {
  ExpoTopicSubscriptionModule: {},
  ExpoNotificationChannelManager: {},
  ExpoNotificationChannelGroupManager: {},
  ExpoIntentLauncher: {},
  ExpoAudio: stub('AudioPlayer', 'AudioRecorder', 'AudioPlaylist', 'AudioStream'),
  ExpoVideo: stub('VideoPlayer', 'VideoThumbnail'),
  ExpoContactsNext: stub('Contact', 'Group', 'Container'),
  ExpoMediaLibraryNext: stub('Query', 'Asset', 'Album'),
});
jest.mock('expo-crypto', () => {
  const { createHash, randomUUID } = require('node:crypto');
  return {
    randomUUID,
    CryptoDigestAlgorithm: { SHA256: 'sha256' },
    digestStringAsync: async (algorithm, text) => createHash(algorithm).update(text).digest('hex'),
  };
});
// Importing it leaves an interval running, and the test process with it.
jest.mock('@sentry/react-native', () => ({
  init: jest.fn(),
  setTag: jest.fn(),
  captureMessage: jest.fn(),
  captureException: jest.fn(),
}));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// What must come may take its time: a busy process stands still for up to a second.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 20_000 });
  return library;
});
jest.mock('react-native-webview', () => ({ WebView: 'WebView', default: 'WebView' }));
jest.mock('@maplibre/maplibre-react-native', () => ({
  Map: 'Map',
  Camera: 'Camera',
  GeoJSONSource: 'GeoJSONSource',
  Layer: 'Layer',
}));

// Storage lives in memory: each test file starts with an empty phone.
jest.mock('@/platform/storage/secureStore', () => require('@/platform/storage/secureStore.memory'));

// Requests are real: tests talk to the local server.
for (const [name, value] of Object.entries(globalThis.nodeNetwork)) {
  Object.defineProperty(globalThis, name, { value, configurable: true, writable: true });
}
jest.mock('expo/src/winter/fetch', () => ({ fetch: globalThis.nodeNetwork.fetch }));

// Screens with a map draw it nowhere: tests see what it was given.
jest.mock('@/platform/map/MapSurface', () => require('@/platform/map/MapSurface.memory'));

// Runs after the unit tests' set-up, and puts the stand-ins of phone/native below the packages.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { type ReactNode } from 'react';

import { watchWorklets } from '../faults/worklets';
import { BARS, onAppState, phone, type StandIns } from '../phone';

jest.unmock('@/platform/storage/secureStore');
jest.unmock('@/platform/map/MapSurface');
jest.unmock('@maplibre/maplibre-react-native');
jest.unmock('expo-file-system/legacy');

process.env.RNTL_SKIP_AUTO_CLEANUP = 'true'; // a case ends by `kill`
watchWorklets();

const folder = join(__dirname, '../native');
const files = readdirSync(folder).map((name) => require(join(folder, name)) as StandIns);
const expoModules = Object.assign({}, ...files.map((file) => file.expoModules));
const turboModules = Object.assign({}, ...files.map((file) => file.turboModules));

for (const [name, members] of Object.entries<object>(expoModules)) {
  // Without its name, a module's events are lost.
  phone.modules[name] = Object.assign(new globalThis.expo.NativeModule(), members, {
    __expo_module_name__: name,
  });
}

// An entry in `globalThis.expo.modules` would lose against a package's own mocks/.
const core = jest.requireMock('expo-modules-core');
for (const method of ['requireNativeModule', 'requireOptionalNativeModule']) {
  const find = core[method];
  core[method] = (name: string) => phone.modules[name] ?? find(name);
}

const { AppState, Dimensions, NativeModules, TurboModuleRegistry } = jest.requireActual('react-native');
Object.defineProperties(NativeModules, Object.getOwnPropertyDescriptors(turboModules));
for (const method of ['get', 'getEnforcing']) {
  const find = TurboModuleRegistry[method];
  TurboModuleRegistry[method] = (name: string) => turboModules[name] ?? find(name);
}

// A view's number, by which a package names it to its native side. The tests' renderer gives none.
require('react-native/Libraries/ReactNative/RendererProxy').findNodeHandle = () => 1;

Object.defineProperty(AppState, 'currentState', { get: () => phone.appState });
AppState.addEventListener = onAppState;

const size = { ...phone.size, scale: 3, fontScale: phone.fontScale };
Dimensions.set({ window: size, screen: size });

// The system's bars lie over the app. In a test, the router says that there are none.
const safeArea = require('react-native-safe-area-context');
const Provider = safeArea.SafeAreaProvider;
const initialMetrics = {
  frame: { x: 0, y: 0, ...phone.size },
  insets: { ...BARS, left: 0, right: 0 },
};
safeArea.SafeAreaProvider = ({ children }: { children: ReactNode }) => Provider({ children, initialMetrics });

// The worklets' own frames come every millisecond under jest; a display's come every sixteen, and a check needs fewer.
require('react-native-worklets');
const frame = (draw: (time: number) => void) => setTimeout(() => draw(performance.now()), 50);
Object.defineProperty(globalThis, 'requestAnimationFrame', {
  get: () => frame,
  set() {},
  configurable: true,
});

// How much script the phone evaluates at the start: the Android bundle, run here against native modules that agree to
// everything. The figure is the same at every run.
import { readdirSync, readFileSync } from 'node:fs';
import { setImmediate as turn } from 'node:timers/promises';
import { createContext, runInContext } from 'node:vm';

import { expo } from '../scripts/tool';
import { type Ratio } from './ratio';

const OUT = '.cache/evaluated';

/** Has the given members; any other can be read, called, constructed and extended, and is of the same kind. */
function agreeing(given: object = {}): any {
  return new Proxy(Object.assign(function () {} as any, given), {
    get(target, key) {
      if (Object.hasOwn(target, key)) return target[key];
      if (key === Symbol.toPrimitive) return () => '';
      if (key === Symbol.iterator) return function* () {};
      return key === 'then' || typeof key === 'symbol' ? undefined : (target[key] = agreeing());
    },
    apply: () => agreeing({ catch() {}, finally() {} }),
    construct: (_target, _args, made) => agreeingInstance(made),
  });
}
const agreeingInstance = (made: { prototype: object }) =>
  Object.assign(Object.create(made.prototype), { addListener: () => ({ remove() {} }) });

const constants = (values: object, rest = {}) => agreeing({ getConstants: () => values, ...values, ...rest });

function nativeSide(onTree: (drawn: string[]) => void) {
  const screen = { width: 390, height: 844, scale: 1, fontScale: 1 };
  const insets = { top: 24, bottom: 24, left: 0, right: 0 };
  const frame = { x: 0, y: 0, width: 390, height: 844 };
  const token = `e30.${btoa('{"userId":1}')}.bench`;
  const stored = (key: string) => (key === 'token' ? token : null);
  const answers: Record<string, unknown> = {
    DeviceInfo: constants({ Dimensions: { window: screen, screen } }),
    PlatformConstants: constants({ Version: 34, reactNativeVersion: { major: 0, minor: 86, patch: 3 } }),
    AppState: constants({ initialAppState: 'active' }),
    Appearance: agreeing({ getColorScheme: () => 'dark' }),
    SourceCode: constants({ scriptURL: 'assets://index.android.bundle' }),
    IntentAndroid: agreeing({ getInitialURL: async () => null }),
    RNCSafeAreaContext: constants({ initialWindowMetrics: { insets, frame } }),
    NativeMicrotasksCxx: { queueMicrotask },
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => undefined }), // each flag as it comes
    ExponentConstants: {
      manifest: JSON.stringify(JSON.parse(readFileSync('app.json', 'utf8')).expo),
      executionEnvironment: 'bare',
    },
    ExpoSecureStore: agreeing({
      getValueWithKeySync: stored,
      getValueWithKeyAsync: async (key: string) => stored(key),
    }),
    ExpoUpdates: agreeing({
      initialContext: {},
      manifest: null,
      manifestString: null,
      commitTime: null,
      updateId: null,
      isEnabled: false,
    }),
    ExpoFontLoader: agreeing({ getLoadedFonts: () => [] }),
    ExpoLinking: agreeing({ getLinkingURL: () => null }),
    ExpoSharing: agreeing({ getSharedPayloads: () => [] }),
    ExpoNotificationsEmitter: agreeing({ getLastNotificationResponse: () => null }),
    // The app's own are in no build.
    BackgroundGuard: null,
    LiveUpdatesProbe: null,
    LiveUplink: null,
    ExpoGo: null,
    EXDevLauncher: null,
  };
  const modules = agreeing(answers);

  /** Roles and texts. */
  const drawn: string[] = [];
  const laidOut: (() => void)[] = [];
  const fabric = agreeing({
    unstable_getCurrentEventPriority: () => null,
    createNode(_tag: number, name: string, _root: number, props: any, fiber: any) {
      if (name === 'RNCSafeAreaProvider')
        laidOut.push(() => fiber.pendingProps.onInsetsChange({ nativeEvent: { insets, frame } }));
      drawn.push(props?.role ?? props?.accessibilityRole, props?.text);
      return {};
    },
    completeRoot() {
      for (const tell of laidOut.splice(0)) setImmediate(tell);
      onTree(drawn);
    },
  });
  return {
    nativeModuleProxy: modules,
    __turboModuleProxy: (name: string) => modules[name],
    expo: agreeing({ modules, getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }) }),
    nativeFabricUIManager: fabric,
    RN$Bridgeless: true,
    RN$registerCallableModule() {},
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
    __workletsModuleProxy: agreeing(),
    __reanimatedModuleProxy: agreeing(),
  };
}

/** Kilobytes of the modules that have run: without a screen, and when the first screen stands. */
async function evaluated(bundle: string) {
  let bytes = 0;
  let atFirstScreen: number | undefined;
  let hasCrashed = false;
  const faults: unknown[] = [];
  const quiet = () => {};
  const context = createContext({
    ...nativeSide((drawn) => {
      if (drawn.includes('heading') || drawn.includes('header')) atFirstScreen ??= bytes;
      hasCrashed ||= drawn.includes('Экран не открылся');
    }),
    setTimeout,
    clearTimeout,
    clearInterval,
    queueMicrotask,
    performance: { now: Date.now },
    atob,
    TextEncoder,
    setInterval: quiet,
    requestAnimationFrame: quiet,
    cancelAnimationFrame: quiet,
    nativeLoggingHook: (text: string, level: number) => level > 2 && faults.push(text),
    RN$handleException: (error: Error) => faults.push(error.stack),
    count: (factory: object) => (bytes += Buffer.byteLength(String(factory))),
  });
  const counting =
    '{ const define = __d; __d = (factory, ...rest) => define((...given) => (count(factory), factory(...given)), ...rest); }\n';
  runInContext(bundle.replace(/^__d\(/m, `${counting}__d(`), context, { filename: `${OUT}/bundle.js` });
  await turn();
  const withoutScreen = bytes;
  if (faults.length) throw new Error(`The start has failed.\n${faults.join('\n').slice(0, 3000)}`);

  context.RN$AppRegistry.runApplication('main', { rootTag: 1, fabric: true });
  for (const until = Date.now() + 10_000; atFirstScreen === undefined; await turn()) {
    if (Date.now() > until)
      throw new Error(`The first screen never came.\n${faults.join('\n').slice(0, 3000)}`);
  }
  await turn();
  if (hasCrashed) throw new Error(`The first screen has crashed.\n${faults.join('\n').slice(0, 3000)}`);
  return { withoutScreen: withoutScreen / 1000, firstScreen: atFirstScreen / 1000 };
}

export async function measure(): Promise<Ratio[]> {
  await expo(['export', '--platform', 'android', '--no-bytecode', '--output-dir', OUT]);
  const folder = `${OUT}/_expo/static/js/android`;
  // What the made-up native side answers makes some of the app's background work fail.
  process.on('unhandledRejection', () => {});
  const { withoutScreen, firstScreen } = await evaluated(
    readFileSync(`${folder}/${readdirSync(folder)[0]}`, 'utf8'),
  );
  return [
    {
      name: 'kB of script that the phone evaluates until the first screen',
      ratio: Math.round(firstScreen),
      atMost: 2500,
    },
    {
      name: 'kB of it without a screen, at every wake-up of a killed app',
      ratio: Math.round(withoutScreen),
      atMost: 800,
    },
  ];
}

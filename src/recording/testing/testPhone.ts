import type * as Token from '@/core/api/token';
import { type LocationTaskOptions } from '@/platform/location/backgroundTasks.types';
import { type Fix } from '@/platform/location/location.types';
import { type NativeModules } from '@/platform/native/nativeModules.types';
import { type FileOperation, memoryFiles } from '@/platform/storage/files.memory';
import { type FileStore } from '@/platform/storage/files.types';

import type * as Live from '../live';
import type * as Ping from '../ping';
import type * as Recorder from '../recorder';
import { type ActiveRecordingMeta, type TrackPoint } from '../records';
import type * as Recovery from '../recovery';
import type * as State from '../state';
import type * as Delivery from '../trackDelivery';
import type * as Store from '../trackStore';

type Answer = () => Promise<boolean> | boolean;

/** Noon, so that no ride runs into the night unless its test wants it. */
export const NOON = new Date(2025, 5, 14, 12).getTime();

/** A phone for tests of the recorder: it stands in for everything that src/platform reaches. */
export const newPhone = () => ({
  /** Outlives the app, as does the location task. */
  disk: new Map<string, string>(),
  /** Throw to let a file operation fail, never resolve to kill the app in it. */
  onFile: (_: FileOperation): Promise<void> | void => {},
  /** By ride: whose it is, and the times of all its points that have ever been safe on the disk. */
  kept: new Map<string, { owner: string | null; times: Set<string> }>(),
  task: null as LocationTaskOptions | null,
  taskStarts: [] as LocationTaskOptions[],
  inUse: (() => true) as Answer,
  /** The rider lets the app know only roughly where he is. */
  approximate: false,
  always: (() => true) as Answer,
  /** Throw to let the task fail to start. */
  onTaskStart: () => {},
  switchedOn: true,
  online: true,
  watches: new Set<(fix: Fix) => void>(),
  notices: [] as string[],
  native: {} as Partial<NativeModules>,
  takeLocations: (async () => {}) as (fixes: Fix[], error: string | null) => Promise<unknown> | void,
  push: (async () => {}) as (error: string | null) => Promise<unknown> | void,
  changeAppState: (_state: string) => {},
});
export type Phone = ReturnType<typeof newPhone>;

const REAL_TIMERS = [
  'nextTick',
  'queueMicrotask',
  'setImmediate',
  'clearImmediate',
  'setInterval',
  'clearInterval',
  'setTimeout',
  'clearTimeout',
  'performance',
  'hrtime',
] as const;

/** Sets the phone's clock, in ms since noon. Timers and requests keep their pace. */
export function at(ms: number): void {
  if (!('clock' in Date)) jest.useFakeTimers({ doNotFake: [...REAL_TIMERS] });
  jest.setSystemTime(NOON + ms);
}

export async function until(condition: () => unknown): Promise<void> {
  for (let i = 0; i < 300; i++) {
    if (condition()) return;
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
  throw new Error(`In vain: ${condition}`);
}

const timers: ReturnType<typeof setInterval>[] = [];
const startTimer = setInterval;

/** What is left of an app that the system has killed: nothing that runs. */
export function killApp(): void {
  timers.splice(0).forEach(clearInterval);
  globalThis.setInterval = ((...given: Parameters<typeof startTimer>) => {
    const timer = startTimer(...given);
    timers.push(timer);
    return timer;
  }) as typeof setInterval;
}

/** Notes each point that the running recording brings to the disk: from then on it may not be lost. */
function noting(phone: Phone, files: FileStore): FileStore {
  const { disk, kept: rides } = phone;
  const parsed = <T>(path: string) => JSON.parse(disk.get(path)!) as T;
  return {
    ...files,
    async move(from, to) {
      await files.move(from, to);
      if (disk !== phone.disk || !to.startsWith('tracks/active/seg-')) return;
      const { id, owner } = parsed<ActiveRecordingMeta>('tracks/active/meta.json');
      const ride = rides.get(id) ?? { owner, times: new Set() };
      for (const { t } of parsed<TrackPoint[]>(to)) ride.times.add(t);
      rides.set(id, ride);
    },
  };
}

/** The app starts on this phone: its memory is empty, the phone's disk and tasks are as they were. */
export function startApp(phone: Phone) {
  killApp();
  jest.resetModules();
  phone.watches.clear();
  phone.disk = new Map(phone.disk); // what the killed app still writes is written nowhere
  const { disk } = phone;
  const listeners = new Set<(state: string) => void>();
  phone.changeAppState = (state) => [...listeners].forEach((tell) => tell(state));
  jest.doMock('react-native', () => ({
    AppState: {
      currentState: 'active',
      addEventListener: (_: string, listener: (state: string) => void) => {
        listeners.add(listener);
        return { remove: () => listeners.delete(listener) };
      },
    },
  }));
  jest.doMock('expo-router', () => ({ router: {} }));
  jest.doMock('expo-crypto', () => jest.requireActual('node:crypto'));
  jest.doMock('@/core/api/mediaHosts', () => ({ rewriteMedia: (text: string) => text, onCdnOff() {} }));
  jest.doMock('@/platform/device/crashReports', () => ({ crashReports: null }));
  jest.doMock('@/platform/device/appInfo', () => ({ appVersion: '2.7.0', runtimeVersion: '2.7.0' }));
  jest.doMock('@/platform/device/updates', () => ({ updates: { embedded: true } }));
  jest.doMock('@/platform/sound/speech', () => ({ speech: { available: false } }));
  const files = memoryFiles({ disk, before: (operation) => phone.onFile(operation) });
  jest.doMock('@/platform/storage/files', () => ({ documents: noting(phone, files) }));
  jest.doMock('@/platform/network/network', () => ({
    isOnline: async () => phone.online,
    onNetworkChange() {},
  }));
  jest.doMock('@/platform/native/nativeModules', () => ({
    nativeModules: { BackgroundGuard: null, LiveUpdatesProbe: null, LiveUplink: null, ...phone.native },
  }));
  jest.doMock('@/platform/device/device', () => ({
    device: {
      osName: 'android',
      os: 'android 34',
      batteryLevel: async () => 80,
      lowPowerMode: async () => false,
    },
  }));
  jest.doMock('@/platform/notices/notices', () => ({
    notices: { show: ({ title }: { title: string }) => phone.notices.push(title) },
  }));
  jest.doMock('@/platform/location/location', () => ({
    locationService: {
      inUse: { ask: async () => phone.inUse(), granted: async () => phone.inUse() },
      exact: { ask: async () => (await phone.inUse()) && !phone.approximate },
      always: { ask: async () => phone.always(), granted: async () => phone.always() },
      switchedOn: async () => phone.switchedOn,
      lastKnown: async () => null,
      current: async () => fixAt(0),
      async watch(_: number, onFix: (fix: Fix) => void) {
        phone.watches.add(onFix);
        return () => phone.watches.delete(onFix);
      },
    },
  }));
  jest.doMock('@/platform/location/backgroundTasks', () => ({
    backgroundTasks: {
      defineLocation: (_: string, run: Phone['takeLocations']) => (phone.takeLocations = run),
      async startLocation(_: string, options: LocationTaskOptions) {
        phone.onTaskStart();
        phone.task = options;
        phone.taskStarts.push(options);
      },
      stopLocation: async () => void (phone.task = null),
      locationRuns: async () => phone.task !== null,
      definePush: (_: string, run: Phone['push']) => (phone.push = run),
      onPushType() {},
    },
  }));
  jest.requireActual<typeof import('../start')>('../start').startRideEngine();
  return {
    ...jest.requireActual<typeof Recorder>('../recorder'),
    ...jest.requireActual<typeof Recovery>('../recovery'),
    ...jest.requireActual<typeof Delivery>('../trackDelivery'),
    ...jest.requireActual<typeof Token>('@/core/api/token'),
    ...jest.requireActual<typeof Live>('../live'),
    ...jest.requireActual<typeof Ping>('../ping'),
    ...jest.requireActual<typeof State>('../state'),
    ...jest.requireActual<typeof Store>('../trackStore'),
  };
}
export type App = ReturnType<typeof startApp>;

/** Northwards at 36 km/h, a fix a second. */
export const fixAt = (second: number, change: Partial<Fix['coords']> = {}): Fix => ({
  coords: {
    latitude: 55 + second / 11_132,
    longitude: 60.1,
    accuracy: 5,
    altitude: 320,
    speed: 10,
    heading: 0,
    ...change,
  },
  timestamp: NOON + second * 1000,
});

/** Rides from one second to the next, by whatever source the phone has running. */
export function ride(phone: Phone, from: number, to: number): void {
  for (let second = from; second < to; second++) {
    at(second * 1000);
    const fix = fixAt(second);
    if (phone.task) void phone.takeLocations([fix], null);
    for (const watch of phone.watches) watch(fix);
  }
}

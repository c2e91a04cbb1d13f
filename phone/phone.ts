import { type NativeModule } from 'expo-modules-core/types';

/** What a file of phone/native exports: the Kotlin side of packages, under the names that their JavaScript asks for. */
export type StandIns = {
  /** `requireNativeModule(name)`. Each becomes an emitter: `phone.modules.Name.emit(event, data)`. */
  expoModules?: Record<string, object>;
  /** `TurboModuleRegistry.get(name)` and `NativeModules[name]`. */
  turboModules?: Record<string, object>;
};

/** All of it outlives the app. */
const unpacked = () => ({
  appState: 'active',
  online: true,
  secrets: new Map<string, string>(),
  /** By address: "file:///data/files/tracks/…", or another app's "content://…". */
  files: new Map<string, Buffer>(),
  /** When a file was written, in ms since the epoch: just now unless told. */
  writtenAt: new Map<string, number>(),
  /** No room is left: it takes no text, but lets files be moved. */
  full: false,
  /** What the rider refuses: "camera", "microphone", "location", "backgroundLocation", "notifications", "contacts", "media". */
  refused: new Set<string>(),
  locationOn: true,
  /** The location task's name while it is registered. A kill leaves it so. */
  task: null as string | null,
  /** The foreground service, without which a pocketed phone gets a few fixes an hour. A kill ends it. */
  service: false,
  /** Whether the task has asked for fixes. Started with location off, it has not, and never does by itself. */
  taskListens: false,
  watches: new Set<number>(),
  clipboard: '',
  /** The messages in its shade and on its lock screen. */
  shade: [] as string[],
  /** What another app has shared into this one. */
  shared: [] as { value: string; shareType: string; mimeType: string }[],
});

/** How much of the window lies under the system's own. */
export const BARS = { top: 24, bottom: 48 };

export const phone = {
  ...unpacked(),
  size: { width: 390, height: 844 },
  /** How much larger than usual the rider has set the letters. */
  fontScale: 1,
  ...(globalThis as { phoneSettings?: { size: { width: number; height: number }; fontScale: number } })
    .phoneSettings,
  modules: {} as Record<string, InstanceType<typeof NativeModule<any>>>,
};
export type Phone = typeof phone;

export const resetPhone = (): void => void Object.assign(phone, unpacked());

export const DOCUMENTS = 'file:///data/files/';
export const CACHE = 'file:///data/cache/';

/** A file that a picker, the camera or the microphone has just made. */
export function cached(name: string, content = name): string {
  phone.files.set(CACHE + name, Buffer.from(content));
  return CACHE + name;
}

/** Answers both "may I?" and "please". */
export const permission = (what: string) => async () => {
  const granted = !phone.refused.has(what);
  return { granted, status: granted ? 'granted' : 'denied', canAskAgain: granted, expires: 'never' };
};

/** Members that do nothing. Each returns a promise, which suits a synchronous one too. */
export const idle = (...names: string[]) => Object.fromEntries(names.map((name) => [name, async () => {}]));

/** A module of which every member does nothing; an `on…` member gives a subscription. */
export const agreeable = (members: Record<string | symbol, unknown> = {}): object =>
  new Proxy(members, {
    get: (_, name) =>
      members[name] ?? (/^on[A-Z]/.test(String(name)) ? () => ({ remove() {} }) : async () => {}),
  });

export const appListeners = new Set<{ event: string; listener: (state: string) => void }>();

export function onAppState(event: string, listener: (state: string) => void) {
  const entry = { event, listener };
  appListeners.add(entry);
  return { remove: () => void appListeners.delete(entry) };
}

/** An event of `AppState`. */
export function tellApp(what: 'change' | 'blur' | 'focus'): void {
  for (const { event, listener } of [...appListeners]) if (event === what) listener(phone.appState);
}

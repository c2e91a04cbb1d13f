import { act, render, screen } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { readdirSync } from 'node:fs';
import { setImmediate as turn } from 'node:timers/promises';
import { format } from 'node:util';
import { type ComponentType, Profiler } from 'react';

import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import { keyboardFaults } from './faults/keyboard';
import { layoutFaults } from './faults/layout';
import { viewFaults } from './faults/views';
import { workletFaults } from './faults/worklets';
import { layOut, tellSizes } from './layout/boxes';
import { appListeners, phone, resetPhone, tellApp } from './phone';

// The life of the app on the stand-in phone: its start, the time that passes, its end.

const STEP_MS = 250;
/** A failure that the app keeps to itself, though it is the code's and not the network's. */
const SLIP = /is not a function|is not defined|is not iterable|Cannot read propert|Cannot find native/;
/** A list that opens at its end waits eight frames for the sizes of its rows; here they come a whole step later. */
const LATE_LAYOUT = /bootstrap initial scroll aborted/;
/** Where the app listens for as long as it lives. */
const LISTENED_TO = {
  ExpoNetwork: ['onNetworkStateChanged'],
  ExpoNotificationsEmitter: ['onDidReceiveNotification', 'onDidReceiveNotificationResponse'],
};

/** "./(tabs)/garage.tsx" */
export const ROUTE_FILES = readdirSync('src/routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file))
  .map((file) => `./${file.replaceAll('\\', '/')}`);

const faults = new Set<string>();
let isShown = false;
/** Since the views were last told their sizes. */
let isDrawnAnew = false;
/** How often anything has been drawn. */
export let drawings = 0;
/** The running app's requests. A killed app's are never answered. */
let requests = new Set<Promise<unknown>>();

const send = globalThis.fetch;
globalThis.fetch = (...asked) => {
  const mine = requests;
  const request = send(...asked).then(async (response) => {
    await response.clone().arrayBuffer(); // an answer has come when its body has
    return response;
  });
  mine.add(request);
  return request.finally(() => {
    mine.delete(request);
    return mine === requests ? undefined : new Promise(() => {});
  });
};

/** Gives each test of the file a new phone and a newly seeded server, and fails it for the faults that were seen. */
export function onThePhone(): () => LocalServer {
  let server: LocalServer;
  beforeAll(async () => void (server = await serveApp()));
  afterAll(() => server.close());
  beforeEach(() => {
    jest.useFakeTimers({ now: jest.getRealSystemTime() });
    resetPhone();
    reseed(server);
    server.seen.length = 0;
    for (const level of ['error', 'warn'] as const) {
      console[level] = (...said) => void faults.add(`console.${level}: ${format(...said).slice(0, 1500)}`);
    }
    const crashReports = require('@sentry/react-native');
    crashReports.captureMessage = (text: string) => SLIP.test(text) && faults.add(text);
    crashReports.captureException = (error: unknown) => faults.add(`reported: ${error}`);
  });
  afterEach(async () => {
    await kill();
    const seen = takeFaults();
    if (seen.length) throw new Error(`On a phone:\n- ${seen.join('\n- ')}`);
  });
  return () => server;
}

/** What a state is like once all has come to rest, and when its fields are typed into. */
export async function lookAtRest(): Promise<void> {
  for (const fault of [...layoutFaults(layOut()), ...(await keyboardFaults())]) faults.add(fault);
}

export function takeFaults(): string[] {
  const seen = [...faults].filter((fault) => !LATE_LAYOUT.test(fault));
  faults.clear();
  return seen;
}

export function signInAs({ world }: LocalServer, id: number): void {
  phone.secrets.set(
    'token',
    signIn(
      world,
      world.accounts.find((account) => account.id === id)!,
    ),
  );
}

/** Loads the app's code without a screen, as the system does to hand it a fix. */
export function startCode(): void {
  (require('@/shell/startUp') as typeof import('@/shell/startUp')).startUp();
}

/** Draws the app at an address, once its code has started. `more` are route files beside its own. */
export async function show(url: string, more: Record<string, ComponentType> = {}): Promise<void> {
  phone.appState = 'active';
  const load = (file: string) => (more[file] ? { default: more[file] } : require(`../src/routes/${file}`));
  const keys = () => [...ROUTE_FILES, ...Object.keys(more)];
  const context = Object.assign(load, { keys, resolve: String, id: '' });
  const noteDrawing = () => {
    isDrawnAnew = true;
    drawings++;
  };
  render(
    <Profiler id="app" onRender={noteDrawing}>
      <ExpoRoot context={context} location={url} />
    </Profiler>,
  );
  isShown = true;
  await pass(1000);
}

export async function launch(...where: Parameters<typeof show>): Promise<void> {
  phone.appState = 'active';
  startCode();
  await show(...where);
}

/** Into the pocket, and out of it. */
export async function moveTo(state: 'active' | 'background'): Promise<void> {
  phone.appState = state;
  await act(async () => tellApp('change'));
  await pass(STEP_MS);
}

/** The app's memory, timers and service are gone; the phone's files and its registered task stay. */
export async function kill(): Promise<void> {
  const { files, secrets, task } = phone;
  const left = { files: new Map(files), secrets: new Map(secrets), task, service: false, watches: new Set() };
  const underWay = [...requests];
  requests = new Set();
  // React has to be told. What the screens do on leaving, a killed app would not have done: it is taken back below.
  if (isShown) await act(async () => screen.unmount());
  isShown = false;
  isDrawnAnew = false;
  await Promise.allSettled(underWay);
  await turn();
  requests = new Set();
  jest.clearAllTimers();
  jest.resetModules();
  appListeners.clear();
  for (const [name, events] of Object.entries(LISTENED_TO)) {
    for (const event of events) phone.modules[name]!.removeAllListeners(event);
  }
  Object.assign(phone, left, { appState: 'background' });
}

async function answers(): Promise<void> {
  do {
    await Promise.allSettled(requests);
    await turn();
  } while (requests.size);
}

/** Lets the app's time pass, with every request answered at once, and looks for faults in what is drawn meanwhile. */
export async function pass(ms: number, stepMs = STEP_MS): Promise<void> {
  let isChanged = false;
  for (let passed = 0; passed < ms; passed += stepMs) {
    let isNew = isDrawnAnew; // by a finger, before this step
    await act(async () => {
      if (isDrawnAnew) tellSizes(layOut());
      isDrawnAnew = false;
      await answers();
      jest.advanceTimersByTime(stepMs);
    });
    isNew ||= isDrawnAnew;
    for (const fault of [...workletFaults(), ...(isNew ? viewFaults(screen.UNSAFE_root) : [])])
      faults.add(fault);
    isChanged ||= isNew;
  }
  if (isChanged) for (const fault of layoutFaults(layOut())) faults.add(fault);
}

/** "(tabs)/garage" and "garage/index" are both "/garage". */
export const routeName = (segments: string[]): string =>
  `/${segments.filter((name) => name !== 'index' && !name.startsWith('(')).join('/')}`;

export function whereNow() {
  const { segments, pathname, pathnameWithParams } = store.getRouteInfo();
  return { route: routeName(segments), path: pathname, url: pathnameWithParams };
}

import { reseed, serveApp } from '@server/forTests';
import { type LocalServer, type Trouble } from '@server/index';

import { type App, at, fixAt, killApp, newPhone, type Phone, until } from './testPhone';
import { openApp, reckon, settle } from './testReckoning';

// The same ride, again and again. Each time one thing goes wrong, each time a moment later, until a run has no such
// moment left. Whatever it is, in the end the server holds the ride once, whole and in order.

let server: LocalServer;
let phone: Phone;

const realFetch = fetch;
const realTimeout = setTimeout;
/** A request that stalls is given up after many seconds: they pass fifty times as fast. */
const impatient = ((work: () => void, ms = 0, ...given: []) =>
  realTimeout(work, ms >= 5000 ? ms / 50 : ms, ...given)) as typeof setTimeout;

type Target = Parameters<App['startTrackRecording']>[0];
const TRACK_POST = /^POST \/(rides|events\/7\/(participant-track|routes))$/;

/** One run of a ride. */
type Run = {
  target: Target;
  /** Its moments are left out: they are like others that are tried. */
  calm: boolean;
  /** The run's fault has come. */
  struck: boolean;
  dead: boolean;
  /** The server refuses the track. */
  refusing: boolean;
  /** Times of the points that the running recording has taken, and of those that must arrive by now. */
  ridden: string[];
  due: string[];
};

const NEVER = new Promise<never>(() => {});
/** The disk keeps up with the rider. For an app that has died, the story ends here. */
async function breathe(run: Run): Promise<void> {
  await new Promise((resolve) => setImmediate(resolve));
  if (run.dead) await NEVER;
}

/** At 72 km/h: also two fixes a second are far enough apart to be kept. */
const fastFix = (second: number) => fixAt(second, { latitude: 55 + second / 5566, speed: 20 });

async function rideOn(run: Run, app: App, from: number, to: number, everyS: number): Promise<void> {
  for (let second = from; second < to; second += everyS) {
    at(second * 1000);
    if (phone.task) void phone.takeLocations([fastFix(second)], null);
    run.ridden = app.getLiveTrack().map(({ t }) => t);
    await breathe(run);
  }
}

/** A kill may cost the last 20 points or the last 15 seconds, whichever is less. */
function oweAllButTheLast(run: Run): void {
  const since = Date.parse(run.ridden.at(-1) ?? '') - 15_000;
  run.due.push(...run.ridden.filter((t, i) => i < run.ridden.length - 20 || Date.parse(t) < since));
}

async function finish(run: Run, app: App): Promise<void> {
  // Neither queued nor sent, it waits in memory: the next pass must take it along.
  await app.finishActiveRecording().catch(() => {});
  await breathe(run);
  run.due.push(...run.ridden);
}

/** Over the end of its first file of points, through a pause and a restart of the app, and straight to the server. */
async function longRide(run: Run): Promise<void> {
  let app = await openApp(phone, server);
  await app.startTrackRecording(run.target);
  await rideOn(run, app, 0, 21, 0.5);
  run.calm = true;
  await rideOn(run, app, 21, 92, 0.5);
  app.pauseLiveTransmission();
  await breathe(run);
  run.calm = false;
  at(120_000);
  app.resumeLiveTransmission();
  await rideOn(run, app, 120, 131, 0.5);

  if (!run.struck) oweAllButTheLast(run); // or the last write may be the one that failed
  app = await openApp(phone, server);
  await app.rehydrateActiveRecording().catch(() => app.rehydrateActiveRecording());
  await breathe(run);
  if (!app.isLiveActive()) await app.startTrackRecording(run.target); // the disk was full from the start
  await rideOn(run, app, 140, 170, 3);
  await finish(run, app);
}

/** Taken up by the system after hours of rest: nobody knows whether the rider still rides. */
async function restedRide(run: Run, answer: (app: App) => Promise<unknown>): Promise<void> {
  run.calm = true;
  for (const from of [-7200, 0]) {
    const app = await openApp(phone, server);
    if (from < 0) await app.startTrackRecording(run.target);
    else {
      at(0);
      void phone.takeLocations([fastFix(-1)], null);
      await until(() => app.slot.live);
    }
    await rideOn(run, app, from, from + 60, 1);
    phone.changeAppState('background');
    await app.readActive();
    run.calm = from < 0;
    if (from === 0) await answer(app);
  }
}

async function shortRide(run: Run): Promise<App> {
  const app = await openApp(phone, server);
  await app.startTrackRecording(run.target);
  await rideOn(run, app, 0, 30, 1);
  run.calm = false;
  await finish(run, app);
  return app;
}

async function retryFailed(app: App): Promise<number> {
  const { failed } = await app.pendingOverview();
  for (const { id } of failed) await app.retryFailedTrack(id);
  return failed.length;
}

/** Refused at its finish and by three passes over the queue, given up on, and sent again by its rider. */
async function refusedRide(run: Run): Promise<void> {
  run.calm = run.refusing = true;
  const app = await shortRide(run);
  for (let pass = 0; pass < 3; pass++) await app.trySyncPending();
  run.refusing = false;
  const retried = await retryFailed(app);
  if (!run.struck) expect(retried).toBe(1);
  await app.trySyncPending();
}

/** `play` tells the story with its fault at the nth moment. */
async function atEveryMoment(target: Target, play: (run: Run, nth: number) => Promise<unknown>) {
  for (let nth = 1; ; nth++) {
    reseed(server);
    phone = newPhone();
    at(0);
    const run: Run = {
      target,
      calm: false,
      struck: false,
      dead: false,
      refusing: false,
      ridden: [],
      due: [],
    };
    troubleRequests(run, () => null);
    try {
      await play(run, nth);
    } finally {
      calmDown();
    }
    await settle(phone, server);
    if (phone.disk.size) await retryFailed(await openApp(phone, server));
    expect({ nth, ...reckon(phone, server, run.due), left: [...phone.disk.keys()] }).toEqual({
      nth,
      missing: [],
      disordered: 0,
      twice: 0,
      misplaced: 0,
      left: [],
    });
    if (!run.struck) return expect(nth).toBeGreaterThan(1);
  }
}

const troubleEnds: (() => void)[] = [];

/** Each trouble is bound to the request that it was chosen for: no other one on its way can take it. */
function troubleRequests(run: Run, choose: (isTrack: boolean) => Trouble | null): void {
  globalThis.fetch = (url, init) => {
    const method = init?.method ?? 'GET';
    const path = new URL(String(url)).pathname.replace(/^\/\w+/, '');
    const isTrack = TRACK_POST.test(`${method} ${path}`);
    const trouble = choose(isTrack) ?? (isTrack && run.refusing ? { status: 403 } : null);
    if (trouble) troubleEnds.push(server.trouble({ ...trouble, method, path, times: 1 }));
    return realFetch(url, init);
  };
}

function calmDown(): void {
  phone.onFile = () => {};
  globalThis.fetch = realFetch;
  globalThis.setTimeout = realTimeout;
  for (const end of troubleEnds.splice(0)) end();
}

/** Tells a story until the app is killed in its nth file operation. */
async function untilKilled(run: Run, nth: number, story: (run: Run) => Promise<unknown>): Promise<void> {
  let count = 0;
  const death = new Promise<void>((die) => {
    phone.onFile = () => {
      if (run.calm || ++count < nth) return undefined;
      run.struck = run.dead = true;
      die();
      return NEVER;
    };
  });
  await Promise.race([story(run), death]);
  oweAllButTheLast(run);
  calmDown();
}

async function goOn(run: Run, app: App): Promise<void> {
  const next = { ...run, dead: false };
  await rideOn(next, app, 301, 321, 1);
  await finish(next, app);
}

/** What may follow when the system has killed the app. */
const RETURNS: Record<string, (run: Run) => Promise<void>> = {
  async 'and the rider saves the ride'() {
    phone.task = null;
  },
  async 'and the rider goes on'(run) {
    phone.task = null;
    const app = await openApp(phone, server);
    if (!(await app.rehydrateActiveRecording())) return;
    await app.resumeOrphanRecording();
    await goOn(run, app);
  },
  async 'and the system brings it back'(run) {
    const app = await openApp(phone, server);
    if (!phone.task) return;
    at(300_000);
    void phone.takeLocations([fastFix(300)], null);
    await until(() => app.slot.settled);
    await app.rehydrateActiveRecording();
    await goOn(run, app);
  },
};

const DISK_FAULTS: [string, (kind: string) => boolean][] = [
  ['any one file operation fails', () => false],
  ['the disk is full from any moment on', (kind) => kind === 'write'],
];

const TROUBLES: [string, Trouble][] = [
  ['is refused', { status: 503 }],
  ['finds no network', { cut: 'before' }],
  ['stalls', { delayMs: 1e8 }],
  ['is answered, but the answer stalls', { bodyDelayMs: 1e8 }],
  ['is cut before its answer', { cut: 'after' }],
  ['is cut in mid-reply', { cut: 'body' }],
  ['gets a public Wi-Fi’s page', { status: 200, body: '<html>Войдите в сеть</html>' }],
  ['finds that the token has run out', { status: 401 }],
];

/** All that can go wrong with a recording for `target`. Each has a test file of its own, so that they run side by side. */
export function arrivesFromAnyMoment(target: Target): void {
  jest.setTimeout(240_000);
  beforeAll(async () => {
    jest.spyOn(console, 'warn').mockImplementation(() => {});
    server = await serveApp();
  });
  afterAll(async () => {
    killApp();
    await server.close();
  });

  test.each(Object.entries(RETURNS))('when the app is killed in any file operation %s', (_how, comeBack) =>
    atEveryMoment(target, async (run, nth) => {
      await untilKilled(run, nth, longRide);
      await comeBack(run);
    }),
  );

  // An organiser's track ends at its rest.
  if (!target?.target) {
    test.each<[string, (app: App) => Promise<unknown>]>([
      ['saves the half before his rest', (app) => app.saveOrphanRecording()],
      ['begins another ride after his rest', (app) => app.startTrackRecording().then(app.readActive)],
    ])('when the app is killed anywhere while its rider %s', (_what, answer) =>
      atEveryMoment(target, async (run, nth) => {
        await untilKilled(run, nth, () => restedRide(run, answer));
        await RETURNS['and the rider goes on']!(run);
      }),
    );
  }

  test('when the app is killed anywhere on the way to the failed queue and back', () =>
    atEveryMoment(target, (run, nth) => untilKilled(run, nth, refusedRide)));

  describe.each([
    ['while it is ridden', longRide],
    ['on the way to the failed queue and back', refusedRide],
  ])('%s', (_where, story) => {
    test.each(DISK_FAULTS)('when %s', (_when, failsLater) =>
      atEveryMoment(target, (run, nth) => {
        let count = 0;
        phone.onFile = ({ kind }) => {
          if (run.struck ? !failsLater(kind) : run.calm || ++count < nth) return;
          run.struck = true;
          throw new Error(`EIO ${kind}`);
        };
        return story(run);
      }),
    );
  });

  describe.each([
    ['the track’s own request, each time that it is sent,', true, refusedRide],
    ['any one request beside it', false, shortRide],
  ])('when %s', (_which, ofTrack, story) => {
    test.each(TROUBLES)('%s', (_what, trouble) =>
      atEveryMoment(target, (run, nth) => {
        let count = 0;
        troubleRequests(run, (isTrack) => {
          if (isTrack !== ofTrack || ++count !== nth) return null;
          run.struck = true;
          return trouble;
        });
        globalThis.setTimeout = impatient;
        return story(run);
      }),
    );
  });
}

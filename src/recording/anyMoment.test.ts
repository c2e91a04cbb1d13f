/*
 * Replays one recorded ride against a local server, and in each run spoils a different file
 * operation or request. `atEveryMoment` raises the number of the spoilt moment until a run ends
 * before reaching it, and after each run compares the points due with what arrived. The tests
 * supply the trouble: a killed app, a failing or full disk, or a bad request. The server is shared
 * and reseeded, while every run gets a new phone with its clock at 0.
 */
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer, type Trouble } from '@server/index';

import { type App, at, fixAt, killApp, newPhone, type Phone, ride, until } from './testing/testPhone';
import { openApp, reckon, settle } from './testing/testReckoning';

// One ride with a pause, a stop and its delivery, again and again. Each time one thing goes wrong, each time a moment
// later, until a run has no such moment left.

jest.setTimeout(60_000);

let server: LocalServer;
let phone: Phone;

/**
 * Kept before any test swaps the global timer, so `impatient` calls the real one and not itself. A
 * wait of 10 000 ms becomes 50 ms, while those under 5000 keep their length.
 */
const realTimeout = setTimeout;
/** A request that stalls is given up after many seconds: they pass two hundred times as fast. */
const impatient = ((work: () => void, ms = 0, ...given: []) =>
  realTimeout(work, ms >= 5000 ? ms / 200 : ms, ...given)) as typeof setTimeout;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  server = await serveApp();
});
afterAll(async () => {
  killApp();
  await server.close();
});

/**
 * Lets the callbacks and promises that are already due run before the ride goes on.
 */
const breathe = () => new Promise((resolve) => setImmediate(resolve));

type Target = Parameters<App['startTrackRecording']>[0];
const ROUTE = { kind: 'route', eventId: '7', classId: '2', day: 1 } as const;
const TARGETS: [string, Target][] = [
  ['a ride of one’s own', {}],
  ['a ride that an event sees', { eventId: '7' }],
  ['a route, which has no id of its own', { transmit: false, target: ROUTE }],
];

/** Resolves with the times of all its points when the ride has been handed over. */
async function rideAndFinish(app: App, target: Target, isDead: () => boolean): Promise<string[]> {
  // Stops between two steps once the app is dead, so a killed app gets no further fixes from this
  // loop.
  const stretch = async (from: number, to: number) => {
    for (let second = from; second < to && !isDead(); second += 5) {
      ride(phone, second, second + 5);
      await breathe(); // the disk keeps up with the rider
    }
  };
  await app.startTrackRecording(target);
  await stretch(0, 45);
  app.pauseLiveTransmission();
  await breathe();
  // The clock jumps from 45 s to 90 s while the ride is paused, which leaves a gap without fixes.
  at(90_000);
  app.resumeLiveTransmission();
  await stretch(90, 120);
  if (isDead()) return [];
  const track = app.getLiveTrack().map(({ t }) => t);
  await app.finishActiveRecording();
  return track;
}

/** Runs the ride until `spoil` finds no nth moment any more. Whatever it spoils, in the end nothing may be lost. */
async function atEveryMoment(run: (nth: number) => Promise<{ reached: boolean; due: string[] }>) {
  // The last run, in which the moment is not reached, is an undisturbed ride and is checked like
  // the others.
  for (let nth = 1, reached = true; reached; nth++) {
    reseed(server);
    phone = newPhone();
    at(0);
    const spoilt = await run(nth);
    reached = spoilt.reached;
    // The trouble ends here, so that whatever is left can be delivered before the reckoning.
    phone.onFile = () => {};
    await settle(phone, server);
    expect({ nth, ...reckon(phone, server, spoilt.due) }).toEqual({
      nth,
      missing: [],
      twice: 0,
      misplaced: 0,
    });
    // Delivery alone is not enough: no file may stay behind on the phone.
    expect(phone.disk.size).toBe(0);
  }
}

/** What may follow when the system has killed the app. */
const RETURNS: Record<string, () => Promise<string[]>> = {
  async 'and the rider saves the ride'() {
    phone.task = null;
    return [];
  },
  async 'and the rider goes on'() {
    phone.task = null;
    const app = await openApp(phone, server);
    // If the kill came before there was anything to restore, nothing is found and no points are
    // due from this return.
    const found = await app.rehydrateActiveRecording();
    return found ? goOn(app, () => app.resumeOrphanRecording()) : [];
  },
  async 'and the system brings it back'() {
    const app = await openApp(phone, server);
    if (!phone.task) return [];
    return goOn(app, async () => {
      // Here a fix arrives before the recording is restored, and the slot must settle before
      // `rehydrateActiveRecording` is called.
      void phone.takeLocations([fixAt(200)], null);
      await until(() => app.slot.settled);
      await app.rehydrateActiveRecording();
    });
  },
};

async function goOn(app: App, resume: () => Promise<unknown>): Promise<string[]> {
  await resume();
  // The first ride ends at 120 s at the latest, so these fixes are later than all of its own.
  ride(phone, 201, 221);
  const track = app.getLiveTrack().map(({ t }) => t);
  await app.finishActiveRecording();
  return track;
}

describe.each(TARGETS)('%s arrives once and whole', (_, target) => {
  test.each(Object.entries(RETURNS))('when the app is killed in any file operation %s', (_how, comeBack) =>
    atEveryMoment(async (nth) => {
      let [count, dead] = [0, false];
      // Ends at the kill or at the end of the ride, whichever comes first. It cannot wait for the
      // ride alone, because a killed one may hang for good.
      await new Promise<void>(async (over) => {
        phone.onFile = () => {
          if (++count < nth) return undefined;
          dead = true;
          over();
          // From the nth operation on, each gets a promise that never settles, so the old app
          // hears no more from its disk.
          return new Promise(() => {});
        };
        // The hook is set before the app opens, so file operations during opening are counted as
        // moments too.
        const app = await openApp(phone, server);
        void rideAndFinish(app, target, () => dead).then(() => over());
      });
      // The disk must answer again before `comeBack` opens the app anew.
      phone.onFile = () => {};
      return { reached: dead, due: await comeBack() };
    }),
  );

  test.each([
    ['any one file operation fails', () => false],
    ['the disk is full from any moment on', (kind: string) => kind === 'write'],
  ])('when %s', (_when, failsLater) =>
    atEveryMoment(async (nth) => {
      let count = 0;
      phone.onFile = ({ kind }) => {
        // The nth operation fails whatever its kind. After it, a full disk refuses only writes,
        // while the single fault lets everything through.
        if (++count === nth || (count > nth && failsLater(kind))) throw new Error(`EIO ${kind}`);
      };
      const due = await rideAndFinish(await openApp(phone, server), target, () => false);
      return { reached: count >= nth, due };
    }),
  );

  test.each<[string, Trouble]>([
    ['is refused', { status: 503 }],
    ['finds no network', { cut: 'before' }],
    ['stalls', { delayMs: 1e8 }],
    ['is answered, but the answer stalls', { bodyDelayMs: 1e8 }],
    ['is cut before its answer', { cut: 'after' }],
    ['is cut in mid-reply', { cut: 'body' }],
    ['finds that the token has run out', { status: 401 }],
  ])('when any one request %s', (_when, trouble) =>
    atEveryMoment(async (nth) => {
      // The app is opened before `fetch` is wrapped, so requests made while opening are not
      // counted.
      const app = await openApp(phone, server);
      let count = 0;
      const send = globalThis.fetch;
      globalThis.fetch = (...request) => {
        // The trouble is set for one request only, so a repeated attempt can get through.
        if (++count === nth) server.trouble({ ...trouble, times: 1 });
        return send(...request);
      };
      globalThis.setTimeout = impatient;
      try {
        const due = await rideAndFinish(app, target, () => false);
        return { reached: count >= nth, due };
      } finally {
        // Both globals are put back even when the ride throws, or the next run would wrap the
        // wrapper.
        globalThis.setTimeout = realTimeout;
        globalThis.fetch = send;
      }
    }),
  );
});

import { reseed, serveApp } from '@server/forTests';
import { type LocalServer, type Trouble } from '@server/index';

import { type App, at, fixAt, killApp, newPhone } from './testing/testPhone';
import { openApp, reckon, settle, signInAs } from './testing/testReckoning';

// Days on which everything goes wrong at once, made from a seed. Whatever happens on the way, in the end the server
// holds every ride once, with every point that had reached the disk. A failure names its seed: `STORMS=17-17` runs it
// again, `STORMS=1-5000` hunts for new ones.
const [FIRST, LAST] = (process.env.STORMS ?? '1-100').split('-').map(Number) as [number, number];
/** Days that once went wrong. */
const REMEMBERED = process.env.STORMS ? [] : [21310, 21872, 31143];
const SEEDS = [...Array.from({ length: LAST - FIRST + 1 }, (_, i) => FIRST + i), ...REMEMBERED];

const TROUBLES: Trouble[] = [
  { cut: 'before' },
  { cut: 'after' },
  { cut: 'body' },
  { status: 503 },
  { status: 401 },
  { delayMs: 30 },
];

function randomFrom(seed: number) {
  let state = seed * 2654435761;
  const random = () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x6d2b79f5) | 0;
    return ((state ^ (state >>> 13)) >>> 0) / 4294967296;
  };
  return {
    chance: (share: number) => random() < share,
    upTo: (most: number) => 1 + Math.floor(random() * most),
    oneOf: <T>(all: T[]) => all[Math.floor(random() * all.length)]!,
  };
}

jest.setTimeout(60_000);

let server: LocalServer;
beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  server = await serveApp();
});
afterAll(async () => {
  killApp();
  await server.close();
});

const breathe = () => new Promise((resolve) => setTimeout(resolve, 2));

test.each(SEEDS)('storm %i', async (seed) => {
  const { chance, upTo, oneOf } = randomFrom(seed);
  reseed(server);
  const phone = newPhone();
  const ends: (() => void)[] = [];
  /** The times of the points that must arrive. Each second is ridden once: they name the points. */
  const due = new Set<string>();
  const log: string[] = [];
  let app!: App;
  let second = 0;
  let skewMs = 0;
  let account = 1;

  // The disk: so many operations will fail, there is no room for a text, the app dies in the nth operation from now.
  let failures = 0;
  let isFull = false;
  let deathIn = Infinity;
  let die = () => {};
  let death = Promise.resolve();
  const isSound = () => failures <= 0 && !isFull;
  phone.onFile = ({ kind }) => {
    if (--deathIn <= 0) {
      die();
      return new Promise(() => {});
    }
    if (failures-- > 0 || (isFull && kind === 'write')) throw new Error('ENOSPC');
  };

  const open = async () => {
    deathIn = Infinity;
    death = new Promise((resolve) => (die = resolve));
    app = await openApp(phone, server, account);
  };
  const track = () => app.getLiveTrack().map(({ t }) => t);
  const owe = (times: string[]) => {
    if (times.length >= 10) times.forEach((t) => due.add(t)); // the server keeps no shorter ride
  };
  const setClock = () => at(second * 1000 + skewMs);
  /** Whether the work has ended well, and not with the app. */
  const done = (work: Promise<unknown>): Promise<boolean> =>
    Promise.race([
      death.then(() => false),
      work.then(
        () => true,
        (error: Error) => (log.push(`(${error.message})`), false),
      ),
    ]);

  const steps: Record<string, () => unknown> = {
    async start() {
      if (app.isLiveActive() && chance(0.8)) return;
      const before = isSound() ? track() : [];
      const started = await done(app.startTrackRecording({ eventId: chance(0.4) ? '7' : null }));
      // The store has done then what it was told until here.
      if ((await done(app.readActive())) && started) owe(before);
    },
    async ride() {
      for (const end = second + upTo(120); second < end; second++) {
        setClock();
        if (phone.task) void phone.takeLocations([fixAt(second)], null);
        if (chance(0.1)) await breathe();
      }
    },
    pause: () => app.pauseLiveTransmission(),
    resume: () => app.resumeLiveTransmission(),
    look: () => app.getLiveStats(),
    leave: () => phone.changeAppState('background'),
    wait: () => new Promise((resolve) => setTimeout(resolve, upTo(40))),
    clock() {
      skewMs = oneOf([0, 0, 3_600_000, -600_000, 5000]);
      setClock();
    },
    disk: () => void (failures = upTo(4)),
    room: () => void (isFull = !isFull),
    network: () => void ends.push(server.trouble({ ...oneOf(TROUBLES), times: upTo(4) })),
    async finish() {
      const ridden = track();
      const finished = done(app.finishActiveRecording());
      if (chance(0.3)) void done(app.finishActiveRecording());
      if (chance(0.3)) return;
      if (await finished) owe(ridden);
    },
    async account() {
      account = 3 - account;
      await signInAs(app, server, account);
      const changed = done(app.onAuthChanged());
      if (chance(0.5)) await changed;
    },
    doom: () => void (deathIn = upTo(30)),
    async kill() {
      if (chance(0.5)) phone.task = null;
      await open();
      if (phone.task && chance(0.5)) return; // the next fix finds no screen
      const found = await app.rehydrateActiveRecording().catch(() => null);
      if (!found || !('orphan' in found)) return;
      const choice = oneOf(['resumeOrphanRecording', 'saveOrphanRecording', 'later'] as const);
      log.push(choice);
      if (choice !== 'later') await done(app[choice]());
    },
  };

  await open();
  await steps.start!();
  for (let i = 0; i < 30; i++) {
    const name = deathIn <= 0 ? 'kill' : chance(0.4) ? 'ride' : oneOf(Object.keys(steps));
    log.push(name);
    await steps[name]!();
  }

  // Calm weather.
  failures = skewMs = 0;
  isFull = false;
  for (const end of ends) end();
  setClock();
  await open();
  await settle(phone, server, [1, 2]);
  expect({ log: log.join(' '), ...reckon(phone, server, due) }).toEqual({
    log: log.join(' '),
    missing: [],
    disordered: 0,
    twice: 0,
    misplaced: 0,
  });
});

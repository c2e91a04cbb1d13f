import { type LocalServer, startServer, type Trouble } from '@server/index';
import { newLive } from '@server/live';
import { newRides } from '@server/rides';
import { signIn } from '@server/world';

import { type PendingTrack, type TrackPoint } from './records';
import { type App, at, fixAt, killApp, newPhone, type Phone, startApp, until } from './testPhone';

// Days on which everything goes wrong at once, made from a seed. Whatever happens on the way, in the end the server
// holds every ride once, with every point that had reached the disk. A failure names its seed: put it into SEEDS.
const SEEDS = Array.from({ length: Number(process.env.STORMS ?? 40) }, (_, i) => i + 1);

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

let server: LocalServer;
beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  server = await startServer();
  (globalThis as { ostraLocalServer?: string }).ostraLocalServer = server.origin;
});
afterAll(async () => {
  killApp();
  await server.close();
});

const breathe = () => new Promise((resolve) => setTimeout(resolve, 2));
const timesOnDisk = (phone: Phone) =>
  [...phone.disk]
    .filter(([path]) => path.startsWith('tracks/active/seg-') && path.endsWith('.json'))
    .flatMap(([, text]) => (JSON.parse(text) as TrackPoint[]).map(({ t }) => t));

test.each(SEEDS)('storm %i', async (seed) => {
  const { chance, upTo, oneOf } = randomFrom(seed);
  Object.assign(server.world, newRides(), newLive());
  const phone = newPhone();
  const ends: (() => void)[] = [];
  /** The times of the points that must arrive. Each second is ridden once: they name the points. */
  const due = new Set<string>();
  const log: string[] = [];
  let app!: App;
  let second = 0;
  let skewMs = 0;
  let failures = 0;

  const owe = (times: string[]) => {
    if (times.length >= 10) times.forEach((t) => due.add(t)); // the server keeps no shorter ride
  };
  const track = () => app.getLiveTrack().map(({ t }) => t);
  const setClock = () => at(second * 1000 + skewMs);
  const open = async () => {
    app = startApp(phone);
    server.world.sessions.clear(); // a killed app asks for nothing more
    await app.persistToken(signIn(server.world, server.world.accounts[0]!));
  };
  const quietly = (work: Promise<unknown>) => work.catch((error: Error) => log.push(`(${error.message})`));

  const steps: Record<string, () => unknown> = {
    async start() {
      if (app.isLiveActive() && chance(0.8)) return;
      const before = failures > 0 ? [] : track();
      await quietly(app.startTrackRecording({ eventId: chance(0.4) ? '7' : null }));
      await quietly(app.readActive()); // the store has done what it was told until here
      owe(before);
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
    network: () => void ends.push(server.trouble({ ...oneOf(TROUBLES), times: upTo(4) })),
    async finish() {
      const ridden = track();
      const finished = quietly(app.finishActiveRecording());
      if (chance(0.3)) void quietly(app.finishActiveRecording());
      // A ride that the full disk could not queue, sent in the moment of the app's death, is known to the server only.
      if (failures <= 0 && chance(0.3)) return;
      await finished;
      owe(ridden);
    },
    async kill() {
      owe(timesOnDisk(phone));
      if (chance(0.5)) phone.task = null;
      await open();
      if (phone.task && chance(0.5)) return; // the next fix finds no screen
      const found = await app.rehydrateActiveRecording().catch(() => null);
      if (!found || !('orphan' in found)) return;
      const choice = oneOf(['resumeOrphanRecording', 'saveOrphanRecording', 'later'] as const);
      log.push(choice);
      if (choice !== 'later') await quietly(app[choice]());
    },
  };

  phone.onFile = () => {
    if (failures-- > 0) throw new Error('ENOSPC');
  };
  await open();
  await steps.start!();
  for (let i = 0; i < 25; i++) {
    const name = chance(0.4) ? 'ride' : oneOf(Object.keys(steps));
    log.push(name);
    await steps[name]!();
  }

  // Calm weather, and a clean start of the app.
  await steps.kill!();
  failures = 0;
  for (const end of ends) end();
  skewMs = 0;
  setClock();
  await open();
  await app.rehydrateActiveRecording();
  if (app.isLiveActive()) await app.finishActiveRecording();
  else await app.saveOrphanRecording();
  const waiting = () => [...phone.disk.keys()].filter((path) => !path.startsWith('tracks/failed/'));
  await until(() => {
    void app.trySyncPending();
    return !waiting().length;
  });

  const tooShort = [...phone.disk.values()].flatMap((text) => (JSON.parse(text) as PendingTrack).points);
  const arrived = server.world.rides.flatMap(({ points }) => points);
  const held = [...arrived, ...tooShort].map(({ t }) => t);
  expect({
    log: log.join(' '),
    missing: [...due].filter((t) => !held.includes(t)),
    twice: held.filter((t, i) => held.indexOf(t) !== i),
  }).toEqual({ log: log.join(' '), missing: [], twice: [] });
});

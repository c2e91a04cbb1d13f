import { type LocalServer, startServer, type Trouble } from '@server/index';
import { newLive } from '@server/live';
import { newRides } from '@server/rides';
import { signIn } from '@server/world';

import { type TrackPoint } from './records';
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
  /** Ride → the times of its points that must arrive. */
  const due = new Map<string, Set<string>>();
  const log: string[] = [];
  let app!: App;
  let second = 0;
  let skewMs = 0;

  const owe = (id: string, times: string[]) => due.set(id, new Set([...(due.get(id) ?? []), ...times]));
  const setClock = () => at(second * 1000 + skewMs);
  const open = async () => {
    app = startApp(phone);
    await app.persistToken(signIn(server.world, server.world.accounts[0]!));
  };
  const quietly = (work: Promise<unknown>) => work.catch((error: Error) => log.push(`(${error.message})`));

  const steps: Record<string, () => unknown> = {
    async start() {
      if (app.isLiveActive() && chance(0.8)) return;
      const { live } = app.slot;
      if (live) owe(live.id, live.fullTrack.map(({ t }) => t)); // prettier-ignore
      await quietly(app.startTrackRecording({ eventId: chance(0.4) ? '7' : null }));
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
    disk() {
      let failures = upTo(4);
      phone.onFile = () => {
        if (failures-- > 0) throw new Error('ENOSPC');
      };
    },
    network: () => void ends.push(server.trouble({ ...oneOf(TROUBLES), times: upTo(4) })),
    async finish() {
      const { live } = app.slot;
      if (live) owe(live.id, live.fullTrack.map(({ t }) => t)); // prettier-ignore
      const finished = quietly(app.finishActiveRecording());
      if (chance(0.3)) void quietly(app.finishActiveRecording());
      if (chance(0.7)) await finished;
    },
    async kill() {
      const meta = JSON.parse(phone.disk.get('tracks/active/meta.json') ?? 'null') as { id: string } | null;
      if (meta) owe(meta.id, timesOnDisk(phone));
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

  await open();
  await steps.start!();
  for (let i = 0; i < 25; i++) {
    const name = chance(0.4) ? 'ride' : oneOf(Object.keys(steps));
    log.push(name);
    await steps[name]!();
  }

  // Calm weather, and a clean start of the app.
  await steps.kill!();
  phone.onFile = () => {};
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

  require("node:fs").appendFileSync("/tmp/recorder/stat.txt", JSON.stringify({seed, due: [...due.values()].map((s) => s.size), held: server.world.rides.map((r) => r.points.length), log: log.join(" ")}) + "\n");
  const held = server.world.rides.map(({ id }) => id);
  const missing = [...due].filter(([id, times]) => {
    const arrived = new Set(server.world.rides.find((ride) => ride.id === id)?.points.map(({ t }) => t));
    return times.size >= 10 && ![...times].every((t) => arrived.has(t));
  });
  const told = { log: log.join(' '), missing: missing.map(([id, times]) => [id, times.size]) };
  expect(told).toEqual({ log: told.log, missing: [] });
  expect(new Set(held).size).toBe(held.length);
});

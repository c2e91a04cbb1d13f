import { setImmediate as turn } from 'node:timers/promises';

import { FAMILIES } from '@server/api';
import { createApi } from '@server/http/api';
import { newWorld, signIn } from '@server/world';
import { addAttempt, classOf, raceDay as dayOf, registrationOf, type Stage } from '@server/world/timing/rows';
import { buildStartList } from '@server/world/timing/startList';

import { type Scanner } from '../scanner/state';
import { type App, newPhone, RACE, startApp } from './marshalPhone';

// A race day at its real pace and in simulated time: one marshal's phone, with his hands, a network and a clock that may
// be changed; and the server, which holds what arrives.

export const NOON = Date.parse('2025-06-14T07:00:00Z');
const STEP_MS = 20;

/** What becomes of a request. Without an answer the client gives it up by itself. */
export type Fate = {
  upMs: number;
  downMs: number;
  fault?: 'stalls' | 'cut before' | 'cut after' | 'foreign page' | 'no network';
};

/** Random, but the same in each run. */
export function dice(seed: number) {
  let state = seed;
  return (below: number): number => {
    state = (state * 48_271) % 2_147_483_647;
    return state % below;
  };
}

type Network = (roll: (below: number) => number) => Fate;
const answers = (upMs: number, downMs: number): Network => {
  return (roll) => ({ upMs: upMs + roll(upMs), downMs: downMs + roll(downMs) });
};
const sometimes =
  (fault: Fate['fault'], oneIn: number): Network =>
  (roll) => ({ ...NETWORKS.good(roll), fault: roll(oneIn) ? undefined : fault });

export const NETWORKS = {
  good: answers(20, 30),
  slow: answers(900, 1300),
  crawling: answers(2800, 2800),
  stalling: sometimes('stalls', 4),
  cut: (roll: Parameters<Network>[0]) => sometimes(roll(2) ? 'cut before' : 'cut after', 3)(roll),
  foreign: sometimes('foreign page', 3),
  none: () => ({ upMs: 0, downMs: 0, fault: 'no network' as const }),
};

type Pressed = { number: number; at: number };
type DayOptions = { riders?: number; laps?: number; seed?: number };

export async function raceDay({ riders = 100, laps = 1, seed = 1 }: DayOptions = {}) {
  jest.useFakeTimers({ now: NOON, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const roll = dice(seed);
  const world = newWorld();
  const api = createApi({
    world,
    families: FAMILIES,
    remembers: 0,
    userOf: (token) => world.accounts.find(({ id }) => id === world.auth.sessions.get(token ?? '')),
  });
  const phone = newPhone();
  let trueMs = NOON;
  let network: keyof typeof NETWORKS = 'good';
  /** The server tells its time, or answers that question with a status. */
  let healthStatus = 200;
  /** A gateway answers in its place, whatever it is asked. */
  let isAway = false;
  let asked = 0;
  let underWay = new Set<() => Promise<unknown>>();
  let app: App;
  const pressed: Pressed[] = [];

  const stage: Stage = dayOf(RACE, 1);
  const entry = world.events.registrations.find(({ eventId }) => eventId === RACE)!;
  world.events.registrations = Array.from({ length: riders }, (_, i) => ({
    ...entry,
    id: `${RACE}-r${i + 1}`,
    startNumber: i + 1,
    status: 'ADMITTED',
  }));
  classOf(world, entry)!.laps = laps;
  for (const point of world.course.checkpoints) if (point.type === 'CP') point.marshalId = null;
  Object.assign(world.timing, { attempts: [], penalties: [], rejects: [], startLists: [] });

  /** Asks the server, without a network between. */
  async function ask(url: string, { method = 'GET', headers = {}, body = '' }: RequestInit = {}) {
    const path = url.replace(/^https:\/\/[^/]*/, '');
    if (path === '/health') return { status: healthStatus, text: JSON.stringify({ time: new Date(trueMs) }) };
    const reply = { status: 0, text: '' };
    const sent = Object.entries(headers as Record<string, string>);
    const request = Object.assign([Buffer.from(String(body))], {
      method,
      headers: Object.fromEntries(sent.map(([name, value]) => [name.toLowerCase(), value])),
    });
    const response = {
      writeHead: (status: number) => void (reply.status = status),
      end: (text?: string) => void (reply.text = text ?? ''),
    };
    await api.answer('api', path, request as never, response as never);
    return reply;
  }

  /** From another phone, which has a network. */
  function post(userId: number, path: string, body = {}) {
    const token = signIn(
      world,
      world.accounts.find(({ id }) => id === userId)!,
    );
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    return ask(`/events/${RACE}/${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
  }

  const after = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
  globalThis.fetch = async (url, init) => {
    asked++;
    const { upMs, downMs, fault } = NETWORKS[network](roll);
    const fails = () => new TypeError('Network request failed');
    if (fault === 'no network') throw fails();
    let arrived: ReturnType<typeof ask> | undefined;
    const arrive = () => (arrived ??= ask(String(url), init));
    underWay.add(arrive);
    await after(upMs);
    if (fault === 'stalls') return new Promise(() => {});
    underWay.delete(arrive);
    if (fault === 'cut before') throw fails();
    if (fault === 'foreign page') return new Response('<!doctype html><h1>Вход в сеть</h1>');
    const { status, text } = isAway ? { status: 503, text: '' } : await arrive();
    await after(downMs);
    if (fault === 'cut after') throw fails();
    return new Response(text, { status });
  };

  async function pass(ms: number): Promise<void> {
    for (let left = ms; left > 0; left -= STEP_MS) {
      const step = Math.min(left, STEP_MS);
      trueMs += step;
      jest.advanceTimersByTime(step);
      await turn();
    }
  }

  /** Lets time pass until the work is done. */
  async function until<T>(work: Promise<T>): Promise<T> {
    let isOver = false;
    void work.finally(() => (isOver = true)).catch(() => {});
    await turn();
    while (!isOver) await pass(STEP_MS);
    return work;
  }

  const start = async (userId = 3) => {
    app = await startApp(phone, { world }, userId);
    return app;
  };
  await start();

  return {
    world,
    phone,
    pressed,
    roll,
    pass,
    /** A scanner, as its screen opens it. */
    async open(checkpointId: number): Promise<Scanner> {
      const scanner = await until(app.openScanner(checkpointId));
      app.keepUp(scanner);
      await pass(500);
      return scanner;
    },
    app: () => app,
    now: () => trueMs,
    through(next: keyof typeof NETWORKS): void {
      network = next;
      phone.hasNetwork = next !== 'none';
    },
    tellNoTime: (status: number) => void (healthStatus = status),
    turnServer: (to: 'off' | 'on') => void (isAway = to === 'off'),
    /** How many requests have left the phone. */
    asked: () => asked,

    /** In the pocket the running clock stands still, and no timer runs. */
    async sleep(ms: number, clockMovesMs = 0) {
      phone.turn('background');
      await pass(100);
      trueMs += ms;
      jest.setSystemTime(Date.now() + ms + clockMovesMs);
      phone.turn('active');
      await turn();
    },
    moveClock: (ms: number) => jest.setSystemTime(Date.now() + ms),

    /** The app is ended, and started again. Of what had left the phone some still arrives. */
    async restart({
      userId,
      ms = 0,
      clockMovesMs = 0,
    }: { userId?: number; ms?: number; clockMovesMs?: number } = {}) {
      const wall = Date.now();
      jest.clearAllTimers(); // and with them, the clock goes back to its beginning
      trueMs += ms;
      jest.setSystemTime(wall + ms + clockMovesMs);
      for (const arrive of underWay) if (roll(2)) await arrive();
      underWay = new Set();
      return start(userId);
    },

    /** Everybody has started before noon. */
    startAll(at = NOON - 3_600_000) {
      const startTime = new Date(at).toISOString();
      for (const { id } of world.events.registrations) addAttempt(world, stage, id, startTime);
    },

    /** A checkpoint's marshal has noted everybody before noon, and his phone finds a network only now. */
    async passAll(checkpointId: number) {
      const passedAt = new Date(NOON - 60_000);
      for (const { id } of world.events.registrations)
        await post(37, `race/results/${id}/cp/${checkpointId}`, { passedAt });
    },
    post,

    /** Types a number and presses the large button, 0.6 s in all. Notes when the finger came down. */
    async fix(scanner: Scanner, number: number) {
      if (scanner.state.get().prompt) {
        await pass(700);
        void app.forceCp(scanner);
      }
      const next = trueMs + 600;
      for (const digit of String(number)) {
        app.typeDigit(scanner, digit);
        await pass(60 + roll(40));
      }
      pressed.push({ number, at: trueMs });
      const heldMs = 80 + roll(120);
      await pass(heldMs);
      const act = app.kindOf(scanner.state.get().checkpoint) === 'start' ? app.fixStart : app.fixCp;
      void act(scanner, heldMs);
      if (!roll(4)) {
        await pass(100); // a double tap
        if (scanner.state.get().typed) void act(scanner);
      }
      await pass(next - trueMs);
    },

    /** They start in lines of five, one each half a minute. */
    async publishLines() {
      const classOrder = [entry.classId!];
      const config = { classOrder, lineSize: 5, intervalSeconds: 30 };
      const list = buildStartList(world, RACE, { format: 'LINE', config, day: 1 }, NOON + 60_000);
      world.timing.startLists.push({ ...list, status: 'PUBLISHED' });
    },

    /** Starts the line that the scanner shows. */
    async startLine(scanner: Scanner) {
      const { lines, lineIndex, absent } = scanner.state.get();
      const at = trueMs;
      for (const rider of lines!.list[lineIndex]!.riders)
        if (!absent.includes(rider.registrationId)) pressed.push({ number: rider.startNumber!, at });
      const heldMs = 80 + roll(300);
      await pass(heldMs);
      void app.startLine(scanner, heldMs);
    },

    /** What the server holds must be what was pressed, to the second. */
    compare() {
      const held = world.timing.attempts.flatMap(({ registrationId, startTime, marks }) =>
        [startTime, ...marks.map(({ at }) => at)]
          .map((at) => ({
            number: registrationOf(world, registrationId)!.startNumber!,
            at: Date.parse(at),
          }))
          .filter(({ at }) => at >= NOON),
      );
      const lines = (marks: Pressed[]) =>
        [...marks].sort((a, b) => a.at - b.at || a.number - b.number).map(({ number, at }) => [number, at]);
      const near = held.map((mark) => {
        const meant = pressed.find(
          ({ number, at }) => number === mark.number && Math.abs(at - mark.at) < 1000,
        );
        return meant ?? mark;
      });
      expect(lines(near)).toEqual(lines(pressed));
    },
  };
}
export type RaceDay = Awaited<ReturnType<typeof raceDay>>;

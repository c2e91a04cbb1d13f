import { at, NOON } from '@/recording/testing/testPhone';
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { POINT } from '@server/world/course';
import { registrationOf } from '@server/world/timing/rows';

import { type App, hastyTimeout, newPhone, type Phone, RACE, startApp } from './testing/marshalPhone';

// The same twenty marks, again and again, with a network that comes and goes and a clock that is 40 s behind. Each
// time one more thing goes wrong, each time a moment later, until a run has no such moment left. In the end the server
// holds every mark that the scanner has confirmed: once, and with the server's time of its press.

jest.setTimeout(240_000);

const BEHIND_MS = 40_000;
const NUMBERS = Array.from({ length: 10 }, (_, i) => 301 + i);
const NEVER = new Promise<never>(() => {});
const [realFetch, realTimeout] = [fetch, setTimeout];

let server: LocalServer;
let online: boolean;
const underWay: Promise<Response>[] = [];
/** Decides what becomes of a request that finds a network. */
let onRequest: (send: () => Promise<Response>) => Promise<Response>;
/** Lets the deadline of the newest request pass. */
let giveUp: () => void;

beforeAll(async () => {
  jest.spyOn(console, 'log').mockImplementation(() => {});
  server = await serveApp();
  // Nobody stands between the start and the finish.
  for (const point of server.world.course.checkpoints) if (point.type === 'CP') point.marshalId = null;
  at(0);
  performance.now = () => Date.now(); // nobody sets this phone's clock
  globalThis.setTimeout = ((work: () => void, ms = 0) => {
    if (ms >= 5000) giveUp = work;
    return hastyTimeout(work, ms);
  }) as typeof setTimeout;
  globalThis.fetch = async (url, init) => {
    if (String(url).endsWith('/logs')) return new Response('{}');
    if (!online) throw new TypeError('Network request failed');
    if (String(url).endsWith('/health'))
      return new Response(JSON.stringify({ time: new Date(Date.now() + BEHIND_MS) }));
    return onRequest(() => {
      underWay.push(realFetch(url, init));
      return underWay.at(-1)!;
    });
  };
});
afterAll(async () => {
  Object.assign(globalThis, { fetch: realFetch, setTimeout: realTimeout });
  await server.close();
});

type Run = { dead: boolean; confirmed: string[] };

/** Ten riders start and finish. Notes each mark of which the marshal is told that it is taken or saved. */
async function work(app: App, run: Run) {
  let second = 0;
  // For an app that has died, the story ends with the step in which it did.
  const step = async <T>(doing: Promise<T>) => doing.then((done) => (run.dead ? NEVER : done));
  for (const [point, kind] of [
    [POINT.day2.start, 'start'],
    [POINT.day2.finish, 'finish'],
  ] as const) {
    online = true;
    const scanner = await step(app.openScanner(point));
    if (!scanner.state.get().checkpoint) await step(app.loadCheckpoint(scanner));
    for (const [i, number] of NUMBERS.entries()) {
      at(++second * 1700);
      online = i % 5 < 2;
      if (online) await step(app.flushQueue(scanner));
      const pressed = new Date(NOON + second * 1700 + BEHIND_MS).toISOString();
      if (await step(app.fix(scanner, number))) run.confirmed.push(`${number} ${kind} ${pressed}`);
    }
    online = true;
    while ((await step(app.pending(RACE))).items.length) await step(app.flushQueue(scanner));
  }
}

const held = () =>
  server.world.timing.attempts.flatMap(({ registrationId, startTime, marks }) => {
    const number = registrationOf(server.world, registrationId)!.startNumber;
    return [`${number} start ${startTime}`, ...marks.map((mark) => `${number} finish ${mark.at}`)];
  });

/** `arm` calls `isNow` at each of its moments, and `die` to kill the app. Gives how many marks each run had confirmed. */
async function atEveryMoment(arm: (phone: Phone, isNow: () => boolean, die: () => Promise<never>) => void) {
  const counts: number[] = [];
  for (let moment = 1, passed = Infinity; passed >= moment - 1; moment++) {
    passed = 0;
    server.world.timing.attempts = [];
    const phone = newPhone();
    const beSound = () => {
      online = true;
      onRequest = (send) => send();
      phone.onFile = () => {};
    };
    beSound();
    at(0);
    const before = await startApp(phone, server);
    await before.syncClock();

    const run: Run = { dead: false, confirmed: [] };
    const app = await startApp(phone, server);
    await new Promise<void>((end, fail) => {
      const die = () => {
        run.dead = true;
        end();
        return NEVER;
      };
      arm(phone, () => ++passed === moment, die);
      work(app, run).then(end, fail);
    });
    // What had left the phone still arrives.
    await new Promise((resolve) => realTimeout(resolve, 5));
    await Promise.allSettled(underWay.splice(0));

    beSound();
    const restarted = await startApp(phone, server);
    expect(await restarted.flush()).toMatchObject({ failed: 0, left: 0 });
    expect(held()).toEqual(expect.arrayContaining(run.confirmed));
    expect(held()).toHaveLength(new Set(held().map((mark) => mark.slice(0, 9))).size);
    counts.push(run.confirmed.length);
  }
  expect(counts.length).toBeGreaterThan(20);
  return counts;
}

test('killed in any file operation, the app loses no mark that it has confirmed', async () => {
  const counts = await atEveryMoment((phone, isNow, die) => {
    let dead = false;
    phone.onFile = () => ((dead ||= isNow()) ? die() : undefined);
    onRequest = (send) => (dead ? NEVER : send());
  });
  expect(counts.at(-1)).toBe(20);
});

test.each<[string, typeof onRequest]>([
  ['is answered 503', async () => new Response('{}', { status: 503 })],
  ['stalls', () => (realTimeout(giveUp), NEVER)],
  ['is cut after the server has acted', (send) => send().then(() => Promise.reject(new TypeError('cut')))],
])('whichever request %s, all twenty marks arrive', async (_, fault) => {
  const counts = await atEveryMoment((_phone, isNow) => {
    onRequest = (send) => (isNow() ? fault(send) : send());
  });
  expect(new Set(counts)).toEqual(new Set([20]));
});

import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';

import { type App, at, fixAt, killApp, newPhone, NOON, type Phone } from './testing/testPhone';
import { openApp } from './testing/testReckoning';

// The same ride, again and again, on phones whose clock is wrong, or goes wrong, each time a moment later. From then on
// the storage is full for a while, too. The server must get the ride as it was.

const HOUR = 3600;
const DAY = 24 * HOUR;
/** Seconds between two fixes. */
const STEP = 5;

let server: LocalServer;
let phone: Phone;
let app: App;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  server = await serveApp();
  phone = newPhone();
  at(0);
  app = await openApp(phone, server);
});
afterAll(async () => {
  killApp();
  await server.close();
});

/** What the rider does, in true seconds after the start. He rides … */
const RIDES = [[0, 150], [400, 500], [710, 800]] as const; // prettier-ignore
/** … presses the pause once he stands, and finishes. */
const [PAUSE, RESUME, END] = [520, 700, 800];
/** Of a halt that the recorder finds by itself, 90 s count as riding. */
const MOVING_S = END - (400 - 150 - 90) - (RESUME - PAUSE);
const FIRST_FIX = 20;
const FULL_S = 150;

const riddenAt = (second: number) =>
  RIDES.reduce((sum, [from, to]) => sum + Math.min(Math.max(0, second - from), to - from), 0);

type Phones = {
  /** In a pocket, the phone gives its fixes only every so often, all at once. */
  everyS: number;
  killedAt?: number;
  /** How far the clock is ahead before the moment, and from then on. */
  ahead: readonly [number, number];
  moment: number;
};

async function ride({ everyS, killedAt, ahead, moment }: Phones) {
  reseed(server);
  const pocket: ReturnType<typeof fixAt>[] = [];
  at(ahead[0] * 1000);
  await app.startTrackRecording();
  for (let second = STEP; second <= END; second += STEP) {
    at((second + ahead[second < moment ? 0 : 1]) * 1000);
    const isFull = !killedAt && second >= moment && second < moment + FULL_S;
    phone.onFile = ({ kind }) => {
      if (isFull && kind === 'write') throw new Error('ENOSPC');
    };
    if (second === PAUSE) app.pauseLiveTransmission();
    if (second === RESUME) app.resumeLiveTransmission();
    if (second === killedAt) {
      phone.changeAppState('background');
      await app.readActive(); // the disk has done what it was told
      app = await openApp(phone, server);
      await app.rehydrateActiveRecording();
    }
    const isInHand = [PAUSE, RESUME, END].some((press) => Math.abs(second - press) <= 2 * STEP);
    if (second >= FIRST_FIX) {
      pocket.push({ ...fixAt(riddenAt(second)), timestamp: fixAt(second).timestamp });
    }
    if (isInHand || second % everyS === 0) void phone.takeLocations(pocket.splice(0), null);
    if (isInHand) app.getLiveStats();
  }
  await app.finishActiveRecording();
  const [record] = server.world.rides;
  const secondOf = (time: string) => (Date.parse(time) - NOON) / 1000;
  return {
    points: record!.points.map(({ t }) => t),
    begins: toTheMinute(secondOf(record!.startedAt), 0),
    ends: toTheMinute(secondOf(record!.endedAt), END),
    moves: toTheMinute(record!.movingTimeS!, MOVING_S),
  };
}

const toTheMinute = (told: number, truth: number) => (Math.abs(told - truth) < 60 ? 'right' : told);

const CLOCKS = {
  'a day behind, and then right': [-DAY, 0],
  'a day ahead, and then right': [DAY, 0],
  'set forwards': [0, HOUR],
  'set back': [0, -HOUR],
} as const;

describe.each([
  ['awake', { everyS: STEP }, 10],
  ['asleep in a pocket', { everyS: 120 }, 10],
  ['restarted on the way', { everyS: STEP, killedAt: 450 }, 60],
])('a ride with a phone that is %s arrives as it was', (_, phones, apart) => {
  test.each(Object.entries(CLOCKS))('with a clock that is %s', async (_clock, ahead) => {
    const { points } = await ride({ ...phones, ahead: [0, 0], moment: Infinity });
    const truth = { points, begins: 'right', ends: 'right', moves: 'right' };
    for (let moment = STEP; moment < END; moment += apart) {
      expect({ moment, ...(await ride({ ...phones, ahead, moment })) }).toEqual({ moment, ...truth });
    }
  });
});

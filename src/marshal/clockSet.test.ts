import { POINT } from '@server/world/course';

import { RACE } from './testing/marshalPhone';
import { type NETWORKS, type RaceDay, raceDay } from './testing/raceDay';

const MINUTE_MS = 60_000;
const OFF_MS = 120 * MINUTE_MS;

type Change = (day: RaceDay, clockMovesMs: number) => Promise<unknown> | void;
const WHERE: [string, Change][] = [
  ['under the marshal’s eyes', (day, moves) => day.moveClock(moves)],
  ['while the phone was asleep', (day, moves) => day.sleep(20 * MINUTE_MS, moves)],
  ['while the app was ended', (day, clockMovesMs) => day.restart({ ms: MINUTE_MS, clockMovesMs })],
];

const cases = WHERE.flatMap(([where, change]) =>
  (['good', 'slow', 'stalling', 'none'] as const).flatMap((network) =>
    [OFF_MS, -OFF_MS].map((off): [string, keyof typeof NETWORKS, number, Change] => [
      where,
      network,
      off,
      change,
    ]),
  ),
);

test.each(cases)(
  'a clock that is put right %s (network: %s, it was off by %d ms) falsifies no time',
  async (...[, network, off, change]) => {
    const day = await raceDay({ riders: 60 });
    day.moveClock(off);
    await day.restart();
    let finish = await day.open(POINT.day1.finish);
    day.through(network);
    const fixUntil = async (last: number) => {
      while (day.pressed.length < last) await day.fix(finish, day.pressed.length + 1);
    };
    await fixUntil(15);
    await day.sleep(MINUTE_MS);
    await fixUntil(30);
    const before = day.app();
    await change(day, -off);
    if (day.app() !== before) finish = await day.open(POINT.day1.finish);
    await fixUntil(45);
    await day.sleep(MINUTE_MS);
    await fixUntil(60);
    day.through('good');
    await day.pass(20_000);
    day.startAll(); // until now every mark was refused
    await day.pass(MINUTE_MS);
    day.compare();
  },
);

test('offline marks keep their times when the clock is put right while the app is ended, and it starts with a network', async () => {
  const day = await raceDay({ riders: 6 });
  day.startAll();
  const finish = await day.open(POINT.day1.finish);
  day.through('none');
  await day.sleep(MINUTE_MS);
  for (let number = 1; number <= 6; number++) await day.fix(finish, number);
  await day.restart({ ms: MINUTE_MS, clockMovesMs: OFF_MS });
  day.through('good');
  await day.open(POINT.day1.finish);
  await day.pass(20_000);
  day.compare();
});

test.each([
  ['in the first absence', [30, 600_000], [5, 0], []],
  ['in the second absence', [30, 0], [5, 600_000], [{ num: '1, 2', code: 'CLOCK_SET' }]],
])(
  'a clock that is put ahead without a network, %s, moves only what was surely pressed since',
  async (_, [firstMinutes, firstMoves], [secondMinutes, secondMoves], doubted) => {
    const day = await raceDay({ riders: 4 });
    day.startAll();
    const finish = await day.open(POINT.day1.finish);
    day.through('none');
    await day.sleep(firstMinutes! * MINUTE_MS, firstMoves);
    await day.fix(finish, 1);
    await day.fix(finish, 2);
    await day.sleep(secondMinutes! * MINUTE_MS, secondMoves);
    await day.fix(finish, 3);
    day.through('good');
    await day.pass(20_000);
    day.compare();
    expect((await day.app().pending(RACE)).failed).toMatchObject(doubted);
  },
);

test('a marshal who opens his scanner no more learns all the same that times may be wrong', async () => {
  const day = await raceDay({ riders: 4 });
  day.startAll();
  const finish = await day.open(POINT.day1.finish);
  day.through('none');
  await day.sleep(30 * MINUTE_MS);
  await day.fix(finish, 1);
  await day.sleep(30 * MINUTE_MS, 600_000);
  await day.fix(finish, 2);
  await day.restart();
  day.through('good');
  day.app().sendLeftMarks();
  await day.pass(5000);
  expect(day.phone.told).toEqual(['Проверьте время отметок']);
  day.compare();
});

describe('where nobody tells the time', () => {
  const held = (day: RaceDay) => day.world.timing.attempts.flatMap(({ marks }) => marks);

  test.each([
    [20_000, 0, 'not one leaves the phone before the clock has been put right'],
    [120_000, 90_000, 'they leave after a minute'],
  ])('marks of a return wait: after %d ms %s', async (troubleMs, leftAfterMs, _) => {
    const day = await raceDay({ riders: 3 });
    day.startAll();
    const finish = await day.open(POINT.day1.finish);
    day.tellNoTime(503);
    await day.sleep(20 * MINUTE_MS, leftAfterMs ? 0 : OFF_MS);
    for (let number = 1; number <= 3; number++) await day.fix(finish, number);
    await day.pass(troubleMs - 5000);
    expect(held(day)).toHaveLength(leftAfterMs ? 3 : 0);
    day.tellNoTime(200);
    await day.pass(20_000);
    day.compare();
  });

  test('marks also wait for a server that is away for five minutes: it puts them right when it is back', async () => {
    const day = await raceDay({ riders: 3 });
    day.startAll();
    const finish = await day.open(POINT.day1.finish);
    day.turnServer('off');
    await day.sleep(20 * MINUTE_MS, OFF_MS);
    for (let number = 1; number <= 3; number++) await day.fix(finish, number);
    await day.pass(5 * MINUTE_MS);
    day.turnServer('on');
    await day.pass(20_000);
    day.compare();
  });

  test('a network on which every answer takes over five seconds sets the clock as well as it can', async () => {
    const day = await raceDay({ riders: 3 });
    day.startAll();
    const finish = await day.open(POINT.day1.finish);
    day.through('crawling');
    await day.sleep(20 * MINUTE_MS, OFF_MS);
    for (let number = 1; number <= 3; number++) await day.fix(finish, number);
    await day.pass(150_000);
    const errors = held(day).map(({ at }, i) => Math.abs(Date.parse(at) - day.pressed[i]!.at));
    expect(errors).toHaveLength(3);
    expect(Math.max(...errors)).toBeLessThan(6000);
  });
});

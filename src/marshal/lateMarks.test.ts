/*
 * Plays whole race days in which finish marks reach the server before the start or checkpoint
 * marks they depend on, or are made without a network. A test builds a day with raceDay, opens a
 * scanner, presses numbers with fix, changes the network with through and moves the time on with
 * pass. The order of these calls is the scenario: what is pressed under one network is often sent
 * under the next. At the end the day is compared as a whole, or the phone's pending marks, the
 * scanner's prompt and the marks and rejects in day.world are looked at.
 */
import { fmtClock } from '@/core/time/clock';
import { POINT } from '@server/world/course';

import { type Scanner } from './scanner/state';
import { RACE } from './testing/marshalPhone';
import { type NETWORKS, NOON, type RaceDay, raceDay } from './testing/raceDay';

const DAY_MS = 86_400_000;

test.each<[string, keyof typeof NETWORKS]>([
  ['checkpoint', 'good'],
  ['checkpoint', 'slow'],
  ['checkpoint', 'none'],
  ['start', 'good'],
  ['start', 'cut'],
])(
  'a finish that arrives before the marks of the %s is held in the end (network: %s)',
  async (which, network) => {
    const day = await raceDay({ riders: 40 });
    // In the checkpoint case everybody has started, and only the marks of cp1, which gets marshal
    // 37, are lacking. In the start case nobody has started yet when the finishes are pressed.
    if (which === 'checkpoint') {
      day.startAll();
      day.world.course.checkpoints.find(({ id }) => id === POINT.day1.cp1)!.marshalId = 37;
    }
    const finish = await day.open(POINT.day1.finish);
    day.through(network);
    for (let number = 1; number <= 40; number++) await day.fix(finish, number);
    // Twenty seconds on the network under test and twenty on a good one give the finishes time to
    // arrive first. Only then are the marks made that they depend on.
    await day.pass(20_000);
    day.through('good');
    await day.pass(20_000);
    if (which === 'checkpoint') await day.passAll(POINT.day1.cp1);
    else day.startAll();
    await day.pass(30_000);
    day.compare();
    // No mark may be left on the phone, neither waiting nor refused, and the list of rejects in
    // the world must have emptied again too.
    expect(await day.app().pending(RACE)).toEqual({ items: [], failed: [] });
    expect(day.world.timing.rejects).toEqual([]);
  },
);

test('finishes that wait for a checkpoint without a network are sent ever more seldom, and still arrive', async () => {
  const day = await raceDay({ riders: 50 });
  day.startAll();
  day.world.course.checkpoints.find(({ id }) => id === POINT.day1.cp1)!.marshalId = 37;
  const finish = await day.open(POINT.day1.finish);
  day.through('none');
  for (let number = 1; number <= 50; number++) await day.fix(finish, number);
  day.through('good');
  // Ten minutes of vain attempts let the pauses between them grow before the counting begins.
  // Fewer than 150 requests in the next two minutes means fewer than three for each of the 50
  // marks.
  await day.pass(10 * 60_000);
  const before = day.asked();
  await day.pass(2 * 60_000);
  expect(day.asked() - before).toBeLessThan(150);
  await day.passAll(POINT.day1.cp1);
  // Attempts are rare by now, so the wait has to be long enough to take in the next one of every
  // mark.
  await day.pass(2 * 60_000 + 15_000);
  day.compare();
});

test('marks outlive the sign-in of somebody else, who is no marshal', async () => {
  const day = await raceDay({ riders: 30 });
  day.startAll();
  const finish = await day.open(POINT.day1.finish);
  day.through('none');
  for (let number = 1; number <= 30; number++) await day.fix(finish, number);
  const friend = await day.restart({ userId: 11 });
  day.through('good');
  // The flush is awaited only after pass has moved the time on. Its result shows that the wrong
  // account costs no mark: none is sent, none counts as refused, and all 30 stay.
  const flushing = friend.flush();
  await day.pass(5000);
  expect(await flushing).toEqual({ sent: 0, failed: 0, left: 30 });
  const his = await day.open(POINT.day1.finish);
  void friend.flushQueue(his, true);
  await day.pass(5000);
  expect(his.state.get().banner).toMatchObject({ title: 'Отметки другого маршала' });
  // This restart names no other user, unlike the one with userId 11, and the marks that were left
  // must now arrive.
  await day.restart();
  await day.open(POINT.day1.finish);
  await day.pass(5000);
  day.compare();
});

test('on the second day, the first day’s scanner keeps the times of those who finished yesterday', async () => {
  const day = await raceDay({ riders: 3 });
  // The start lies a day back, and each rider gets a finish one hour after it (3,600,000 ms).
  // isNeedless drops an ALREADY_FINISHED mark only if both times fall on the same day, so today's
  // marks must be kept.
  day.startAll(NOON - DAY_MS);
  for (const { marks } of day.world.timing.attempts)
    marks.push({
      id: 1,
      checkpointId: POINT.day1.finish,
      at: new Date(NOON - DAY_MS + 3_600_000).toISOString(),
    });
  const finish = await day.open(POINT.day1.finish);
  await day.fix(finish, 1);
  // Rider 1 was marked with a network and rider 2 without one, so the second mark is refused only
  // when it is sent later. Both ways must end in the same list.
  day.through('none');
  await day.fix(finish, 2);
  day.through('good');
  await day.pass(15_000);
  expect((await day.app().pending(RACE)).failed).toMatchObject([
    { num: '1', code: 'ALREADY_FINISHED' },
    { num: '2', code: 'ALREADY_FINISHED' },
  ]);
});

test('a mark that is sent again and again stays one line of the organiser’s list, and goes once he has dismissed it', async () => {
  const day = await raceDay({ riders: 3 });
  const finish = await day.open(POINT.day1.finish);
  await day.fix(finish, 1);
  await day.pass(1000);
  // Nobody has been started, so the mark is refused with NOT_STARTED, which isTriedAgain lets the
  // phone send again. After 30 more seconds there must still be a single reject with this same id.
  const { id } = day.world.timing.rejects[0]!;
  await day.pass(30_000);
  expect(day.world.timing.rejects).toMatchObject([{ id, code: 'NOT_STARTED' }]);
  expect(await day.post(2, `race/mark-rejects/${id}/dismiss`)).toMatchObject({ status: 200 });
  // The phone learns of the dismissal only by asking again, hence the wait before its own list is
  // empty. A second dismissal then finds nothing and gets 404.
  await day.pass(15_000);
  expect((await day.app().pending(RACE)).failed).toEqual([]);
  expect(await day.post(2, `race/mark-rejects/${id}/dismiss`)).toMatchObject({ status: 404 });
});

test('a refused number that stands there still is sent again with its first time, and goes when that is taken', async () => {
  const day = await raceDay({ riders: 1, laps: 3 });
  const finish = await day.open(POINT.day1.finish);
  await day.fix(finish, 1);
  // The number is not typed again: fixCp is pressed at about 40 and 80 seconds on the one that
  // still stands there. With three laps to ride, a press taken for a new mark would show up as a
  // further lap in compare.
  for (let presses = 0; presses < 2; presses++) {
    await day.pass(40_000);
    void day.app().fixCp(finish);
  }
  await day.pass(1000);
  day.startAll();
  await day.pass(15_000);
  day.compare();
  expect(finish.state.get().typed).toBe('');
});

test('two marshals at one finish note one lap', async () => {
  const day = await raceDay({ riders: 3, laps: 3 });
  day.startAll();
  const finish = await day.open(POINT.day1.finish);
  await day.fix(finish, 1);
  // The second marshal's time is 1.2 seconds after the first press. The riders have three laps, so
  // the server could otherwise hold it as the next lap.
  const passedAt = new Date(day.pressed[0]!.at + 1200);
  await day.post(2, `race/results/${RACE}-r1/cp/${POINT.day1.finish}`, { passedAt });
  await day.pass(1000);
  day.compare();
});

describe('a rider who has missed checkpoints', () => {
  let day: RaceDay;
  let finish: Scanner;
  beforeEach(async () => {
    day = await raceDay({ riders: 1, laps: 3 });
    day.startAll();
    // cp1 and cp2 get a marshal but no marks, so the finish is refused and the scanner asks about
    // rider 1. Every test below begins with that question open.
    for (const point of day.world.course.checkpoints)
      if (point.id === POINT.day1.cp1 || point.id === POINT.day1.cp2) point.marshalId = 37;
    finish = await day.open(POINT.day1.finish);
    await day.fix(finish, 1);
    await day.pass(1000);
    expect(finish.state.get().prompt).toMatchObject({ rider: { num: '1' } });
  });
  const passes = () => day.world.timing.attempts[0]!.marks.filter(({ missed }) => !missed);

  // The first row does nothing and leaves the sending to the scanner's own repetition; the second
  // calls flush as well.
  test.each([
    ['the scanner', () => {}],
    ['the app’s return', () => void day.app().flush()],
  ])('is not asked about any more once their marks have come and %s has sent his', async (_, send) => {
    await day.passAll(POINT.day1.cp1);
    await day.passAll(POINT.day1.cp2);
    send();
    await day.pass(15_000);
    expect(finish.state.get()).toMatchObject({ prompt: null, typed: '' });
    day.compare();
  });

  test('is held with a penalty, though the mark was just being tried again without', async () => {
    // Only cp1 gets its mark, so without a penalty the finish would be refused again for cp2.
    await day.passAll(POINT.day1.cp1);
    day.through('slow');
    void day.app().flush();
    // After 40 ms the repeated mark is still under way on the slow network. The penalty is chosen
    // at that moment and without a network, and must not be lost to the answer of the earlier
    // attempt.
    await day.pass(40);
    day.through('none');
    void day.app().forceCp(finish);
    await day.pass(6000);
    day.through('good');
    await day.pass(15_000);
    expect(passes().map(({ checkpointId }) => checkpointId)).toEqual([POINT.day1.cp1, POINT.day1.finish]);
  });

  test('is asked about again by a tap on his mark: the way back leaves it waiting, and a penalty keeps its time', async () => {
    const [mark] = (await day.app().pending(RACE)).failed;
    finish.change({ prompt: null });
    // The digits of another number are typed after the question was closed. They must still stand
    // there at the end, since settling the old mark is no reason to clear them.
    for (const digit of '77') day.app().typeDigit(finish, digit);
    await day.pass(30_000);
    day.app().askAbout(finish, mark!.id);
    expect(finish.state.get().prompt).toMatchObject({ rider: { num: '1' }, markId: mark!.id });
    day.through('none');
    void day.app().forceCp(finish);
    await day.pass(1000);
    day.through('good');
    await day.pass(15_000);
    expect(finish.state.get()).toMatchObject({ prompt: null, typed: '77' });
    expect(passes()).toMatchObject([{ checkpointId: POINT.day1.finish }]);
    // More than 30 seconds have gone by since the press, so a time taken at the penalty would miss
    // this limit of one second.
    expect(Math.abs(Date.parse(passes()[0]!.at) - day.pressed[0]!.at)).toBeLessThan(1000);
  });

  test('is held once, though his number was typed anew: each question names the other mark', async () => {
    const text = () => finish.state.get().prompt?.text;
    expect(text()).not.toContain('Есть и отметка');
    finish.change({ prompt: null });
    await day.pass(40_000);
    // The same number is pressed again after 40 seconds, which makes a second refused mark of one
    // rider. The question about it names the time of the first, and the question about the one
    // left over names the time of the second.
    await day.fix(finish, 1);
    await day.pass(1000);
    expect(text()).toContain(`Есть и отметка ${fmtClock(day.pressed[0]!.at)}: если проезд один`);
    void day.app().forceCp(finish);
    await day.pass(1000);
    const [left] = (await day.app().pending(RACE)).failed;
    day.app().askAbout(finish, left!.id);
    expect(text()).toContain(`Есть и отметка ${fmtClock(day.pressed[1]!.at)}`);
  });

  test('has missed them, though he passes them on the next lap', async () => {
    // These passes are posted with the present time, which is later than the finish. They belong
    // to the next lap and must not fill the gaps of the one before, so the finish stays refused.
    for (const point of [POINT.day1.cp1, POINT.day1.cp2])
      await day.post(37, `race/results/${RACE}-r1/cp/${point}`, { passedAt: new Date(day.now()) });
    await day.pass(15_000);
    expect((await day.app().pending(RACE)).failed).toMatchObject([{ num: '1' }]);
  });
});

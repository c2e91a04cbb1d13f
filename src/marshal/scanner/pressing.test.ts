import { POINT } from '@server/world/course';

import { RACE } from '../testing/marshalPhone';
import { type RaceDay, raceDay } from '../testing/raceDay';
import { type Scanner } from './state';

let day: RaceDay;
let finish: Scanner;
const type = (keys: string) =>
  [...keys].forEach((key) => (key === '⌫' ? day.app().erase(finish) : day.app().typeDigit(finish, key)));
const refused = async () => (await day.app().pending(RACE)).failed;

beforeEach(async () => {
  day = await raceDay({ riders: 350 });
  day.startAll();
  finish = await day.open(POINT.day1.finish);
});

test('a number that was not taken stays to be corrected and sent again; the next digit begins another', async () => {
  const shown = [];
  for (const keys of ['999', '⌫', '⌫1', '302', '5']) {
    type(keys);
    shown.push(finish.state.get().typed);
    void day.app().fixCp(finish);
    await day.pass(2500);
    shown.push(finish.state.get().typed || '—');
  }
  expect(shown).toEqual(['999', '999', '99', '—', '1', '—', '302', '—', '5', '—']);
});

test('a corrected number has the time of its first press, which the button shows; an emptied field is the next rider’s', async () => {
  type('999');
  void day.app().fixCp(finish);
  day.pressed.push({ number: 99, at: day.now() });
  await day.pass(3300);
  type('⌫');
  expect(day.app().fixButtonText(finish.state.get())).toMatch(/^ФИНИШ #99 · \d\d:00:00$/);
  await day.pass(20_000); // the button still says so
  void day.app().fixCp(finish);
  await day.pass(1000);
  expect(await refused()).toEqual([]);

  type('998');
  void day.app().fixCp(finish);
  await day.pass(3000);
  type('⌫⌫⌫12');
  void day.app().fixCp(finish);
  day.pressed.push({ number: 12, at: day.now() });
  await day.pass(1000);
  expect(await refused()).toMatchObject([{ num: '998' }]);
  day.compare();
});

test.each([
  ['a minute later', 60_000, 0],
  ['begun at once and left standing', 10_000, 10_000],
])(
  'a number that nobody has, turned into the next rider’s, leaves him his own time: %s',
  async (_, before, between) => {
    type('352');
    void day.app().fixCp(finish);
    await day.pass(before);
    type('⌫');
    await day.pass(between);
    type('0');
    void day.app().fixCp(finish);
    day.pressed.push({ number: 350, at: day.now() });
    await day.pass(1000);
    expect(await refused()).toMatchObject([{ num: '352' }]);
    day.compare();
  },
);

test('the time is that of the finger’s coming down, however long the glove presses', async () => {
  type('12');
  await day.pass(3000);
  void day.app().fixCp(finish, 3000);
  day.pressed.push({ number: 12, at: day.now() - 3000 });
  await day.pass(1000);
  day.compare();
});

test('who has missed a checkpoint is asked about, unless the marshal types the next rider already', async () => {
  day.world.course.checkpoints.find(({ id }) => id === POINT.day1.cp1)!.marshalId = 37;
  type('12');
  void day.app().fixCp(finish);
  type('1');
  await day.pass(1000);
  expect([finish.state.get().prompt, finish.state.get().typed]).toEqual([null, '1']);
  expect(await refused()).toMatchObject([{ num: '12', missedCps: ['КП-1 Брод'] }]);

  type('3');
  void day.app().fixCp(finish);
  await day.pass(1000);
  expect(finish.state.get().prompt).toMatchObject({ rider: { num: '13' } });
  day.app().refuseCp(finish);
  await day.pass(20);
  expect(await refused()).toMatchObject([{ num: '12' }]);
});

test('a phone that knows of no network tells at once that a number is unknown, and keeps the time', async () => {
  await day.pass(30_000);
  day.through('none');
  type('999');
  void day.app().fixCp(finish);
  await day.pass(20);
  expect(finish.state.get().banner).toMatchObject({ title: 'Участник #999 не найден' });
  expect(await refused()).toMatchObject([{ num: '999', body: { passedAt: expect.any(String) } }]);
});

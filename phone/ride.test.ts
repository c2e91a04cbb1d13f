import { EVENT } from '@server/world/events';

import { kill, launch, moveTo, onThePhone, pass, show, signInAs, startCode, takeFaults } from './app';
import { deliver, fixAt, wakeTask } from './native/location';
import { phone, tellApp } from './phone';
import { isHidden, walk } from './steps';

const server = onThePhone();
beforeEach(() => void jest.useFakeTimers({ now: new Date().setHours(12, 0, 0, 0) })); // a ride ends with its day

const FIX_MS = 3000;
const FIX_M = 30;
let ridden: number;

async function ride(fixes: number, take = deliver) {
  for (let i = 0; i < fixes; i++) {
    take(fixAt(ridden++ * FIX_M));
    await pass(FIX_MS, FIX_MS);
  }
}

async function setOff() {
  ridden = 0;
  signInAs(server(), 1);
  await launch('/ride');
  await walk({ hold: 'Начать запись' });
  expect(phone.service).toBe(true);
}

async function finish() {
  const before = server().world.rides.length;
  await walk({ hold: 'Завершить запись' }, { see: /^Финиш · / });
  expect(phone).toMatchObject({ task: null, service: false, watches: new Set() }); // the GPS rests
  expect(server().world.rides).toHaveLength(before + 1);
  return server().world.rides.find(({ points }) => points[0]?.lat === fixAt(0).coords.latitude)!;
}

test.each([
  ['the rider opens the app', () => launch('/')],
  [
    'the system wakes the app for a fix, and the rider opens it later',
    async () => {
      startCode();
      await ride(1, wakeTask);
      await show('/');
    },
  ],
])('a ride in the pocket arrives whole after a kill, when %s', async (_, comeBack) => {
  await setOff();
  await ride(20);
  await moveTo('background');
  await ride(20);
  await moveTo('active');
  await moveTo('background'); // what the app holds is written as it leaves the screen
  await kill();

  await comeBack();
  expect(phone.service).toBe(true); // on the home tab: the ride screen has no part in it
  await moveTo('background');
  await ride(20);
  await moveTo('active');
  await walk(() => require('expo-router').router.push('/ride'));

  const { points, distanceM } = await finish();
  expect(points).toHaveLength(ridden);
  expect(distanceM / ((ridden - 1) * FIX_M)).toBeCloseTo(1, 1);
});

test('a ride begun with location off is recorded once it is switched on in the shade', async () => {
  phone.locationOn = false;
  await setOff();
  await walk(
    () => tellApp('blur'),
    () => (phone.locationOn = true),
    () => tellApp('focus'),
  );
  await moveTo('background');
  await ride(20);
  await moveTo('active');
  expect((await finish()).points).toHaveLength(20);
});

test('whoever rides by ear starts, calls for help and ends the ride by double taps', async () => {
  ridden = 0;
  const { world } = server();
  world.events.consents.add(`${EVENT.race.today} 5 RACE_SAFETY`);
  signInAs(server(), 5);
  await launch(`/ride?eventId=${EVENT.race.today}&type=RACE`);
  await walk({ activate: 'Начать запись' }, { activate: 'Закрыть' });
  await ride(20);
  await walk({ activate: 'SOS: вызвать помощь' }, { activate: 'Мне нужна помощь' });
  expect(isHidden('Сообщить о происшествии')).toBe(true); // below the question
  await walk({ activate: 'Вызвать помощь' }, { activate: 'Понятно' }, { activate: 'Заблокировать экран' });
  expect(isHidden('Завершить запись')).toBe(true);
  await walk({ activate: 'Разблокировать экран' }, { activate: 'Завершить запись' }, { see: /^Финиш · / });
});

test('a full phone without a network says what saves the ride, and saves it', async () => {
  await setOff();
  await ride(20);
  phone.full = true;
  const networkIsBack = server().trouble({ cut: 'before' });
  await walk({ hold: 'Завершить запись' }, { see: /^На телефоне нет места. Освободите его/ });
  phone.full = false;
  await moveTo('background');
  await moveTo('active');
  await walk({ see: /^Нет сети — поездка сохранена на телефоне/ });
  networkIsBack();
  await moveTo('background');
  await moveTo('active');
  await walk({ see: 'Открыть поездку' });
  expect(server().world.rides.at(-1)!.points).toHaveLength(20);
  expect(takeFaults().filter((fault) => !fault.includes('ENOSPC'))).toEqual([]);
});

describe('an organiser’s track', () => {
  const { today } = EVENT.race;
  const records = () => server().world.live.recordings.get(2)?.kind;

  test.each([
    ['route', `/organizer/tracks?eventId=${today}&day=2`, /^Записать (трек|новый)$/],
    ['qualification', `/organizer/qualification?eventId=${today}`, /^(Записать трек|Перезаписать)$/],
  ])('(%s) is recorded after his press', async (kind, url, button) => {
    signInAs(server(), 2);
    await launch(url);
    await walk({ press: button }, { hold: 'Начать запись' }, { see: 'Завершить запись' });
    expect(records()).toBe(kind);
  });

  test('is not what a link can make of the next ride', async () => {
    signInAs(server(), 2);
    await launch(`/ride?target=route&eventId=${today}&day=1`);
    await walk({ hold: 'Начать запись' }, { see: /^Событие: / });
    expect(records()).toBeUndefined();
  });
});

test('a rider whose app ended during a long rest reads what goes before he deletes it', async () => {
  const before = server().world.rides.length;
  await setOff();
  await ride(20);
  const { updateActiveMeta } = require('@/recording/trackStore') as typeof import('@/recording/trackStore');
  const { progressOf, slot } = require('@/recording/state') as typeof import('@/recording/state');
  // Written, not waited for: such a rest takes hours.
  await updateActiveMeta({ cut: { ...progressOf(slot.live!), lastT: new Date().toISOString() } });
  await moveTo('background');
  await kill();

  await launch('/');
  await walk({ see: /^И всё, что проехали после перерыва/ }, { press: 'Удалить запись' }, { wait: 1000 });
  expect(phone.task).toBeNull();
  expect(server().world.rides).toHaveLength(before);
});

test('a racer whose app ends in a dead spot comes back to his race: its course, and his call for help', async () => {
  const race = EVENT.race.today;
  server().world.events.consents.add(`${race} 5 RACE_SAFETY`);
  signInAs(server(), 5);
  await launch(`/ride?eventId=${race}&type=RACE`);
  await walk(
    { hold: 'Начать запись' },
    { hold: 'SOS: вызвать помощь' },
    { press: 'Мне нужна помощь' },
    { press: 'Вызвать помощь' },
    { press: 'Понятно' },
    { see: /^Сигнал SOS отправлен/ },
  );
  ridden = 0;
  await ride(10);
  server().trouble({ cut: 'before' });
  await moveTo('background');
  await kill();

  await launch('/');
  await walk(
    () => require('expo-router').router.push('/ride'),
    { see: /^Сигнал SOS отправлен/ },
    { see: 'КП-1 Брод' },
  );
});

/*
 * Checks how a marshal gets back to his scanner and posts after the system has ended the app,
 * above all without a network. `kill` and `launch('/')` play the end and the next start, and what
 * the phone kept in between decides where the app opens. Other tests cover a rider with a single
 * post, a change of account and a change of time zone.
 */
import { screen } from '@testing-library/react-native';

import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';

import { kill, launch, moveTo, onThePhone, signInAs, whereNow } from './app';
import { phone } from './phone';
import { walk } from './steps';

const server = onThePhone();
const FINISH = `/marshal/${POINT.day1.finish}?eventId=${EVENT.race.today}`;
const POSTS = `/marshal/checkpoints?id=${EVENT.race.today}`;
const router = () => (require('expo-router') as typeof import('expo-router')).router;

test('ended by the system where there is no network, the app comes back to its open scanner, and it works', async () => {
  signInAs(server(), 3);
  await launch(FINISH);
  await walk({ see: 'ФИНИШ' });
  await kill();

  // Cut between the end and the next start, so the new app has only what the phone kept.
  const mend = server().trouble({ cut: 'before' });
  await launch('/');
  // The number is spread into single keys, '2', '0' and '2', followed by the button that bears the
  // whole of it.
  await walk(...[...'202', 'ФИНИШ #202'].map((press) => ({ press })), { see: 'ФИНИШ #202 · СОХРАНЕНО' });
  mend();

  await walk({ press: 'Назад' });
  await kill();
  await launch('/');
  expect(whereNow().url).not.toContain('marshal');
});

test.each([
  ['left his scanner by the way back', [{ press: 'Финиш гонки' }, { see: 'ФИНИШ #?' }, { press: 'Назад' }]],
  ['only looked at his posts', []],
])(
  'a marshal who has %s still finds it without a network, after the system has ended the app',
  async (_, steps) => {
    signInAs(server(), 3);
    await launch(POSTS);
    await walk({ see: 'Финиш гонки' }, { wait: 1000 }, ...steps);
    await kill();
    await launch('/');
    // With a network the start does not lead to the marshal's pages; only the next one, without
    // it, has to offer the posts.
    expect(whereNow().url).not.toContain('marshal');
    await kill();

    phone.online = false;
    const mend = server().trouble({ cut: 'before' });
    await launch('/');
    await walk(
      { see: 'КУБОК ТАГАНАЯ, 3-Й ЭТАП' },
      { press: 'Финиш гонки' },
      ...[...'202', 'ФИНИШ #202'].map((press) => ({ press })),
      { see: 'ФИНИШ #202 · СОХРАНЕНО' },
    );
    mend();
  },
);

test('who rides and stands at a single post gets to both: behind the scanner lie his posts, and there the way to the page', async () => {
  const { course } = server().world;
  // Leaves rider 37 the first checkpoint alone, whatever other posts the world gave him. It has to
  // be done before the launch, which reads them.
  for (const point of [...course.checkpoints, ...course.qualificationPoints])
    if (point.marshalId === 37 && point.id !== POINT.day1.cp1) point.marshalId = null;
  signInAs(server(), 37);
  await launch('/');
  await walk(
    () => router().push(`/event/${EVENT.race.today}`),
    { see: 'КП 1' },
    { press: 'Назад' },
    { see: 'МОИ ВЫХОДЫ НА КП' },
    { press: 'Страница события' },
  );
  await walk({ wait: 1000 });
  expect(whereNow().path).toBe(`/event/${EVENT.race.today}`);
  await walk({ see: 'Кубок Таганая, 3-й этап' });
});

test.each([
  ['for whom the system has ended the app', () => {}],
  [
    'who has signed out',
    async () => {
      await (require('@/core/session/session') as typeof import('@/core/session/session')).removeToken();
      router().replace('/auth');
    },
  ],
])('it does not come back to the scanner or the posts of another marshal, %s', async (_, leave) => {
  signInAs(server(), 3);
  await launch(FINISH);
  // `leave` runs as one of the steps, while the app is still open, so a sign-out is over before
  // the app ends.
  await walk({ see: 'ФИНИШ' }, leave, { wait: 1000 });
  await kill();
  signInAs(server(), 11);
  phone.online = false;
  const mend = server().trouble({ cut: 'before' });
  await launch('/');
  expect(whereNow().url).not.toContain('marshal');
  mend();
});

test('over the border of a time zone the journal changes its hours with the clock above it', async () => {
  signInAs(server(), 3);
  await launch(FINISH);
  await walk({ see: 'ФИНИШ' }, { wait: 1000 });
  const times = () => screen.getAllByText(/^\d\d:\d\d:\d\d$/).map(({ children }) => children.join(''));
  const before = times();
  // Kept before the spies are set, because the replacements call them: through the patched names
  // they would call themselves.
  const { getHours } = Date.prototype;
  const Formatter = Intl.DateTimeFormat;
  const zone = [
    jest.spyOn(Date.prototype, 'getHours').mockImplementation(function (this: Date) {
      // 23 becomes 1, not 25: an hour has to stay within 0 to 23.
      return (getHours.call(this) + 2) % 24;
    }),
    jest
      .spyOn(Intl, 'DateTimeFormat')
      .mockImplementation((locale) => new Formatter(locale, { timeZone: 'Asia/Omsk' })),
  ];
  await moveTo('background');
  await moveTo('active');
  const after = times();
  // Put back before the checks, so that a failed one does not leave the shifted clock to whatever
  // runs next.
  zone.forEach((spy) => spy.mockRestore());
  // An empty list would pass the next line without proving anything.
  expect(after.length).toBeGreaterThan(5);
  expect(after.filter((time) => before.includes(time))).toEqual([]);
});

import { screen } from '@testing-library/react-native';

import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';

import { kill, launch, moveTo, onThePhone, signInAs, whereNow } from './app';
import { walk } from './steps';

const server = onThePhone();
const FINISH = `/marshal/${POINT.day1.finish}?eventId=${EVENT.race.today}`;

test('ended by the system where there is no network, the app comes back to its open scanner, and it works', async () => {
  signInAs(server(), 3);
  await launch(FINISH);
  await walk({ see: 'ФИНИШ' });
  await kill();

  const mend = server().trouble({ cut: 'before' });
  await launch('/');
  await walk(...[...'202', 'ФИНИШ #202'].map((press) => ({ press })), { see: 'ФИНИШ #202 · СОХРАНЕНО' });
  mend();

  await walk({ press: 'Назад' });
  await kill();
  await launch('/');
  expect(whereNow().url).not.toContain('marshal');
});

test('it does not come back to the scanner of another marshal', async () => {
  signInAs(server(), 3);
  await launch(FINISH);
  await walk({ see: 'ФИНИШ' });
  await kill();
  signInAs(server(), 11);
  await launch('/');
  expect(whereNow().url).not.toContain('marshal');
});

test('over the border of a time zone the journal changes its hours with the clock above it', async () => {
  signInAs(server(), 3);
  await launch(FINISH);
  await walk({ see: 'ФИНИШ' }, { wait: 1000 });
  const times = () => screen.getAllByText(/^\d\d:\d\d:\d\d$/).map(({ children }) => children.join(''));
  const before = times();
  const { getHours } = Date.prototype;
  const Formatter = Intl.DateTimeFormat;
  const zone = [
    jest.spyOn(Date.prototype, 'getHours').mockImplementation(function (this: Date) {
      return (getHours.call(this) + 2) % 24;
    }),
    jest
      .spyOn(Intl, 'DateTimeFormat')
      .mockImplementation((locale) => new Formatter(locale, { timeZone: 'Asia/Omsk' })),
  ];
  await moveTo('background');
  await moveTo('active');
  const after = times();
  zone.forEach((spy) => spy.mockRestore());
  expect(after.length).toBeGreaterThan(5);
  expect(after.filter((time) => before.includes(time))).toEqual([]);
});

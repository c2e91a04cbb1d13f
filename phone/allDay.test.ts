import { screen } from '@testing-library/react-native';

import { fmtDays, mondayOf, plusDays } from '@/core/time/localDay';
import { CHAT } from '@server/world/chats';
import { EVENT } from '@server/world/events';
import { POST } from '@server/world/posts';

import { drawings, launch, moveTo, onThePhone, pass, signInAs } from './app';
import { walk } from './steps';

// The app stays open from morning to night, on a table or in a pocket.

const server = onThePhone();
beforeEach(() => signInAs(server(), 1));

const WEEK_MS = 7 * 24 * 3_600_000;
const thisWeek = () => fmtDays(mondayOf(new Date()), plusDays(mondayOf(new Date()), 6));

test.each([
  ['/', / (мин|ч) назад/],
  [`/posts/${POST.video}`, / (мин|ч) назад/],
  [`/chat/${CHAT.direct}`, /^(Сегодня|Вчера)$/],
  ['/calendar', thisWeek()],
  ['/tracks-map?layer=events', /Кубок Таганая, 3-й этап$/],
])('a week later, and without a network, %s no longer says %s', async (url, text) => {
  await launch(url);
  await walk({ see: text });
  const networkIsBack = server().trouble({ cut: 'before' });
  await moveTo('background');
  jest.setSystemTime(Date.now() + WEEK_MS);
  await moveTo('active');
  networkIsBack();
  expect(screen.queryAllByText(text)).toEqual([]);
});

test('what an organiser has typed is there in the morning', async () => {
  signInAs(server(), 2);
  await launch(`/organizer/qualification?eventId=${EVENT.race.today}`);
  await walk({ type: '17', into: 'Количество кругов' });
  await moveTo('background');
  jest.setSystemTime(Date.now() + WEEK_MS / 7);
  await moveTo('active');
  await pass(1000);
  expect(screen.getByLabelText('Количество кругов').props.value).toBe('17');
});

test('the calendar goes on to the new week also in front of the rider', async () => {
  await launch('/calendar');
  const before = thisWeek();
  await walk({ see: before });
  const sunday = plusDays(mondayOf(new Date()), 6);
  jest.setSystemTime(sunday.setHours(23, 59, 59));
  await moveTo('active');
  await walk({ see: before }, { wait: 1500 });
  expect(thisWeek()).not.toBe(before);
  await walk({ see: thisWeek() });
});

test('the dock counts anew what has come meanwhile', async () => {
  await launch('/');
  const answer = { path: '/chats/unread', status: 200 };
  server().trouble({ ...answer, body: { count: 60 }, times: 1 });
  await moveTo('background');
  await moveTo('active');
  await walk({ see: /^Общение, непрочитанных: 6\d$/ });
});

test.each([
  [1, '/chats'],
  [1, '/friends'],
  [2, `/organizer/gps-detections?eventId=${EVENT.race.today}`],
])('rider %i sees nothing drawn by the polls of %s while they bring nothing new', async (id, url) => {
  signInAs(server(), id);
  await launch(url);
  await pass(6000);
  const before = { drawings, requests: server().seen.length };
  await pass(30_000);
  expect(server().seen.length).toBeGreaterThan(before.requests);
  expect(drawings).toBe(before.drawings);
});

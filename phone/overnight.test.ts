import { screen } from '@testing-library/react-native';

import { fmtDays, mondayOf, plusDays } from '@/core/time/localDay';
import { CHAT } from '@server/world/chats';
import { POST } from '@server/world/posts';

import { launch, moveTo, onThePhone, signInAs } from './app';
import { walk } from './steps';

// The app stays open while its phone lies in a pocket, or on a night table.

const server = onThePhone();
beforeEach(() => signInAs(server(), 1));

const WEEK_MS = 7 * 24 * 3_600_000;
const thisWeek = () => fmtDays(mondayOf(new Date()), plusDays(mondayOf(new Date()), 6));

test.each([
  ['/', / (мин|ч) назад/],
  [`/posts/${POST.video}`, / (мин|ч) назад/],
  [`/chat/${CHAT.direct}`, /^(Сегодня|Вчера)$/],
  ['/calendar', thisWeek()],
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

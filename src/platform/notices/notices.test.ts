import * as Notifications from 'expo-notifications';

import { notices } from './notices';

jest.mock('expo-notifications');
const phone = jest.mocked(Notifications);
const notice = { title: 'Вы съехали с маршрута', body: 'До линии 60 метров.' };

test('a notice can be taken away again, even before it has appeared', async () => {
  const shown: string[] = [];
  phone.scheduleNotificationAsync.mockImplementation(async ({ content }) => {
    shown.push(content.title!);
    return content.title!;
  });
  phone.dismissNotificationAsync.mockImplementation(async (id) => void shown.splice(shown.indexOf(id), 1));
  const takeAway = notices.show(notice);
  expect(shown).toEqual([notice.title]);
  takeAway();
  await new Promise(process.nextTick);
  expect(shown).toEqual([]);
});

test('a phone that shows no notices disturbs nobody', async () => {
  phone.scheduleNotificationAsync.mockRejectedValue(new Error('no permission'));
  phone.dismissNotificationAsync.mockRejectedValue(new Error('not there'));
  notices.show(notice)();
  await new Promise(process.nextTick); // an unhandled rejection ends the run
});

test.each([
  [{ granted: true, canAskAgain: true }, 'granted'],
  [{ granted: false, canAskAgain: true }, 'askable'],
  [{ granted: false, canAskAgain: false }, 'refused'],
])('%j is "%s"', async (answer, permission) => {
  phone.getPermissionsAsync.mockResolvedValue(answer as Notifications.NotificationPermissionsStatus);
  expect(await notices.permission()).toBe(permission);
});

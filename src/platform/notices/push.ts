import * as PhoneInfo from 'expo-device';
import * as Notifications from 'expo-notifications';

import { PUSH_PROJECT_ID } from '@/settings';

import { type Push, type PushData, type TappedNotice } from './push.types';

const dataOf = ({ request }: Notifications.Notification): PushData => request.content.data ?? {};
const tapped = ({ notification }: Notifications.NotificationResponse): TappedNotice => ({
  id: notification.request.identifier || null,
  data: dataOf(notification),
});

export const push: Push = {
  available: PhoneInfo.isDevice,
  showWhileInFront: () =>
    Notifications.setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: true,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: true,
      }),
    }),
  openChannel: () =>
    Notifications.setNotificationChannelAsync('default', {
      name: 'Уведомления',
      importance: Notifications.AndroidImportance.HIGH,
    }),
  token: async () => (await Notifications.getExpoPushTokenAsync({ projectId: PUSH_PROJECT_ID })).data,
  leave: () => Notifications.unregisterForNotificationsAsync(),
  clearShade: () => Notifications.dismissAllNotificationsAsync(),
  setBadge: (count) => Notifications.setBadgeCountAsync(count),
  onReceived(listener) {
    Notifications.addNotificationReceivedListener((notice) => listener(dataOf(notice)));
  },
  onTapped(listener) {
    Notifications.addNotificationResponseReceivedListener((response) => listener(tapped(response)));
  },
  lastTapped() {
    const response = Notifications.getLastNotificationResponse();
    return response && tapped(response);
  },
  forgetLastTapped: () => Notifications.clearLastNotificationResponse(),
};

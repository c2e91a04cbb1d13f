import * as Notifications from 'expo-notifications';

import { type Notices } from './notices.types';

export const notices: Notices = {
  async permission() {
    const { granted, canAskAgain } = await Notifications.getPermissionsAsync();
    return granted ? 'granted' : canAskAgain ? 'askable' : 'refused';
  },
  askPermission: async () => (await Notifications.requestPermissionsAsync()).granted,
  show({ title, body, data }) {
    const shown = Notifications.scheduleNotificationAsync({
      content: { title, body, data, sound: 'default' },
      trigger: { channelId: 'default' }, // a trigger without a time: now
    }).catch(() => null);
    return () =>
      void shown
        .then((id) => (id === null ? null : Notifications.dismissNotificationAsync(id)))
        .catch(() => {});
  },
};

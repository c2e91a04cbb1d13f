import { type Notices } from './notices.types';

const PERMISSION = { granted: 'granted', default: 'askable', denied: 'refused' } as const;

export const notices: Notices = {
  permission: async () => ('Notification' in window ? PERMISSION[Notification.permission] : 'refused'),
  askPermission: async () =>
    'Notification' in window && (await Notification.requestPermission()) === 'granted',
  show({ title, body, data }) {
    try {
      const shown = new Notification(title, { body, data });
      shown.onclick = () => window.focus();
      return () => shown.close();
    } catch {
      return () => {}; // no notifications here, or only those of a service worker
    }
  },
};

import { Linking } from 'react-native';

import { showToast } from './sheets';

/** Opens a web link outside the app. Anything else is refused, and the rider is told. */
export function openExternal(url: unknown): void {
  const address = String(url ?? '').trim();
  if (/^https?:\/\//i.test(address)) {
    Linking.openURL(address).catch(() => {});
    return;
  }
  showToast({ text: 'Ссылка не открыта. Разрешены только веб-ссылки (https).', tone: 'danger' });
}

import { openOtherApp } from '@/platform/device/otherApps';
import { ROUTE_HOSTS } from '@/settings';

import { openWebAddress } from './links';

/** Hands the way by road to a navigation app; without that app, to the web map. Never rejects. */
export async function openRouteTo(app: 'navigator' | 'maps', lat: number, lng: number): Promise<void> {
  const route = `?rtext=~${lat},${lng}&rtt=auto`;
  const link =
    app === 'navigator'
      ? `yandexnavi://build_route_on_map?lat_to=${lat}&lon_to=${lng}`
      : `yandexmaps://${ROUTE_HOSTS.app}/${route}`;
  await openOtherApp(link)
    .catch(() => openWebAddress(`https://${ROUTE_HOSTS.web}/maps/${route}`))
    .catch(() => {});
}

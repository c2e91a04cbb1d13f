import { openRouteTo } from '@/core/links/routeTo';

import { openActions } from './sheets';

/** Asks which app is to lead to a point. Does nothing for a point that lacks a coordinate. */
export function buildRoute(lat: number | null | undefined, lng: number | null | undefined): void {
  if (!lat || !lng) return;
  openActions({
    title: 'Построить маршрут',
    subtitle: 'Откроется в приложении Яндекса',
    items: [
      { label: 'Яндекс Навигатор', icon: 'navigate', onPress: () => openRouteTo('navigator', lat, lng) },
      { label: 'Яндекс Карты', icon: 'location', onPress: () => openRouteTo('maps', lat, lng) },
    ],
  });
}

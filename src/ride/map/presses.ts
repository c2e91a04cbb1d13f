/*
 * Opens the sheet of actions for a pressed trail or base. Both openers only gather texts and
 * callbacks; following, saving or leaving the screen starts when the rider picks an item. A trail
 * can be followed, added to the favourites or read about, a base reached by another app or read
 * about. The unified flag chooses between wordings for a trail, and for a base it is handed on as
 * the comma setting of the distance.
 */
import { router } from 'expo-router';
import { Linking } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { haversineM, type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { DIFFS } from '@/maps/difficulty';
import { type AreaBase } from '@/maps/offline/areaLayer';
import { type TrailInfo } from '@/maps/view/types';
import { addFavourite } from '@/trails/favourites';
import { openActions, runAction } from '@/ui/sheets';

import { decC } from '../figures/tiles';
import { type Ride } from '../ride';
import { followCommunityTrack } from '../route/sources';
import { isWideTrail } from './content';

// What a press on the ride's map offers.

export function openTrail(ride: Ride, { id, title, diff, vt }: TrailInfo, unified: boolean): void {
  const done = unified ? 'Трек добавлен в избранное' : 'Трек в избранном — «Загрузить трек → Избранное»';
  openActions({
    title: title || 'Тропа',
    subtitle: dotted(
      own<{ label: string }>(DIFFS, String(diff))?.label,
      isWideTrail(vt) ? 'широкая тропа, квадроцикл' : 'тропа, мотоцикл',
    ),
    items: [
      {
        label: unified ? 'Ехать по тропе' : 'Ехать по этой тропе',
        icon: 'navigate',
        onPress: () => followCommunityTrack(ride, id),
      },
      {
        label: 'В избранное',
        icon: 'star',
        onPress: () => runAction(() => addFavourite(id), { phrase: 'добавить в избранное', done }),
      },
      {
        label: 'Подробнее о треке',
        icon: 'information-circle',
        // The cast only satisfies the router's type for paths, which does not accept one built at
        // run time; it checks nothing.
        onPress: () => router.navigate(apiPath`/track/${id}` as '/'),
      },
    ],
    cancelLabel: 'Закрыть',
  });
}

export function baseSubtitle(base: AreaBase, rider: LatLng | null, comma: boolean): string {
  // Null when either end has no place, and the subtitle is then the kind alone. Below 10 km one
  // decimal is kept, from there none: 1.11 gives 1.1, 22.2 gives 22. The test against null below
  // matters, since a rider at the base itself has 0 km, which is falsy but still a distance.
  const km = rider && isPlaced(base) ? haversineM(rider, base) / 1000 : null;
  return dotted(
    base.role === 'SERVICE' ? 'Мото-сервис' : 'База / прокат',
    km !== null && `${decC(km.toFixed(km < 10 ? 1 : 0), comma)} км от вас`,
  );
}

export function openBase(base: AreaBase, rider: LatLng | null, unified: boolean): void {
  // Latitude comes first, as geo links want it. The link holds the place twice: as the position,
  // and in q with the name in brackets, which labels the pin.
  const place = `${Number(base.lat)},${Number(base.lng)}`;
  // The phone's own navigator, which may have its maps without a network.
  const link = `geo:${place}?q=${place}(${apiPath`${base.name ?? ''}`})`;
  openActions({
    title: base.name ?? '',
    subtitle: baseSubtitle(base, rider, unified),
    items: [
      {
        label: 'Проложить маршрут',
        icon: 'navigate',
        // openURL rejects when no app takes the link; the rejection is dropped here, so nothing is
        // shown for it.
        onPress: () => void Linking.openURL(link).catch(() => {}),
      },
      {
        label: 'Подробнее о месте',
        icon: 'information-circle',
        onPress: () => router.navigate(apiPath`/provider/${base.id}` as '/'),
      },
    ],
    cancelLabel: 'Закрыть',
  });
}

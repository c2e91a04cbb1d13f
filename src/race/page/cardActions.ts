import { HUE } from '@/ui/theme';

import { type CardAction } from '../results/cards/ActionsRow';
import { type Race } from './useRace';

/** Under the rider's card: the start list, when they are in it, and the map of the area. */
export function cardActions({ ctx: { mapPack, onDownloadMap }, start, openStartList }: Race): CardAction[] {
  const map = (
    {
      none: { icon: 'map-outline', label: 'Карта локации' },
      downloading: { icon: 'map-outline', label: `${mapPack.pct}%`, color: HUE.green, disabled: true },
      done: { icon: 'cloud-done', label: 'Карта загружена', color: HUE.green },
    } as const
  )[mapPack.status];
  return [
    ...(start.entry ? [{ icon: 'list', label: 'Ведомость', onPress: openStartList } as const] : []),
    { ...map, onPress: onDownloadMap },
  ];
}

import { type EventRecord } from '@/events/records/event';
import { EVENT_TYPE_META } from '@/events/vocabulary';
import { type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { earliestFirst, type MapEvents, startsWithin30Days } from '../mapEvents';

type LayerType = { label: string; color: string; icon: IconName };

const LAYER_TYPES = (
  [
    ['RACE', 'Гонки'],
    ['TOUR', 'Туры'],
    ['TRAINING', 'Тренировки'],
    ['FRIENDLY', 'Выезды'],
    ['FESTIVAL', 'Фестивали'],
  ] as const
).map(([type, label]) => ({ ...EVENT_TYPE_META[type], type, label }));

export const layerTypeOf = (event: EventRecord): LayerType =>
  LAYER_TYPES.find(({ type }) => type === event.type) ?? { label: 'Событие', color: C.mu2, icon: 'location' };

export type EventFilter = { type: string | null; allDates: boolean };

export const listedEvents = ({ events, now }: MapEvents, { type, allDates }: EventFilter) =>
  earliestFirst(
    events.filter((event) => (!type || event.type === type) && (allDates || startsWithin30Days(event, now))),
  );

/** The types that there are, whatever the filters leave of them. */
export const typeCounts = (events: readonly EventRecord[]) =>
  LAYER_TYPES.map((one) => ({ ...one, count: events.filter(({ type }) => type === one.type).length })).filter(
    ({ count }) => count > 0,
  );

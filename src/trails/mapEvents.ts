import { useMemo } from 'react';

import { listOf, type Sent } from '@/core/api/record';
import { useToday } from '@/core/load/renewed';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';

// The events that a map's layer shows.

const DAY_MS = 86_400_000;

export const placeOfEvent = ({ locationLat, locationLng }: EventRecord): LatLng => ({
  lat: Number(locationLat),
  lng: Number(locationLng),
});

/** Those with a place that have not been over for more than a day. */
export const placedAndCurrent = (events: readonly EventRecord[], now: number): EventRecord[] =>
  events
    .filter((event) => isPlaced(placeOfEvent(event)))
    .filter(({ startDate, endDate }) => !startDate || Date.parse(endDate || startDate) >= now - DAY_MS);

export const startsWithin30Days = ({ startDate }: EventRecord, now: number): boolean =>
  !startDate || Date.parse(startDate) <= now + 30 * DAY_MS;

const startOf = ({ startDate }: EventRecord) => (startDate ? Date.parse(startDate) : Number.MIN_SAFE_INTEGER);

/** One without a date comes first. */
export const earliestFirst = (events: readonly EventRecord[]): EventRecord[] =>
  [...events].sort((a, b) => startOf(a) - startOf(b));

/** `now` is when they were read, or the last midnight: an event that is over leaves the map without a network, too. */
export type MapEvents = { events: EventRecord[]; now: number };

const FRESH_MS = 300_000;

/**
 * Read when the layer is first on. `layer` is null until then, and while it is off. A read that has failed is made up
 * for when the layer is switched on again, at the return to the screen, or by `reload`.
 */
export function useMapEvents(isOn: boolean) {
  const { data, loadedAt, loading, reload } = useApi<Sent<{ events: EventRecord[] }>>(
    isOn ? '/events?limit=300' : null,
    { maxAgeMs: FRESH_MS },
  );
  const now = Math.max(loadedAt, useToday().getTime());
  const layer = useMemo<MapEvents | null>(
    () => (data ? { events: placedAndCurrent(listOf(data.events), now), now } : null),
    [data, now],
  );
  return { layer, loading: loading && !layer, reload };
}

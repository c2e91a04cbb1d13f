import { useEffect, useState } from 'react';

import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';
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

export type MapEvents = { events: EventRecord[]; loadedAt: number };

/** Read when the layer is first on, and then kept; null until then. A failure counts as no events. */
export function useMapEvents(isOn: boolean): MapEvents | null {
  const [loaded, setLoaded] = useState<MapEvents | null>(null);
  const isWanted = isOn && !loaded;
  useEffect(() => {
    if (!isWanted) return;
    let current = true;
    void api
      .get<Sent<{ events: EventRecord[] }> | null>('/events?limit=300')
      .catch(() => null)
      .then((reply) => {
        const now = Date.now();
        if (current) setLoaded({ events: placedAndCurrent(reply?.events ?? [], now), loadedAt: now });
      });
    return () => {
      current = false;
    };
  }, [isWanted]);
  return loaded;
}

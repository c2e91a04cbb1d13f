import { useCallback, useState } from 'react';

import { usePressLock } from '@/core/load/pressLock';
import { useFocusReading } from '@/core/load/screenFocus';
import { useApi } from '@/core/load/useApi';
import { useStore } from '@/core/state/store';
import { type DayRange } from '@/core/time/localDay';

import { type EventList, type MyEventsEntry } from '../records/event';
import { LIST_AGE_MS, pagedEvents } from './pages';

export type RegionCount = { city: string; cnt: number };

const REGIONS_AGE_MS = 300_000;

export type CalendarEvents = ReturnType<typeof useEvents>;

/** All that the calendar reads from the server, with the region and the archive that the rider has asked for. */
export function useEvents(range: DayRange | null) {
  const [region, setRegion] = useState<string | null>(null);
  const [isArchiveShown, setArchiveShown] = useState(false);
  const [ahead] = useState(() => pagedEvents(false));
  const [past] = useState(() => pagedEvents(true));
  const main = useStore(ahead.state);
  const archive = useStore(past.state);
  useFocusReading(useCallback(() => ahead.read(region), [ahead, region]));

  const marked = useApi<EventList>('/events/calendar', { maxAgeMs: LIST_AGE_MS });
  const mine = useApi<EventList<MyEventsEntry>>('/events/mine', { maxAgeMs: LIST_AGE_MS });
  const regions = useApi<{ cities?: RegionCount[] | null }>('/events/cities', {
    maxAgeMs: REGIONS_AGE_MS,
    onFocus: false,
  });
  // The instants are the app's own, and go unencoded.
  const periodPath = range && `/events?from=${range[0].toISOString()}&to=${range[1].toISOString()}`;
  const period = useApi<EventList>(periodPath, { maxAgeMs: LIST_AGE_MS, onFocus: false });

  const [isReady, setReady] = useState(main.events.length > 0);
  if (!isReady && main.outcome && !marked.loading && !mine.loading) setReady(true);

  const [isRetrying, locked] = usePressLock();
  const refresh = () =>
    Promise.all([
      ahead.load(region, 0),
      marked.reload(),
      mine.reload(),
      isArchiveShown && past.load(region, 0),
    ]);

  return {
    isReady,
    main,
    archive,
    marked,
    mine,
    period,
    region,
    isArchiveShown,
    isRetrying,
    refresh,
    regions: regions.data?.cities ?? [],
    retry: () => void locked(refresh),
    loadMore: () => void (isArchiveShown ? past : ahead).loadMore(),
    pickRegion(next: string | null) {
      if (next === region) return;
      setRegion(next);
      if (isArchiveShown) void past.load(next, 0);
      else past.forget();
    },
    toggleArchive() {
      if (!isArchiveShown && !past.state.get().isLoaded) void past.load(region);
      setArchiveShown(!isArchiveShown);
    },
  };
}

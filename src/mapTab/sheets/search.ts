/*
 * Searches the map's catalogue as the rider types and acts on the result that is picked. The hook
 * turns text into grouped hits, the group table gives each hit its icon and second line, and a
 * pick ends the search, moves the camera and opens a sheet or another screen.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { sameId } from '@/core/api/record';
import { track } from '@/core/session/appEvents';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { tzOfPlace } from '@/events/dates';
import { isPlaced } from '@/geo/place';
import { type IconName } from '@/ui/Icon';

import { type MapProvider, type MapSearchResult, type SearchGroup, type SearchHit } from '../records';
import { pressed, type Tab } from '../tab';
import { eventLine, levelText, mapKm, TRAILS } from '../words';

/**
 * Counted after trimming, so a letter and a space are still too short.
 */
const SHORTEST = 2;
const PAUSE_MS = 300;

type Group = { title: string; row(hit: SearchHit): { icon: IconName; sub: string } };

/**
 * The order of the keys is the order in which `foundGroups` returns the groups.
 */
export const GROUPS: Record<SearchGroup, Group> = {
  places: {
    title: 'Места',
    row: ({ region, tracks }) => ({
      icon: 'map-outline',
      sub: dotted('Локация', region, tracks && counted(tracks, ...TRAILS)),
    }),
  },
  trails: {
    title: 'Тропы',
    row: ({ difficulty, distanceM }) => ({
      icon: 'git-branch-outline',
      sub: dotted(levelText(difficulty) || 'Тропа', distanceM && mapKm(distanceM)),
    }),
  },
  bases: {
    title: 'Базы и жильё',
    row: ({ lodging, city }) => ({
      icon: lodging ? 'bed-outline' : 'home-outline',
      sub: dotted(lodging ? 'Жильё' : 'База', city),
    }),
  },
  guides: { title: 'Гиды', row: ({ city }) => ({ icon: 'person-outline', sub: dotted('Гид', city) }) },
  events: {
    title: 'События',
    row: (hit) => ({
      icon: 'flag-outline',
      sub: dotted(eventLine({ type: hit.type, startDate: hit.start, timezone: tzOfPlace(hit) }), hit.city),
    }),
  },
};

/**
 * Groups that are missing or empty are left out; null results give an empty list.
 */
export const foundGroups = (results: MapSearchResult | null): SearchGroup[] =>
  (Object.keys(GROUPS) as SearchGroup[]).filter((group) => results?.[group]?.length);

/** Asks when the typing pauses. The last results stay until the answer to the present text has come. */
export function useSearch(text: string) {
  const query = text.trim();
  const tooShort = query.length < SHORTEST;
  // The query is kept beside its results, so that loading can be told by comparing it with the
  // present text.
  const [answer, setAnswer] = useState<{ query: string; results: MapSearchResult | null } | null>(null);
  // Set during render, so old results don't flash when the text is typed anew. The check on
  // `answer` is what ends the repeated render.
  if (tooShort && answer) setAnswer(null);

  useEffect(() => {
    if (tooShort) return;
    let current = true;
    const timer = setTimeout(async () => {
      const results = await api
        .get<MapSearchResult | null>(apiPath`/map/search?q=${query}`)
        .catch(() => null);
      // Clearing the timer can't call back a request already sent, so an answer to an earlier text
      // is dropped here.
      if (!current) return;
      // A failed request is stored as well, with null results: otherwise loading would never end
      // for this text.
      setAnswer({ query, results });
      if (results) track('map_search');
    }, PAUSE_MS);
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [query, tooShort]);

  // With an answer for "ле" and the text now "лес", the results of "ле" are returned while
  // `loading` is true.
  return { tooShort, results: answer?.results ?? null, loading: !tooShort && answer?.query !== query };
}

export function pickResult(
  tab: Tab,
  providers: readonly MapProvider[],
  group: SearchGroup,
  hit: SearchHit,
): void {
  if (!tab.state.get().searching) return; // the second tap of a double one
  tab.change({ searching: false });
  // Places are shown from further off, at zoom 11, and a pick of one does nothing more than this.
  if (isPlaced(hit)) tab.fly(hit.lat, hit.lng, group === 'places' ? 11 : 13);
  if (group === 'trails') tab.openTrail(pressed({ ...hit, title: hit.title || hit.name }));
  else if (group === 'events') router.navigate(apiPath`/event/${hit.id}`);
  else if (group !== 'places') {
    // Only a provider already loaded has the full record that the sheet needs; for others the
    // hit's id leads to their own screen.
    const p = providers.find(({ id }) => sameId(id, hit.id));
    if (p) tab.open({ kind: 'provider', p });
    else router.navigate(apiPath`/provider/${hit.id}`);
  }
}

import { useMemo, useState } from 'react';

import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { sameId } from '@/core/api/record';
import { useLoad } from '@/core/load/load';

import { aroundRider, firstFrame, type Room } from '../framing';
import { type MapEvents } from '../mapEvents';
import { type CommunityTrack, type Spot, type SpotList, type TrackList } from '../records';
import { useLastPosition } from '../useLastPosition';
import { BASE_ZOOM, baseBadge, basesOf, eventBadge, spotBadges } from './badges';
import { type EventFilter, listedEvents } from './eventLayer';
import { homeArea } from './homeArea';
import { cardsOf, communityLines, countsText, tracksOfSpot } from './lists';
import { centreOf, FIRST_VIEW, zoomOf } from './view';

type Community = { tracks: CommunityTrack[]; spots: Spot[] };

const NOTHING: Community = { tracks: [], spots: [] };

/** Without spots there is still a map of tracks. */
async function readCommunity(): Promise<Community> {
  const [tracks, spots] = await Promise.all([
    api.get<TrackList | null>('/community-tracks'),
    api.get<SpotList | null>('/spots').catch(() => null),
  ]);
  if (!tracks) throw noConnection();
  return { tracks: tracks.tracks ?? [], spots: spots?.spots ?? [] };
}

/** All that the community map shows. It is read once; each list is worked out anew only when its own inputs change. */
export function useCommunityMap(layer: MapEvents | null, filter: EventFilter, room: Room) {
  const load = useLoad<Community>('community', async (show) => show(await readCommunity()));
  const { tracks, spots } = load.data ?? NOTHING;
  const position = useLastPosition();
  const [view, setView] = useState(FIRST_VIEW);
  const { focusedSpot, highlighted } = view;
  const zoom = zoomOf(view);
  const centre = centreOf(view);

  const home = useMemo(() => homeArea(spots), [spots]);
  const bases = useMemo(() => basesOf(spots), [spots]);
  if (!view.target && position !== undefined) {
    const atHome = spots.filter((spot) => !home.awaySpots.includes(spot));
    const lost = load.error && position ? aroundRider(position) : null;
    const first = spots.length ? firstFrame({ spots, atHome, others: bases, rider: position, room }) : lost;
    if (first) setView({ ...view, target: { ...first, animate: false } });
  }

  const focused = spots.find(({ id }) => sameId(id, focusedSpot));
  const events = useMemo(() => (layer ? listedEvents(layer, filter) : []), [layer, filter]);
  const spotTracks = useMemo(() => tracksOfSpot(tracks, focused), [tracks, focused]);
  const lines = useMemo(() => communityLines(tracks, highlighted), [tracks, highlighted]);
  const badges = useMemo(
    () => [
      ...spotBadges(spots, zoom, focusedSpot),
      ...(zoom >= BASE_ZOOM ? bases.map(baseBadge) : []),
      ...events.map(eventBadge),
    ],
    [spots, zoom, focusedSpot, bases, events],
  );
  const cards = useMemo(
    () => cardsOf({ events, bases, tracks }, spotTracks, centre, zoom),
    [events, bases, tracks, spotTracks, centre, zoom],
  );

  const counts = countsText({
    events: layer ? events.length : undefined,
    tracks: spotTracks.length,
    spots: spots.length,
    isAtSpot: Boolean(focused),
  });
  return { load, view, setView, ...home, focused, events, lines, badges, cards, counts };
}

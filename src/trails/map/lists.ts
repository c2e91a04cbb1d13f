import { type Id, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { type EventRecord } from '@/events/records/event';
import { haversineM, type LatLng } from '@/geo/distance';
import { type MapLine } from '@/maps/view/types';
import { C } from '@/ui/theme';

import { hasCentre } from '../framing';
import { placeOfEvent } from '../mapEvents';
import { type CommunityTrack, type Spot } from '../records';
import { tracksText } from '../words';
import { type Base, BASE_ZOOM } from './badges';

// The lines on the community map, the cards below it, and the counts above it.

const SPOT_RADIUS_M = 8000;
const MOST_EVENT_CARDS = 15;
/** Of 256-pixel tiles, at the equator and zoom 0. */
const TILE_METRES_A_PIXEL = 156_543;
const VIEW_PIXELS = 900;
const DIMMED = 'rgba(90,96,112,0.55)';

/** This map's own scale, from green to red. */
const LEVEL_COLORS: Record<string, string> = { 1: '#22c55e', 2: C.gold, 3: C.acc, 4: C.red };
export const levelColor = ({ difficulty }: CommunityTrack) => own(LEVEL_COLORS, String(difficulty));

export const communityLines = (tracks: readonly CommunityTrack[], highlighted: Id | null): MapLine[] =>
  tracks.flatMap((track) => {
    const points = [track.points, track.preview].find((line) => line && line.length > 1);
    const isDimmed = highlighted !== null && !sameId(track.id, highlighted);
    return points
      ? { id: String(track.id), points, color: isDimmed ? DIMMED : (levelColor(track) ?? C.acc) }
      : [];
  });

const isWithin = (centre: LatLng, metres: number) => (point?: LatLng | null) =>
  Boolean(point && haversineM(centre, point) <= metres);

/** All of them, unless a spot is in focus. */
export function tracksOfSpot(tracks: CommunityTrack[], spot: Spot | undefined): CommunityTrack[] {
  if (!spot || !hasCentre(spot)) return tracks;
  const isAtSpot = isWithin(spot.center, SPOT_RADIUS_M);
  return tracks.filter(({ start }) => isAtSpot(start));
}

export type Card = { key: string } & ({ event: EventRecord } | { base: Base } | { track: CommunityTrack });

type Listed = { events: EventRecord[]; bases: Base[]; tracks: CommunityTrack[] };

function inView({ events, bases, tracks }: Listed, centre: LatLng, zoom: number): Listed {
  const metresAPixel = (TILE_METRES_A_PIXEL * Math.cos((centre.lat * Math.PI) / 180)) / 2 ** zoom;
  const isSeen = isWithin(centre, metresAPixel * VIEW_PIXELS);
  return {
    events: events.filter((event) => isSeen(placeOfEvent(event))),
    bases: bases.filter(isSeen),
    tracks: tracks.filter(({ start }) => isSeen(start)),
  };
}

/** From near, what lies around the centre; from afar, all events and the tracks of the spot. */
export function cardsOf(
  all: Listed,
  spotTracks: CommunityTrack[],
  centre: LatLng | null,
  zoom: number,
): Card[] {
  const { events, bases, tracks } =
    centre && zoom >= BASE_ZOOM ? inView(all, centre, zoom) : { ...all, bases: [], tracks: spotTracks };
  return [
    ...events.slice(0, MOST_EVENT_CARDS).map((event) => ({ key: `event ${event.id}`, event })),
    ...bases.map((base) => ({ key: `base ${base.id}`, base })),
    ...tracks.map((track) => ({ key: `track ${track.id}`, track })),
  ];
}

type Counts = { events?: number; tracks: number; spots: number; isAtSpot: boolean };

export const countsText = ({ events, tracks, spots, isAtSpot }: Counts): string =>
  dotted(
    events !== undefined && `${events} ${plural(events, 'событие', 'события', 'событий')}`,
    isAtSpot ? `${tracksText(tracks)} на локации` : tracksText(tracks),
    !isAtSpot && `${spots} ${plural(spots, 'спот', 'спота', 'спотов')}`,
  );

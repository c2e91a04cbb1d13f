/*
 * Turns riding locations, places and events into the badges drawn on the map at a given zoom. Each
 * kind is filtered and ordered first, because the order decides which item leads a cluster, then
 * clustered and mapped to a badge for a single item or a group. Layer switches act on places and
 * riding locations here, while events arrive already chosen. badgesOf joins the three, moving
 * riding locations clear of the rest.
 */
import { own } from '@/core/ownKey';
import { initials } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { startDay } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { EVENT_TYPE_META, type TypeMeta } from '@/events/vocabulary';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { type MapSpotBadge } from '@/maps/view/types';
import { type CentredSpot, hasCentre } from '@/trails/framing';
import { earliestFirst, placeOfEvent } from '@/trails/mapEvents';
import { type Spot } from '@/trails/records';
import { C } from '@/ui/theme';

import { type MapLayers } from '../choice';
import { baseIcon, KIND_ORDER, KINDS, onTypes, type PlaceKind } from '../places';
import { type MapProvider } from '../records';
import { EVENTS, type Forms, PLACES } from '../words';
import { type Cluster, clusters, keptClear } from './clusters';

/** From here on the trails themselves stand in place of their riding locations. */
export const TRAILS_ZOOM = 10;

/**
 * The forms for one, few and many, in the order counted takes them: 2 races give '2 гонки'.
 */
const EVENT_TYPE_PLURALS: Record<string, Forms> = {
  RACE: ['гонка', 'гонки', 'гонок'],
  TOUR: ['тур', 'тура', 'туров'],
  TRAINING: ['тренировка', 'тренировки', 'тренировок'],
  FRIENDLY: ['выезд', 'выезда', 'выездов'],
  FESTIVAL: ['фестиваль', 'фестиваля', 'фестивалей'],
};

export type PlacedProvider = MapProvider & LatLng;

/** With what it stands for: one of the five. */
export type Badge = MapSpotBadge &
  LatLng & {
    group?: [CentredSpot, ...CentredSpot[]];
    provider?: MapProvider;
    pGroup?: PlacedProvider[];
    event?: EventRecord;
    evGroup?: EventRecord[];
  };

/**
 * A location without a number of trails adds 0, and an empty list gives 0.
 */
export const trailCount = (spots: readonly Spot[]): number =>
  spots.reduce((sum, { tracks }) => sum + (tracks ?? 0), 0);

function spotBadges(spots: readonly Spot[], zoom: number): Badge[] {
  // Locations with no trails are dropped, which is what makes the non-null assertions in the sort
  // hold. The richest comes first and so leads its cluster. The sort works on the filtered copy,
  // leaving the caller's list as it was.
  const pins = spots
    .filter(hasCentre)
    .filter(({ tracks }) => tracks)
    .sort((a, b) => b.tracks! - a.tracks!)
    .map((item) => ({ ...item.center, item }));
  // The id joins the leading location and the number of members, as in cl:1:2. A pin belongs to
  // one cluster, so two clusters cannot share a leader and thus an id.
  return clusters(pins, zoom).map(({ members, lat, lng }) => ({
    id: `cl:${members[0].id}:${members.length}`,
    name: members.length > 1 ? counted(members.length, ...PLACES) : members[0].name,
    sq: 'count',
    color: C.acc,
    count: trailCount(members),
    group: members,
    lat,
    lng,
  }));
}

function eventBadges(events: readonly EventRecord[], zoom: number): Badge[] {
  // Sorted before clustering, so the first member is the earliest and supplies the group's id. The
  // class keeps events of different types apart even at the same point.
  const pins = earliestFirst(events)
    .map((item) => ({ ...placeOfEvent(item), item, class: item.type }))
    .filter(isPlaced);
  return clusters(pins, zoom).map(({ members, lat, lng }) => {
    const [event] = members;
    // own keeps a type such as 'constructor' from finding an inherited property; a type without an
    // entry takes the muted colour and the flag.
    const { color = C.mu2, icon = 'flag' } = own<TypeMeta>(EVENT_TYPE_META, event.type) ?? {};
    const look = { sq: 'event', color, icon, lat, lng } as const;
    if (members.length === 1) {
      return {
        ...look,
        id: `ev:${event.id}@${zoom}`,
        name: event.title,
        date: startDay(event),
        event,
      };
    }
    // A type with no plural forms of its own falls back to the general words for events.
    const name = counted(members.length, ...(own(EVENT_TYPE_PLURALS, event.type) ?? EVENTS));
    // The counted name also fills date, so a group carries '2 гонки' where a single event carries
    // its day.
    return { ...look, id: `evg:${event.id}:${members.length}@${zoom}`, name, date: name, evGroup: members };
  });
}

type Visible = { place: PlacedProvider; kinds: PlaceKind[] };

/**
 * Lists the kinds found among the members other than the drawn one, each once and in KIND_ORDER,
 * however many members share it. A base grouped with a base that has lodging gets one lodging
 * corner.
 */
const cornersOf = (members: readonly Visible[], drawnAs: PlaceKind) =>
  KIND_ORDER.filter((key) => key !== drawnAs && members.some(({ kinds }) => kinds.includes(key))).map(
    (key) => ({
      key,
      color: KINDS[key].color,
    }),
  );

/**
 * An avatar outranks the rest; without one a guide gets initials, as 'РГ' for 'Руслан Галеев', and
 * other kinds an icon. Only single places use this, since groups show a count.
 */
function faceOf(place: MapProvider, kind: PlaceKind): Partial<Badge> {
  if (place.avatarUrl) return { sq: 'avatar', avatar: place.avatarUrl };
  if (kind === 'guide') return { sq: 'initials', text: initials(place.name) };
  return { sq: 'icon', icon: kind === 'base' ? baseIcon(place) : KINDS[kind].icon };
}

function placeBadge({ members, lat, lng }: Cluster<Visible>, zoom: number): Badge {
  const [{ place, kinds }] = members;
  // Not undefined, because placeBadges drops places without a visible kind before clustering.
  const kind = kinds[0]!;
  const count = members.length;
  const { color, forms } = KINDS[kind];
  const corners = cornersOf(members, kind);
  if (count === 1) {
    const id = `${kind === 'guide' ? 'pg' : 'pb'}:${place.id}`;
    return { ...faceOf(place, kind), id, name: place.name, provider: place, color, corners, lat, lng };
  }
  // The id names the kind, the first member, the count and the zoom: pgr:base:1:2@9 is two bases
  // led by place 1 at zoom 9.
  return {
    id: `pgr:${kind}:${place.id}:${count}@${zoom}`,
    sq: kind === 'guide' ? 'count' : 'num',
    name: counted(count, ...forms),
    pGroup: members.map((member) => member.place),
    count,
    color,
    corners,
    lat,
    lng,
  };
}

function placeBadges(providers: readonly MapProvider[], layers: MapLayers, zoom: number): Badge[] {
  const pins = providers
    .filter(isPlaced)
    .map((place) => {
      // Only kinds whose layer is on are returned. The first is both the look and the cluster
      // class; an empty list leaves the class undefined, and the filter below removes the place.
      const kinds = onTypes(place, layers);
      return { lat: place.lat, lng: place.lng, item: { place, kinds }, class: kinds[0] };
    })
    .filter((pin) => pin.class);
  return clusters(pins, zoom).map((cluster) => placeBadge(cluster, zoom));
}

export type Pinned = {
  spots: readonly Spot[];
  providers: readonly MapProvider[];
  /** Those that are shown. */
  events: readonly EventRecord[];
};

export function badgesOf({ spots, providers, events }: Pinned, layers: MapLayers, zoom: number): Badge[] {
  // Events and places are worked out first, since the riding locations have to be kept clear of
  // their final positions.
  const ofEvents = eventBadges(events, zoom);
  const ofPlaces = placeBadges(providers, layers, zoom);
  // The comparison is strict: at zoom 10 exactly there are no riding locations any more, even with
  // the layer on.
  const ofSpots = layers.trails && zoom < TRAILS_ZOOM ? spotBadges(spots, zoom) : [];
  return [...keptClear(ofSpots, [...ofEvents, ...ofPlaces], zoom), ...ofPlaces, ...ofEvents];
}

/*
 * Turns trails, markers, badges, riders and single points into the `MapPin` objects that the map
 * surface draws. Each builder sets an id with a prefix of its own kind, so equal numbers from
 * different lists do not clash, a level from `LEVEL`, and a ready view. Markers, badges and riders
 * without a place are dropped first. `ownPin` subtracts the map's bearing from the heading and
 * brings the result into 0 to 360: heading 10 on bearing 350 gives 20.
 */
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { type LngLat, type MapPin } from '@/platform/map/surface.types';

import { diamondLabel } from './badges/diamond';
import { DiamondBadge } from './badges/DiamondBadge';
import { PlacePill, SpotPill } from './badges/PillBadge';
import { markerName } from './markerName';
import { MarkerIcon } from './pins/MarkerIcon';
import { OwnPosition, SelectedPoint, TrailSign } from './pins/points';
import { RiderMarker } from './pins/RiderMarker';
import { type Card, riderTag } from './riders';
import { type TrailIcon } from './trails';
import { type LivePosition, type MapMarker, type MapSpotBadge, type TrailInfo } from './types';

// The markers of a map. Later kinds cover earlier ones.
const LEVEL = { trail: 1, marker: 2, badge: 3, selected: 4, rider: 5, own: 6 };

/**
 * The map wants longitude first, the app's own points name their fields. Pins get their place
 * through here so that the order is swapped once.
 */
const placeOf = ({ lat, lng }: LatLng): LngLat => [lng, lat];

/**
 * The icon's place is `at`, chosen apart from the trail itself, and it is not checked with
 * `isPlaced` here.
 */
export const trailPins = (icons: readonly TrailIcon[], onPress: (trail: TrailInfo) => void): MapPin[] =>
  icons.map(({ trail, at }) => ({
    id: `trail-ic-${trail.id}`,
    at: placeOf(at),
    level: LEVEL.trail,
    label: trail.title || 'Тропа',
    view: <TrailSign kind={trail.kind} vehicle={trail.vt} />,
    onPress: () => onPress(trail),
  }));

/** A following map shows the rider's own position by itself, so the owner's pin for it is left out. */
export const markerPins = (
  markers: readonly MapMarker[],
  { follows, heading }: { follows: boolean; heading: number | null },
  onPress: (marker: MapMarker) => void,
): MapPin[] =>
  markers
    .filter(isPlaced)
    .filter(({ type }) => !(follows && type === 'POS'))
    .map((marker) => ({
      id: `cp-${marker.id}`,
      at: placeOf(marker),
      level: LEVEL.marker,
      label: markerName(marker),
      view: (
        <MarkerIcon
          type={marker.type ?? ''}
          icon={marker.icon}
          color={marker.classColor || '#3b82f6'}
          order={marker.order}
          // The glyphs that turn point to the north-east by themselves.
          turn={marker.rotatable && heading !== null ? heading - 45 : 0}
        />
      ),
      onPress: () => onPress(marker),
    }));

/**
 * Five decimals of a degree are about a metre on the ground.
 */
export const markerCard = (marker: MapMarker): Card => ({
  title: markerName(marker),
  sub: marker.marshalName ? `👤 ${marker.marshalName}` : undefined,
  coords: `${marker.lat?.toFixed(5)}, ${marker.lng?.toFixed(5)}`,
});

/**
 * Generic so that `onPress` hands back the caller's own badge type with all its extra fields.
 */
export const badgePins = <Badge extends MapSpotBadge>(
  badges: readonly Badge[],
  onPress: (badge: Badge) => void,
): MapPin[] =>
  badges.filter(isPlaced).map((badge) => {
    // Events and bases are places: they get the pill that hangs from its top, whatever `sq` says.
    // Of the rest, a badge with `sq` is a diamond and one without is a spot pill.
    const isPlace = badge.kind === 'event' || badge.kind === 'base';
    const isDiamond = !isPlace && Boolean(badge.sq);
    // The capital letter is needed: JSX would read a lower-case name as a built-in element.
    const Badge = isPlace ? PlacePill : isDiamond ? DiamondBadge : SpotPill;
    return {
      // Providers and spots are numbered apart: a base may have the id of a spot.
      id: `${badge.kind === 'base' ? 'base' : 'spot'}-${badge.id}`,
      at: placeOf(badge),
      anchor: isPlace ? 'top' : 'center',
      level: LEVEL.badge,
      label: isDiamond ? diamondLabel(badge) : [badge.date, badge.name].filter(Boolean).join(', '),
      view: <Badge badge={badge} />,
      onPress: () => onPress(badge),
    };
  });

/**
 * The label is the same `riderTag` that `RiderMarker` prints below the face, so what is read out
 * matches what is seen.
 */
export const riderPins = (
  riders: readonly LivePosition[],
  onPress: (rider: LivePosition) => void,
): MapPin[] =>
  riders.filter(isPlaced).map((rider) => ({
    id: `rider-${rider.subject_id}`,
    at: placeOf(rider),
    level: LEVEL.rider,
    label: riderTag(rider),
    view: <RiderMarker rider={rider} />,
    onPress: () => onPress(rider),
  }));

/**
 * The id is fixed because one point is selected at a time; a new choice moves this pin. It has no
 * `onPress`.
 */
export const selectedPin = (point: LatLng): MapPin => ({
  id: 'sel',
  at: placeOf(point),
  level: LEVEL.selected,
  label: 'Выбранная точка',
  view: <SelectedPoint />,
});

/** The arrow points where the rider looks, also on a map that is turned. */
export const ownPin = (position: LatLng, heading: number | null, mapBearing: number): MapPin => ({
  id: 'pos-me',
  at: placeOf(position),
  level: LEVEL.own,
  view: <OwnPosition turn={heading === null ? null : (((heading - mapBearing) % 360) + 360) % 360} />,
});

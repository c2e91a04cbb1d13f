import { type ReactElement } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';

import { type LatLng } from '@/geo/distance';
import { type Box, type LngLat, type Padding } from '@/platform/map/surface.types';
import { type IconName } from '@/ui/Icon';
import { type ExtraIconName } from '@/ui/icons/ExtraIcon';

/** A point of a track, recorded or drawn. */
export type MapPoint = {
  lat: number;
  lng: number;
  /** Metres above the sea. */
  ele?: number | null;
  /** The first point after a break: the rider paused, or the phone lost its position. */
  brk?: 'pause' | 'lost' | null;
};

/** A line over the map: a track, a route, or a piece of a community trail. */
export type MapLine = {
  id: string;
  /** A trail may come with the place of its icon alone. */
  points?: readonly MapPoint[] | null;
  color?: string;
  /** Pixels. */
  width?: number;
  /** The colour of an edge around the line. */
  casing?: string;
  dashed?: boolean;
  /** A solid line that covers the dashed ones. */
  onTop?: boolean;
  /** Makes it a piece of a trail, with the trail's own look: "wide" carries a quad. */
  trail?: 'wide' | 'thin';
  /** The trail that the piece belongs to; its own id by default. */
  trailId?: string | number;
  title?: string | null;
  difficulty?: number | null;
  vehicleType?: string | null;
  /** Where the trail's icon stands when no piece of it is near. */
  iconAt?: LatLng | null;
  /** Left out when the map shows the whole route with the rider. */
  overviewSkip?: boolean;
};

/** What a press on a trail tells. */
export type TrailInfo = { kind: 'wide' | 'thin'; id: string; title: string; diff: number; vt: string };

export type MapMarker = {
  id: string | number;
  /** "POS" is the rider's own position; "START", "FINISH"; any other is a numbered pin. */
  type?: string;
  name?: string | null;
  lat?: number | null;
  lng?: number | null;
  /** The number on a numbered pin. */
  order?: number | null;
  classColor?: string | null;
  icon?: IconName;
  /** The pin turns with the rider's heading. */
  rotatable?: boolean;
  marshalName?: string | null;
  overviewSkip?: boolean;
};

export type BadgeCorner = 'lodging' | 'service' | 'guide' | 'base';

/** A place, or a group of places. Callers add what they want to find again at the press. */
export type MapSpotBadge = {
  id: string | number;
  lat?: number | null;
  lng?: number | null;
  name?: string | null;
  kind?: 'event' | 'base' | (string & {});
  /** What a diamond badge holds. Without it the badge is a pill. */
  sq?: 'count' | 'num' | 'initials' | 'event' | 'avatar' | 'icon' | null;
  date?: string | null;
  color?: string;
  /** Of the general set on pills and "event" diamonds, of the places' set on "icon" diamonds. */
  icon?: IconName | ExtraIconName;
  count?: number | null;
  compact?: boolean;
  avatar?: string | null;
  /** The letters of an "initials" diamond. */
  text?: string | null;
  corners?: readonly { key: BadgeCorner; color: string }[];
  /** The riding locations that the badge stands for: its count is one of trails. */
  group?: unknown;
};

/** Another rider, as the server reports it. */
export type LivePosition = {
  subject_id: string | number;
  lat?: number | null;
  lng?: number | null;
  rider_name?: string | null;
  start_number?: string | number | null;
  avatarUrl?: string | null;
  /** false once the phone has lost its connection. */
  online?: boolean | null;
  /** Seconds since the position was measured. */
  age_sec?: number | null;
  /** 1 moving, 0 stopped. */
  mv?: number | null;
  /** Metres per second. */
  speed?: number | null;
  /** Minutes. */
  stop_min?: number | null;
  /** "active" while the rider looks at the app. */
  app_state?: string | null;
};

export type OstraMapProps<Badge extends MapSpotBadge = MapSpotBadge> = {
  checkpoints?: readonly MapMarker[];
  /** The main track. */
  gpxPoints?: readonly MapPoint[] | null;
  gpxTracks?: readonly MapLine[] | null;
  riders?: readonly LivePosition[];
  spotBadges?: readonly Badge[];
  selectedPoint?: { lat?: number | null; lng?: number | null } | null;
  /** A press on the map chooses a point. */
  selectMode?: boolean;
  onMapPress?: (point: LatLng) => void;
  onCheckpointPress?: (marker: MapMarker) => void;
  onTrailPress?: (trail: TrailInfo) => void;
  onSpotPress?: (badge: Badge) => void;

  initialRegion?: { lat: number; lng: number; zoom?: number; animate?: boolean } | null;
  /** Each new key moves the camera to the box. */
  focusBounds?: { bounds: Box; key: string | number; padding?: Partial<Padding> } | null;
  /** The whole route with the rider. */
  overviewMode?: boolean;
  /** The camera follows `recenterTo`. */
  manualCamera?: boolean;
  recenterTo?: { lat?: number | null; lng?: number | null } | null;
  /** While following, the map turns so that `bearing` points up. */
  headingUp?: boolean;
  /** Degrees. */
  bearing?: number | null;
  /** Where the rider looks, in degrees. */
  heading?: number | null;
  /** Pixels of the map that the caller's panel covers. */
  followPadBottom?: number;
  /** Each new value other than 0 brings the camera back to the rider, at its first zoom. */
  followResetKey?: string | number | null;
  userDrifted?: boolean;
  onUserDrift?: () => void;
  onUserResume?: () => void;

  /** Shows the own position as an arrow instead of a dot. */
  posMarker?: boolean;
  showUserLocation?: boolean;
  onLocatePress?: () => void;

  /** A style document or its address. */
  mapStyle?: string | object | null;
  /** An event's or an area's offline pack. */
  offlineKey?: string | null;
  /** A PMTiles address. */
  satUrl?: string | null;
  theme?: 'light' | 'dark';
  on3DPress?: () => void;
  onSatPress?: () => void;
  onZoomChange?: (zoom: number, center: LngLat) => void;

  hideControls?: boolean;
  /** The screen itself says that the map is loading. */
  hideLoading?: boolean;
  bigControls?: boolean;
  controlsTop?: ReactElement | null;
  noFit?: boolean;
  bottomInset?: number;
  /** Without effect: the map shows no compass. */
  showCompass?: boolean;
  /** Without effect: `heading` turns the arrow. */
  posArrowRot?: number;
  style?: StyleProp<ViewStyle>;
};

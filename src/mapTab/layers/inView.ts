/*
 * Works out which trails, places and events lie around the middle of the map and puts the counts
 * into words. inViewLists estimates the visible window from centre and zoom, then sorts what falls
 * in it into one list per layer. filledLists and peekText read that result, and both accept the
 * null it gives when there is no window to speak of.
 */
import { type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { type EventRecord } from '@/events/records/event';
import { crosses } from '@/geo/bounds';
import { type LatLng } from '@/geo/distance';
import { isPlaced, METRES_A_DEGREE } from '@/geo/place';
import { type AreaTrail } from '@/maps/offline/areaLayer';
import { type Box } from '@/platform/map/surface.types';
import { piecesOf } from '@/ride/map/content';
import { placeOfEvent } from '@/trails/mapEvents';
import { type Spot } from '@/trails/records';

import { LAYER_KEYS, type LayerKey, type MapLayers } from '../choice';
import { KINDS, onTypes, type PlaceKind } from '../places';
import { type MapProvider } from '../records';
import { EVENTS, type Forms, PLACES, TRAILS } from '../words';
import { type Pinned, trailCount, TRAILS_ZOOM } from './badges';

// What lies around the middle of the map, and how the peek bar counts it.

const LISTS_FROM_ZOOM = 8;
/** Metres under a pixel at the equator, with the whole world in 512 of them. */
const WORLD_PIXEL_M = 78_271.5;
/**
 * Half the assumed window, not the measured screen: 400 by 600 pixels on whatever device.
 */
const HALF_HEIGHT_PX = 300;
const HALF_WIDTH_PX = 200;

export type InViewLists = Record<'bases' | 'lodging' | 'service' | 'guides', MapProvider[]> & {
  trails: AreaTrail[];
  events: EventRecord[];
};

/** `trails` are those that the layer and the vehicle leave. */
type Around = Omit<Pinned, 'spots'> & { trails: readonly AreaTrail[] };

export function inViewLists(
  { trails, providers, events }: Around,
  layers: MapLayers,
  centre: LatLng | null,
  zoom: number,
): InViewLists | null {
  // Null differs from empty lists: peekText then counts all the spots it is given instead of the
  // window.
  if (!centre || zoom < LISTS_FROM_ZOOM) return null;
  const across = Math.cos((centre.lat * Math.PI) / 180);
  // Degrees of latitude under one pixel. At zoom 8 on the equator a pixel is 78271.5 / 256, about
  // 305.7 m, so the window reaches 91.7 km up; at latitude 60 the cosine halves both.
  const pixel = (WORLD_PIXEL_M * across) / 2 ** zoom / METRES_A_DEGREE;
  // A degree of longitude shrinks with the cosine, so the sideways reach is divided by it to stay
  // 200 pixels.
  const [up, aside] = [pixel * HALF_HEIGHT_PX, (pixel * HALF_WIDTH_PX) / across];
  const view: Box = [centre.lng - aside, centre.lat - up, centre.lng + aside, centre.lat + up];
  const isSeen = (point?: Sent<LatLng> | null) => isPlaced(point) && crosses([point], view);
  // A trail whose icon lies outside still counts if one of its pieces crosses the window.
  const isTrailSeen = (trail: AreaTrail) =>
    isSeen(trail.icon) || piecesOf(trail).some((piece) => crosses(piece, view));
  const seen = providers.filter(isSeen);
  // A place of several kinds goes into several lists; onTypes drops the kinds whose layer is off.
  const ofKind = (kind: PlaceKind) => seen.filter((place) => onTypes(place, layers).includes(kind));
  return {
    trails: zoom >= TRAILS_ZOOM ? trails.filter(isTrailSeen) : [],
    bases: ofKind('base'),
    lodging: ofKind('lodging'),
    service: ofKind('service'),
    // A guide lives in town, and works where the trails are.
    guides: layers.guides
      ? providers.filter((one) => one.guide && (isSeen(one) || one.spots?.some(isSeen)))
      : [],
    events: events.filter((event) => isSeen(placeOfEvent(event))),
  };
}

/**
 * Keeps the order of LAYER_KEYS. Null gives an empty list, since an undefined length is falsy.
 */
export const filledLists = (lists: InViewLists | null): LayerKey[] =>
  LAYER_KEYS.filter((key) => lists?.[key].length);

const FORMS: Record<LayerKey, Forms> = {
  trails: TRAILS,
  bases: KINDS.base.forms,
  lodging: KINDS.lodging.forms,
  service: KINDS.service.forms,
  guides: KINDS.guide.forms,
  events: EVENTS,
};

export function peekText(lists: InViewLists | null, spots: readonly Spot[], zoom: number): string {
  if (!lists)
    return `Тропы райдеров: ${trailCount(spots)} · ${counted(spots.length, ...PLACES)}. Приблизьте карту`;
  const counts = filledLists(lists).map((key) => counted(lists[key].length, ...FORMS[key]));
  if (counts.length) return `В области карты: ${dotted(...counts)}`;
  // Trails are listed from TRAILS_ZOOM on, so below it an empty window may still hold some.
  return zoom < TRAILS_ZOOM ? 'Приблизьте карту, чтобы увидеть тропы' : 'В области карты ничего нет';
}

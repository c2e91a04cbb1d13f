import { type Id, sameId } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';

import { type Frame, frameOfSpots } from '../framing';
import { type Badge } from './badges';

// What the rider has chosen on the map, and where its camera is.

export type View = {
  /** Where the camera was last sent. */
  target: (Frame & { animate: boolean }) | null;
  /** What the map last reported, or was sent to. */
  zoom: number | null;
  centre: LatLng | null;
  focusedSpot: Id | null;
  highlighted: Id | null;
};

export const FIRST_VIEW: View = {
  target: null,
  zoom: null,
  centre: null,
  focusedSpot: null,
  highlighted: null,
};

const SPOT_ZOOM = 10.5;
const CLUSTER_APART_ZOOM = 6.4;
/** The map moves when its target changes: to return to the same one, it must differ by a hair. */
const HAIR = 1e-9;

export const zoomOf = ({ zoom, target }: View): number => zoom ?? target?.zoom ?? 4;
export const centreOf = ({ centre, target }: View): LatLng | null => centre ?? target;

export function flyTo(view: View, frame: Frame): View {
  const lat = frame.lat === view.target?.lat ? frame.lat + HAIR : frame.lat;
  return { ...view, target: { ...frame, lat, animate: true } };
}

/** The same view when nothing has changed: then nothing is drawn anew. */
export function reported(view: View, { zoom, lat, lng }: Frame): View {
  const stays = lat === view.centre?.lat && lng === view.centre.lng;
  if (stays && zoom === view.zoom) return view;
  return { ...view, zoom, centre: stays ? view.centre : { lat, lng } };
}

/** After a tap on a spot or on a cluster of them. */
export function flyToSpot(view: View, badge: Badge): View {
  if (badge.group && badge.group.length > 1) {
    const frame = frameOfSpots(badge.group);
    const zoom = Math.max(frame.zoom, CLUSTER_APART_ZOOM);
    return { ...flyTo(view, { ...frame, zoom }), zoom };
  }
  if (!isPlaced(badge)) return view;
  const centre = { lat: badge.lat, lng: badge.lng };
  return {
    ...flyTo(view, { ...centre, zoom: SPOT_ZOOM }),
    zoom: SPOT_ZOOM,
    centre,
    focusedSpot: badge.group?.[0]?.id ?? badge.id,
    highlighted: null,
  };
}

export const overview = (view: View, home: Frame | null): View => ({
  ...(home ? flyTo(view, home) : view),
  focusedSpot: null,
  highlighted: null,
});

export const toggleHighlight = (view: View, id: Id): View => ({
  ...view,
  highlighted: sameId(view.highlighted, id) ? null : id,
});

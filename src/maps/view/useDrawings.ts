/*
 * Builds the list of drawings that lie over the map. Tracks, trails and the relief band are worked
 * out under separate memos, and useDrawing then wraps each result with its layers, so a new user
 * position leaves the other drawings as they were.
 */
import { type Feature } from 'geojson';
import { useMemo } from 'react';

import { type LatLng } from '@/geo/distance';
import { type MapDrawing } from '@/platform/map/surface.types';

import { collection, feature } from './features';
import { BAND_LAYERS, DASHED_LAYERS, MAIN_LAYERS, SOLID_LAYERS, TRAIL_LAYERS, USER_LAYERS } from './layers';
import { elevationBand } from './relief';
import { trackFeatures } from './trackFeatures';
import { trailFeatures } from './trails';
import { type MapLine, type MapPoint } from './types';

const TRAIL_PRESS_PX = 12;

type Content = {
  tracks: readonly MapLine[];
  main: readonly MapPoint[];
  relief: boolean;
  /** Drawn as a dot. */
  user: LatLng | null;
};

/** The lines over the map, from the bottom. Each keeps its identity until its own points change. */
export function useDrawings({ tracks, main, relief, user }: Content): MapDrawing[] {
  // The memos compare arrays by identity: a caller that passes a new array on every render makes
  // them run every time.
  const lines = useMemo(() => trackFeatures(tracks, main), [tracks, main]);
  const trails = useMemo(() => trailFeatures(tracks), [tracks]);
  const band = useMemo(() => (relief ? elevationBand(main) : []), [relief, main]);
  // The entries call hooks, so none may be left out on a condition; an empty drawing stays in the
  // list without features.
  return [
    useDrawing('trails', trails, TRAIL_LAYERS, TRAIL_PRESS_PX),
    useDrawing('trk-solid', lines.solid, SOLID_LAYERS),
    useDrawing('trk-dashed', lines.dashed, DASHED_LAYERS),
    useDrawing('trk-single', lines.single, MAIN_LAYERS),
    useDrawing('trk-wall', band, BAND_LAYERS),
    useDrawing('user', useUserDot(user), USER_LAYERS),
  ];
}

/**
 * Both memos are needed: the inner keeps the data, the outer the object around it.
 */
function useDrawing(id: string, features: Feature[], layers: MapDrawing['layers'], pressRadius?: number) {
  const data = useMemo(() => collection(id, features), [id, features]);
  return useMemo(() => ({ id, data, layers, pressRadius }), [id, data, layers, pressRadius]);
}

const useUserDot = (user: LatLng | null): Feature[] =>
  useMemo(() => (user ? [feature({ type: 'Point', coordinates: [user.lng, user.lat] })] : []), [user]);

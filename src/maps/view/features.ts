import { type Feature, type FeatureCollection, type Geometry, type Position } from 'geojson';

import { type LatLng } from '@/geo/distance';
import { isOnEarth } from '@/geo/place';

const NOTHING: FeatureCollection = { type: 'FeatureCollection', features: [] };

export function positions(points: readonly LatLng[]): Position[] {
  const made: Position[] = [];
  for (let i = 0; i < points.length; i++) {
    const point = points[i]!;
    if (isOnEarth(point)) made.push([point.lng, point.lat]);
  }
  return made;
}

export const feature = <G extends Geometry>(
  geometry: G,
  properties: Feature['properties'] = {},
): Feature<G> => ({
  type: 'Feature',
  geometry,
  properties,
});

const sameFeature = (a: Feature, b: Feature | undefined) =>
  a.geometry === b?.geometry && JSON.stringify(a.properties) === JSON.stringify(b.properties);

const known = new Map<string, WeakMap<Geometry, FeatureCollection>>();

/**
 * The features of a drawing as a collection: the one of the last time, while they are the same. The renderer draws a
 * collection anew only when it is another one, so a new position of the rider leaves the lines alone.
 */
export function collection(drawing: string, features: Feature[]): FeatureCollection {
  const [first] = features;
  if (!first) return NOTHING;
  const before = known.get(drawing) ?? new WeakMap<Geometry, FeatureCollection>();
  known.set(drawing, before);
  const last = before.get(first.geometry);
  if (
    last?.features.length === features.length &&
    features.every((one, i) => sameFeature(one, last.features[i]))
  ) {
    return last;
  }
  const made: FeatureCollection = { type: 'FeatureCollection', features };
  before.set(first.geometry, made);
  return made;
}

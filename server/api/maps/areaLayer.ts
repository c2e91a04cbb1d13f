/*
 * Answers which tracks and bases lie within a radius of a point. A track counts as soon as one
 * point of its route is inside, and is then sent whole, not clipped to the circle.
 */
import { haversineM, type LatLng } from '@/geo/distance';
import { type AreaLayer } from '@/maps/offline/areaLayer';

import { type Family } from '../ask';

export const areaLayer: Family = {
  'GET /map-layer'({ world, query }): AreaLayer {
    const centre = { lat: Number(query.get('lat')), lng: Number(query.get('lng')) };
    // The radius comes in thousands of the distance's unit: r=5 admits up to 5000, the edge
    // included.
    const isNear = (point: LatLng) => haversineM(centre, point) <= Number(query.get('r')) * 1000;
    return {
      tracks: world.trails.tracks
        .filter(({ route }) => route.flat().some(isNear))
        .map(({ id, title, difficulty, vehicleType, route }) => {
          const points = route.flat();
          // The middle point by index: 5 points give index 2, and so do 4. The filter above lets
          // no empty route through, so there is one.
          return { id, title, difficulty, vehicleType, lines: route, icon: points[points.length >> 1] };
        }),
      bases: world.providers.rows
        .filter((row) => (row.role === 'BASE' || row.role === 'SERVICE') && isNear(row))
        .map(({ id, name, role, lat, lng }) => ({ id, name, role, lat, lng })),
    };
  },
};

/*
 * Serves the spots as a full list, a light list and a single spot with its tracks and providers.
 * Replies are put together from the shared record builders, and a single spot's tracks come with
 * the most ridden first.
 */
import { getBounds } from '@/geo/bounds';
import { type LightSpot, type SpotDetail, type SpotList } from '@/trails/records';

import { type Family, rowOf } from '../ask';
import { providerRecord } from '../service/providers';
import { providersAt, spotRecord, tracksAt, trackSummary } from './records';

export const spots: Family = {
  'GET /spots': ({ world }): SpotList => ({
    spots: world.trails.spots.map((spot) => spotRecord(world, spot)),
  }),

  'GET /spots/light': ({ world }) => ({
    spots: world.trails.spots.map((spot): LightSpot => {
      // The centre goes into the box along with these lines, so a spot without tracks still has a
      // point to bound.
      const lines = tracksAt(world, spot).map(({ route }) => route.flat());
      const { id, name, center } = spot;
      return { id, name, ...center, tracks: lines.length, bbox: getBounds([center], ...lines) };
    }),
  }),

  'GET /spots/:id'({ world, params }): SpotDetail {
    const spot = rowOf(world.trails.spots, params.id, 'Локация не найдена');
    return {
      spot: spotRecord(world, spot),
      tracks: tracksAt(world, spot)
        .map(trackSummary)
        .sort((a, b) => b.rides - a.rides),
      providers: providersAt(world, spot).map((row) => providerRecord(world, row)),
    };
  },
};

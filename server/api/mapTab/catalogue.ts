/*
 * Answers the map's provider list and its search. Both build provider records afresh from the
 * world's rows through one mapper, so the two replies agree on their shape. The search runs one
 * query over spots, tracks, providers and events, splits the matched providers into guides and
 * bases, and lifts coordinates to the top level of a result.
 */
import { matches } from '@/core/text/names';
import { type MapCatalogue, type MapProvider, type MapSearchResult } from '@/mapTab/records';
import { type World } from '@server/world';
import { type ProviderRow } from '@server/world/providers';

import { type Family } from '../ask';
import { providerRecord } from '../service/providers';
import { spotRecord, trackSummary } from '../trails/records';

function mapProvider(world: World, row: ProviderRow): MapProvider {
  const { id, name, role, city, avatarUrl, lat, lng, amenities } = row;
  const { rating, reviews, priceFrom } = providerRecord(world, row);
  // A service without a type adds nothing, a repeated type counts once, and a row without services
  // gives an empty set.
  const types = new Set(row.services?.flatMap(({ type }) => type ?? []));
  // Set.delete tells whether the value was there, so one call both answers lodging and keeps
  // LODGING out of serviceTypes. Services LODGING, GUIDING and OTHER give lodging true, guide true
  // and serviceTypes ['GUIDING'].
  const lodging = types.delete('LODGING');
  // Spots are picked from the world's list, so a served id with no spot there drops out. Without
  // amenities forRiders is undefined, not false.
  return {
    id,
    name,
    role,
    city,
    avatarUrl,
    lat,
    lng,
    amenities,
    rating,
    reviews,
    priceFrom,
    lodging,
    serviceTypes: [...types].filter((type) => type !== 'OTHER'),
    guide: types.has('GUIDING'),
    verified: row.claimed,
    forRiders: amenities?.includes('moto_parking'),
    nightPriceFrom: row.services?.find(({ type }) => type === 'LODGING')?.price,
    spots: world.trails.spots
      .filter((spot) => row.spots.some((served) => served.id === spot.id))
      .map((spot) => ({ id: spot.id, ...spot.center })),
  };
}

const catalogueOf = (world: World) => world.providers.rows.map((row) => mapProvider(world, row));

export const mapCatalogue: Family = {
  'GET /map/providers': ({ world }): MapCatalogue => ({ providers: catalogueOf(world) }),

  'GET /map/search'({ world, query }): MapSearchResult {
    const q = query.get('q') ?? '';
    const places = catalogueOf(world).filter(({ name, city }) => matches(q, name, city));
    return {
      places: world.trails.spots
        .filter(({ name, region }) => matches(q, name, region))
        .map((spot) => {
          const { id, name, region, tracks } = spotRecord(world, spot);
          return { id, name, region, tracks, ...spot.center };
        }),
      trails: world.trails.tracks
        .filter(({ title }) => matches(q, title))
        .map(trackSummary)
        .map(({ id, title, difficulty, vehicleType, distanceM, start }) => ({
          id,
          title,
          difficulty,
          vehicleType,
          distanceM,
          ...start,
        })),
      bases: places.filter(({ guide }) => !guide),
      guides: places.filter(({ guide }) => guide),
      events: world.events.rows
        .filter(({ status, title, city }) => status === 'PUBLISHED' && matches(q, title, city))
        .map(({ id, title, type, city, startDate, locationLat, locationLng }) => ({
          id,
          title,
          type,
          city,
          start: startDate,
          lat: Number(locationLat),
          lng: Number(locationLng),
        })),
    };
  },
};

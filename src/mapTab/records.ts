import { type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { type ProviderRecord } from '@/service/provider/records';

/** A place of the map's catalogue: a base, a lodging, a workshop, a guide, or several of these at once. */
export type MapProvider = Pick<
  ProviderRecord,
  'id' | 'name' | 'role' | 'city' | 'avatarUrl' | 'rating' | 'reviews' | 'priceFrom'
> &
  Sent<
    LatLng & {
      serviceTypes: string[];
      lodging: boolean;
      guide: boolean;
      /** The riding locations that a guide serves. */
      spots: ({ id: Id } & Sent<LatLng>)[];
      verified: boolean;
      forRiders: boolean;
      nightPriceFrom: number;
      amenities: string[];
    }
  >;

/** The answer of `GET /map/providers`. */
export type MapCatalogue = Sent<{ providers: MapProvider[] }>;

export type SearchGroup = 'places' | 'trails' | 'bases' | 'guides' | 'events';

/** Each group sends the fields that its row shows. */
export type SearchHit = { id: Id } & Sent<
  LatLng & {
    name: string;
    title: string;
    region: string;
    tracks: number;
    difficulty: number;
    vehicleType: string;
    distanceM: number;
    lodging: boolean;
    city: string;
    type: string;
    start: string;
  }
>;

/** The answer of `GET /map/search`. */
export type MapSearchResult = Sent<Record<SearchGroup, SearchHit[]>>;

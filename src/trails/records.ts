import { type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { type Box } from '@/platform/map/surface.types';
import { type ProviderRecord } from '@/service/provider/records';

/** A track that a rider has published. Lists send a part of the fields. */
export type CommunityTrack = { id: Id } & Sent<{
  title: string;
  /** The author's level, 1 to 4. */
  difficulty: number;
  surface: string;
  /** Anything but "quad" is a motorcycle. */
  vehicleType: string;
  region: string;
  author: Sent<{ name: string }>;
  distanceM: number;
  durationS: number;
  description: string;
  /** How many there are: the reviews themselves stand beside the track. */
  reviews: number;
  aggRating: number;
  /** The mean of the reviewers' levels. */
  aggDifficulty: number;
  /** How many riders have ridden it. */
  rides: number;
  favorite: boolean;
  canDelete: boolean;
  photoUrls: string[];
  points: LatLng[];
  /** The line in pieces, with a pause between each two. Holds over `points`. */
  route: LatLng[][];
  /** A lighter line. */
  preview: LatLng[];
  start: LatLng;
}>;

export type OwnReview = Sent<{ rating: number; difficulty: number; text: string }>;

export type CommunityTrackReview = { id: Id } & OwnReview &
  Sent<{ userName: string; avatarUrl: string; createdAt: string }>;

/** The answer of `GET /community-tracks/{id}`. */
export type CommunityTrackDetail = Sent<{
  track: CommunityTrack;
  reviews: CommunityTrackReview[];
  canReview: boolean;
  myReview: OwnReview;
  difficultyDist: { difficulty: number; count: number }[];
  spot: Pick<Spot, 'id' | 'name' | 'providers' | 'tracks'>;
}>;

/** The answer of `GET /community-tracks` and of `GET /me/favorite-tracks`. */
export type TrackList = Sent<{ tracks: CommunityTrack[] }>;

/** A base at a spot. Its id is the provider's. */
export type SpotPlace = { id: Id } & Sent<LatLng & { name: string; services: number; city: string }>;

/** A riding location, where tracks and providers gather. */
export type Spot = { id: Id } & Sent<{
  name: string;
  /** Two letters: "RU". */
  country: string;
  region: string;
  description: string;
  center: LatLng;
  tracks: number;
  providers: number;
  rides: number;
  places: SpotPlace[];
}>;

/** The answer of `GET /spots`. */
export type SpotList = Sent<{ spots: Spot[] }>;

/** An entry of `GET /spots/light`. */
export type LightSpot = Pick<Spot, 'id' | 'name' | 'tracks'> & Sent<LatLng & { bbox: Box }>;

/** The answer of `GET /spots/{id}`. */
export type SpotDetail = Sent<{ spot: Spot; tracks: CommunityTrack[]; providers: ProviderRecord[] }>;

export const startOf = (track?: CommunityTrack | null): LatLng | undefined =>
  track?.start ?? track?.points?.[0];

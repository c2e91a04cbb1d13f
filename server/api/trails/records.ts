/*
 * Builds the track and spot records that the API sends from the rows of the world. Counts and
 * averages are worked out on each call, so they follow new rides and reviews at once. A track
 * belongs to one spot at most, while a provider may list several.
 */
import { type CommunityTrack, type Spot } from '@/trails/records';
import { type World } from '@server/world';
import { type SpotRow, type TrackRow } from '@server/world/trails';

/**
 * Without the length check, reduce would throw on an empty array, as it has no start value.
 */
const mean = (values: number[]) => (values.length ? values.reduce((a, b) => a + b) / values.length : 0);

/** A track as the lists send it. */
export function trackSummary(row: TrackRow) {
  // A review's difficulty of 0 is left out of the average below: 2, 0 and 4 give 3.
  const { id, title, difficulty, surface, vehicleType, region, distanceM, reviews } = row;
  // The preview keeps the even indexes plus the last point, so the line still reaches its end: 6
  // points leave 0, 2, 4 and 5.
  const points = row.route.flat();
  return {
    id,
    title,
    difficulty,
    surface,
    vehicleType,
    region,
    distanceM,
    reviews: reviews.length,
    aggRating: mean(reviews.map(({ rating }) => rating)),
    aggDifficulty: mean(reviews.flatMap((review) => review.difficulty || [])),
    rides: row.riddenBy.length,
    start: points[0],
    preview: points.filter((_, i) => i % 2 === 0 || i === points.length - 1),
  } satisfies CommunityTrack;
}

export const tracksAt = (world: World, spot: SpotRow) =>
  world.trails.tracks.filter(({ spotId }) => spotId === spot.id);
export const providersAt = (world: World, spot: SpotRow) =>
  world.providers.rows.filter(({ spots }) => spots.some(({ id }) => id === spot.id));

/**
 * Rides are summed per track, so one rider on two tracks counts twice.
 */
export function spotRecord(world: World, spot: SpotRow): Spot {
  const tracks = tracksAt(world, spot);
  const providers = providersAt(world, spot);
  return {
    ...spot,
    tracks: tracks.length,
    providers: providers.length,
    rides: tracks.reduce((sum, { riddenBy }) => sum + riddenBy.length, 0),
    places: providers
      .filter(({ role }) => role === 'BASE')
      .map(({ id, name, lat, lng, city, services }) => ({
        id,
        name,
        lat,
        lng,
        city,
        services: services?.length,
      })),
  };
}

/*
 * Seeds the film part of the world: one order for the published ride and three media items for the
 * full ride, all owned by account 1.
 */
import { type RideMediaItem } from '@/activity/film/records';

import { CLIP, photo } from './media';
import { RIDE } from './rides/season';

/** `of` is "ride r1", or "event 212" with its `day`. */
type OfFilm = { ownerId: number; of: string; day: string | null };
export type FilmItem = OfFilm & RideMediaItem;
export type FilmOrder = OfFilm & { orderedAt: number };

const ofRide = (rideId: string): OfFilm => ({ ownerId: 1, of: `ride ${rideId}`, day: null });

/**
 * `lastId` equals the highest id in `items`, so change both together. The video's cut runs from
 * second 1 to 4, inside the clip's 6 seconds.
 */
export const newFilms = () => ({
  lastId: 3,
  orders: [{ ...ofRide(RIDE.published), orderedAt: 0 }] as FilmOrder[],
  items: [
    { id: 1, kind: 'PHOTO', url: photo('peaks').url, caption: 'Вышли на гребень' },
    {
      id: 2,
      kind: 'VIDEO',
      url: CLIP.url,
      thumbUrl: CLIP.posterUrl,
      stripUrl: photo('meadow').url,
      srcUrl: CLIP.url,
      srcDur: CLIP.seconds,
      clipStart: 1,
      clipDur: 3,
    },
    { id: 3, kind: 'PHOTO', url: photo('ford').url },
  ].map((item): FilmItem => ({ ...ofRide(RIDE.full), ...item })),
});

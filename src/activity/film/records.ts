import { apiPath } from '@/core/api/apiPath';
import { type Id, type Sent } from '@/core/api/record';

/** The film of a ride, or of a day at an event. */
export type RideMovie = Sent<{
  /** "NONE", "QUEUED", "RENDERING", "DONE" */
  status: string;
  videoUrl: string;
  /** Per cent. */
  progress: number;
  queuePosition: number;
  /** Until the start while it is queued, then until the end. */
  etaMin: number;
}>;

/** A photo or a video in a film. Times are seconds, and may come as texts. */
export type RideMediaItem = { id: Id } & Sent<{
  /** "VIDEO"; anything else is a photo. */
  kind: string;
  url: string;
  thumbUrl: string;
  /** The whole video, from which the clip is cut. */
  srcUrl: string;
  srcDur: number | string;
  clipStart: number | string;
  clipDur: number | string;
  caption: string;
  /** Frames of the whole video, side by side. */
  stripUrl: string;
  takenAt: string;
}>;

/** Whose film it is: an event's when there is an `eventId`, else a ride's. */
export type FilmOwner = { rideId?: Id | null; eventId?: Id | null; day?: string | null };

export const RIDE_MEDIA_MAX = 10;

export const isVideo = ({ kind }: RideMediaItem): boolean => kind === 'VIDEO';
export const isInWork = (movie?: RideMovie | null): boolean =>
  movie?.status === 'QUEUED' || movie?.status === 'RENDERING';

export const ownerPath = ({ rideId, eventId }: FilmOwner): string =>
  eventId ? apiPath`/events/${eventId}` : apiPath`/rides/${rideId ?? ''}`;

/** Only an event has days. */
export const dayOf = ({ eventId, day }: FilmOwner): string | undefined => (eventId && day ? day : undefined);

/** null without the id that the case needs. */
export function readPath(owner: FilmOwner, what: 'movie' | 'media' | 'my-result'): string | null {
  if (!owner.eventId && !owner.rideId) return null;
  const day = dayOf(owner);
  return `${ownerPath(owner)}/${what}${day ? apiPath`?day=${day}` : ''}`;
}

export const itemPath = (owner: FilmOwner, mediaId: Id): string =>
  ownerPath(owner) + apiPath`/media/${mediaId}`;

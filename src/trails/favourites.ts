import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';

/** Answers with a `TrackList`. */
export const FAVOURITE_TRACKS = '/me/favorite-tracks';

const markOf = (trackId: Id) => apiPath`/community-tracks/${trackId}/favorite`;

export const addFavourite = (trackId: Id): Promise<unknown> => write.post(markOf(trackId));
export const removeFavourite = (trackId: Id): Promise<unknown> => write.delete(markOf(trackId));

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id } from '@/core/api/record';

/** Answers with a `TrackList`. */
export const FAVOURITE_TRACKS = '/me/favorite-tracks';

const markOf = (trackId: Id) => apiPath`/community-tracks/${trackId}/favorite`;

export const addFavourite = (trackId: Id): Promise<unknown> => api.post(markOf(trackId));
export const removeFavourite = (trackId: Id): Promise<unknown> => api.delete(markOf(trackId));

import { apiPath } from '@/core/api/apiPath';
import { api, type ApiError } from '@/core/api/client';
import { type Id } from '@/core/api/record';

import { type CommunityTrackDetail } from './records';

/** From the server, or without a network as it was last seen: riders look at a trail at home, and set off in the woods. */
export async function readTrack(id: Id): Promise<CommunityTrackDetail | null> {
  const path = apiPath`/community-tracks/${id}`;
  try {
    return await api.get<CommunityTrackDetail | null>(path);
  } catch (error) {
    const seen = (error as ApiError).status ? undefined : api.peek<CommunityTrackDetail>(path);
    if (!seen) throw error;
    return seen;
  }
}

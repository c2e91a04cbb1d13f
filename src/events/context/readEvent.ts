import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf, sameId, type Sent } from '@/core/api/record';
import { type ProfileRecord } from '@/profile/records';

import { type EventRecord, type EventViewer, type InviteStatus } from '../records/event';
import { type Registration } from '../records/registration';

const PROFILE_FRESH_MS = 300_000;

export type EventAndMe = {
  event: EventRecord;
  viewer: EventViewer;
  profile: ProfileRecord | null;
  myReg: Registration | null;
  myRsvp: InviteStatus | null;
};

const orNothing = <T>(request: Promise<T | null>) => request.catch(() => null);

/** For a server that does not send the rider's part with the event. */
async function askViewer({ type }: EventRecord, id: string): Promise<EventViewer> {
  const [mine, role, answer] = await Promise.all([
    orNothing(api.get<Sent<{ registrations: Registration[] }>>('/registrations/my')),
    orNothing(api.get<EventViewer>(apiPath`/events/${id}/my-role`)),
    type === 'FRIENDLY'
      ? orNothing(api.get<Sent<{ status: InviteStatus }>>(apiPath`/events/${id}/rsvp`))
      : null,
  ]);
  const registration = listOf(mine?.registrations).find(({ eventId }) => sameId(eventId, id));
  return { ...role, registration, rsvp: answer?.status };
}

export async function readEvent(id: string): Promise<EventAndMe> {
  const [event, profile] = await Promise.all([
    api.get<EventRecord | null>(apiPath`/events/${id}`),
    orNothing(api.swr<ProfileRecord>('/profile', PROFILE_FRESH_MS)),
  ]);
  if (!event) throw noConnection();
  const viewer = event.viewer ?? (await askViewer(event, id));
  return { event, viewer, profile, myReg: viewer.registration ?? null, myRsvp: viewer.rsvp ?? null };
}

/** Where those go who work at the event. A marshal who has no post yet reads the page like any rider. */
export function workplaceOf({ role, checkpoints, isQualMarshal }: EventViewer, id: string): string | null {
  if (role === 'MODERATOR') return apiPath`/moderator/${id}`;
  if (role !== 'MARSHAL') return null;
  const [post, ...others] = listOf(checkpoints);
  if (!post && !isQualMarshal) return null;
  if (!post || others.length > 0) return apiPath`/marshal/checkpoints?id=${id}`;
  return post.isQual
    ? apiPath`/marshal/qualification-cp?checkpointId=${post.qualId ?? ''}&eventId=${id}`
    : apiPath`/marshal/${post.id}?eventId=${id}`;
}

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

type Registrations = Sent<{ registrations: Registration[] }>;
type Answer = Sent<{ status: InviteStatus }>;
type Asked = [mine?: Registrations | null, role?: EventViewer | null, answer?: Answer | null];

/** For a server that does not send the rider's part with the event. */
const partPaths = (id: string) =>
  ['/registrations/my', apiPath`/events/${id}/my-role`, apiPath`/events/${id}/rsvp`] as const;

async function askPart({ type }: EventRecord, id: string): Promise<Asked> {
  const [mine, role, answer] = partPaths(id);
  return Promise.all([
    orNothing(api.get<Registrations>(mine)),
    orNothing(api.get<EventViewer>(role)),
    type === 'FRIENDLY' ? orNothing(api.get<Answer>(answer)) : null,
  ]);
}

function eventAndMe(event: EventRecord, profile: ProfileRecord | null, id: string, asked: Asked): EventAndMe {
  const [mine, role, answer] = asked;
  const registration = listOf(mine?.registrations).find(({ eventId }) => sameId(eventId, id));
  const viewer = event.viewer ?? { ...role, registration, rsvp: answer?.status };
  return { event, viewer, profile, myReg: viewer.registration ?? null, myRsvp: viewer.rsvp ?? null };
}

export async function readEvent(id: string): Promise<EventAndMe> {
  const [event, profile] = await Promise.all([
    api.get<EventRecord | null>(apiPath`/events/${id}`),
    orNothing(api.swr<ProfileRecord>('/profile', PROFILE_FRESH_MS)),
  ]);
  if (!event) throw noConnection();
  return eventAndMe(event, profile, id, event.viewer ? [] : await askPart(event, id));
}

/** The same from the last replies: the first frame, and all that a rider has without a network. */
export function lastEvent(id: string): EventAndMe | null {
  const event = api.peek<EventRecord>(apiPath`/events/${id}`);
  if (!event) return null;
  return eventAndMe(event, api.peek('/profile') ?? null, id, partPaths(id).map(api.peek) as Asked);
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

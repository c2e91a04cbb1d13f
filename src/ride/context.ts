import { addDays } from '@/core/time/civilDay';
import { dateInZone, todayInZone } from '@/core/time/zones';
import { daysOf, tzOf } from '@/events/dates';
import { type EventBrief, type MyEventsEntry } from '@/events/records/event';
import { type RecordingTarget } from '@/recording';

import { type KnownEvent } from './knownEvents';
import { type RideLaunch } from './launch';
import { type ConsentScope, type RecordingKind, type RideContext } from './state';

// What a ride is recorded for: as it was asked for, as the recorder knows it, and as the rider may choose it.

const AMONG_PEERS = ['FRIENDLY', 'TOUR', 'TRAINING'];

export const scopeFor = (type: string | null | undefined): ConsentScope =>
  type && AMONG_PEERS.includes(type) ? 'FRIENDLY_PEERS' : 'RACE_SAFETY';

export const PERSONAL: RideContext = {
  eventId: null,
  eventType: null,
  classId: null,
  scope: 'RACE_SAFETY',
  title: 'Личная поездка',
};

export const contextOf = ({ eventId, type, classId, scope, title, name }: RideLaunch): RideContext => ({
  eventId,
  eventType: type,
  classId,
  scope: scope ?? scopeFor(type),
  title: title ?? name ?? PERSONAL.title,
});

export const contextOfEvent = ({ id, type, title }: EventBrief): RideContext => ({
  eventId: id,
  eventType: type ?? null,
  classId: null,
  scope: scopeFor(type),
  title: title || 'Без названия',
});

const UNTITLED = 'Текущая запись';

/** Whether an event's title is its own, and not what stands there for want of one. */
export const isEventTitle = (title: string | null | undefined): title is string =>
  Boolean(title) && title !== UNTITLED && title !== PERSONAL.title;

/** What the running recording is for. It does not know the type of its event: whoever has met the event does. */
export function contextOfTarget(target: RecordingTarget, { type, title }: KnownEvent): RideContext {
  if (!target.eventId) return { ...PERSONAL, title: target.title || PERSONAL.title };
  return {
    eventId: target.eventId,
    eventType: type,
    classId: target.classId ?? null,
    scope: scopeFor(type),
    title: [target.title, title].find(isEventTitle) ?? UNTITLED,
  };
}

/** An organiser's recording is neither shown to anybody nor handed to another event. */
export const isService = (kind: RecordingKind): boolean => kind !== 'ride';

/** A route and company are for those who ride as they like, not for a race or an organiser's track. */
export const isFreeRide = (kind: RecordingKind, { eventId, eventType }: RideContext): boolean =>
  !isService(kind) && (!eventId || eventType === 'FRIENDLY');

/** The event whose people see the rider, and hear his call for help. */
export const watchingEvent = (kind: RecordingKind, { eventId }: RideContext): string | null =>
  isService(kind) ? null : eventId;

export const kindOf = ({ kind }: RecordingTarget): RecordingKind =>
  kind === 'route' || kind === 'qualification' ? kind : 'ride';

/** What the recorder is told of an organiser's recording. */
export const serviceTarget = ({ kind, day, name }: RideLaunch, context: RideContext): RecordingTarget => ({
  kind,
  eventId: context.eventId,
  classId: context.classId,
  ...(day !== null && { day }),
  name: name ?? 'Записанный трек',
  title: context.title,
});

/** What the recorder is told of a ride. */
export const rideTarget = ({ eventId, classId, title }: RideContext): RecordingTarget =>
  eventId
    ? { kind: 'participant', eventId, ...(classId && { classId }), title }
    : { kind: 'ride', eventId: null, title };

/** By the event's own calendar: a ride at home on the evening before is no part of a tour farther east. */
function isToday(event: EventBrief, now: number): boolean {
  const zone = tzOf(event);
  const first = dateInZone(event.startDate, zone);
  if (!first) return false;
  const last = dateInZone(event.endDate, zone) ?? addDays(first, daysOf(event) - 1);
  const today = todayInZone(zone, now);
  return first <= today && today <= last;
}

const MOST = 5;

// An announcement from outside has no riders here until its organiser has taken it over.
const isOurs = ({ origin, claimStatus }: EventBrief): boolean =>
  origin !== 'IMPORT' || claimStatus === 'CLAIMED' || claimStatus === 'VERIFIED';

/** Today's events that the rider may record for, his own first. */
export function todaysEvents(events: readonly MyEventsEntry[], now: number): MyEventsEntry[] {
  const ours = events.filter((event) => isOurs(event) && isToday(event, now));
  const inOrder = [
    ...ours.filter(({ myRole }) => myRole === 'organizer'),
    ...ours.filter(({ myRole, myReg }) => myRole === 'participant' || myReg),
    ...ours.filter(({ inviteStatus }) => inviteStatus && inviteStatus !== 'DECLINED'),
  ];
  return [...new Map(inOrder.map((event) => [event.id, event])).values()].slice(0, MOST);
}

/** What a recording that starts by itself is for, when nobody has said it. */
export function likeliestContext(today: readonly MyEventsEntry[]): RideContext | null {
  const event = today.find(({ type }) => type === 'RACE') ?? today[0];
  return event ? contextOfEvent(event) : null;
}

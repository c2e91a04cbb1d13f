import { listOf, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { addDays, fmtDayMonth } from '@/core/time/civilDay';
import { dateInZone, todayInZone } from '@/core/time/zones';
import { type EventScreenContext } from '@/events/context/context';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type FriendlyParticipant } from '@/events/records/people';
import { C, HUE, tone } from '@/ui/theme';

import { meetingOf } from '../page/meeting';
import { rodeText, type StatePill } from '../page/ParticipantRow';

export const FRIENDLY_ACCENT = HUE.green;

function phaseOf(event: EventRecord, today: string): 'cancelled' | 'open' | 'over' {
  const { status, startDate, endDate } = event;
  if (status === 'CANCELLED') return 'cancelled';
  const lastDay = dateInZone(endDate ?? startDate, tzOf(event));
  return status === 'FINISHED' || (lastDay && today > lastDay) ? 'over' : 'open';
}

/** Where a friendly ride stands, and what the viewer may do there. */
export function outingOf(
  { event, myRole, myRsvp }: Pick<EventScreenContext, 'event' | 'myRole' | 'myRsvp'>,
  now = Date.now(),
) {
  const meeting = meetingOf(event);
  const lastDay = addDays(meeting.day, Math.max(1, Number(event.durationDays) || 1) - 1);
  const today = todayInZone(tzOf(event), now);
  const phase = phaseOf(event, today);
  const isHost = myRole === 'ORGANIZER';
  return {
    phase,
    meeting,
    isHost,
    canRecord: today >= meeting.day && today <= lastDay,
    recordNote: today > lastDay ? 'Выезд завершён' : `Доступна ${fmtDayMonth(meeting.day)}`,
    lockedOut: Boolean(event.isPrivate) && !myRsvp && event.viewer?.clubMember !== true,
    mayInvite: phase === 'open' && (isHost || Boolean(myRsvp && myRsvp !== 'DECLINED')),
  };
}

export type Outing = ReturnType<typeof outingOf>;
export type OutingProps = { ctx: EventScreenContext; outing: Outing };

const INVITED = { rank: 2, label: 'приглашён', color: C.mu2 };
const ANSWERS: Record<string, typeof INVITED> = {
  GOING: { rank: 0, label: 'участвует', color: HUE.green },
  MAYBE: { rank: 1, label: 'возможно', color: C.gold },
  DECLINED: { rank: 3, label: 'не участвует', color: C.mu2 },
};
const answerOf = ({ status }: FriendlyParticipant) => own(ANSWERS, status) ?? INVITED;

const inTeam = ({ tourTeam }: EventRecord, { userId }: FriendlyParticipant) =>
  listOf(tourTeam).some((member) => sameId(member.userId, userId));

/** Before the ride, who has answered how; after it, who was there or may have been. */
export function listedRiders(event: EventRecord, over: boolean): FriendlyParticipant[] {
  const all = listOf(event.participants);
  if (over)
    return all.filter(
      ({ isHost, rodeKm, attended, status }) => isHost || rodeKm != null || (attended ?? status === 'GOING'),
    );
  return all.filter((one) => !inTeam(event, one)).sort((a, b) => answerOf(a).rank - answerOf(b).rank);
}

export function countLine(event: EventRecord, over: boolean): string {
  const { going, maybe, rode } = event.participantCounts ?? {};
  if (over) return `Ездили: ${rode ?? listedRiders(event, true).length}`;
  const team = listOf(event.participants).filter((one) => one.status === 'GOING' && inTeam(event, one));
  return dotted(`Участвуют ${Math.max(0, (going ?? 0) - team.length)}`, maybe && `Возможно ${maybe}`);
}

export function pillOf(rider: FriendlyParticipant, over: boolean): StatePill {
  if (!over) return { label: answerOf(rider).label, color: answerOf(rider).color };
  const { rodeKm, attended, isHost } = rider;
  if (rodeKm != null) return { label: dotted('ездил', rodeKm > 0 && rodeText(rodeKm)), color: HUE.green };
  if (attended) return { label: 'был, без трека', color: HUE.green };
  return { label: isHost ? 'не ездил' : 'не отметился', color: C.mu2 };
}

const LEVEL_TINTS: [RegExp, string][] = [
  [/лайт|light|нович/i, tone('#7dd3fc', '#0b72a3')],
  [/бронз/i, tone('#d9955a', '#965a22')],
  [/серебр/i, tone('#cbd5e1', '#5b6675')],
  [/золот/i, C.gold],
];
export const levelTint = (level: string): string =>
  LEVEL_TINTS.find(([name]) => name.test(level))?.[1] ?? C.mu;

/** «В эфире: Олег, Марина +2» */
export function onAirText(riders: FriendlyParticipant[]): string {
  const names = riders.flatMap(({ name }) => name?.split(' ')[0] || []);
  return `В эфире: ${names.slice(0, 2).join(', ')}${names.length > 2 ? ` +${names.length - 2}` : ''}`;
}

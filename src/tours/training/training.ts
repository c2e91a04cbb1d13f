import { todayInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type EventTeamMember } from '@/events/records/people';
import { HUE } from '@/ui/theme';

import { meetingOf } from '../page/meeting';
import { OUTING_TEAM_ROLES, roleLine } from '../page/teamRoles';

export const TRAINING_ACCENT = HUE.blue;

export function trainingPhase(
  event: EventRecord,
  now = Date.now(),
): 'cancelled' | 'ahead' | 'today' | 'past' {
  if (event.status === 'CANCELLED') return 'cancelled';
  const [today, { day }] = [todayInZone(tzOf(event), now), meetingOf(event)];
  if (event.status === 'FINISHED' || (day && today > day)) return 'past';
  return today === day ? 'today' : 'ahead';
}

/** The organiser at the head of the team is the trainer. */
export const teamRole = (member: EventTeamMember, position: number): string =>
  roleLine(member, { ...OUTING_TEAM_ROLES, ...(position === 0 && { org: 'Тренер' }) }, 'Команда тренировки');

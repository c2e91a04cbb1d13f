import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { type EventTeamMember } from '@/events/records/people';

export const TOUR_TEAM_ROLES = {
  org: 'Организатор',
  lead: 'Гид',
  tail: 'Замыкающий гид',
  tech: 'Техническая помощь',
};
export const OUTING_TEAM_ROLES = { ...TOUR_TEAM_ROLES, coach: 'Инструктор' };

/** «Гид · техническая помощь» */
export const roleLine = (
  { role, tech }: EventTeamMember,
  labels: Record<string, string>,
  otherwise: string,
): string => dotted(own(labels, role) ?? otherwise, tech && role !== 'tech' && 'техническая помощь');

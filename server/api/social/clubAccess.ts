import { type AuditAction } from '@/social/manage/audit';
import { type TeamRight } from '@/social/records';
import { type World } from '@server/world';
import { type Club, type ClubRole } from '@server/world/clubs';
import { now } from '@server/world/time';

import { type Ask, Refusal, rowOf } from '../ask';

// Who may do what in a club, and its journal.

const ALL: TeamRight[] = ['editTeam', 'manageRequests', 'moderate', 'setRole', 'kick', 'merch', 'viewAudit'];

export const ROLES: Record<ClubRole, { title: string; rights: TeamRight[] }> = {
  OWNER: { title: 'Организатор', rights: ALL },
  ADMIN: { title: 'Администратор', rights: ALL },
  MODERATOR: { title: 'Модератор', rights: ['manageRequests', 'moderate'] },
  TREASURER: { title: 'Казначей', rights: [] },
  MECHANIC: { title: 'Механик', rights: [] },
  MEMBER: { title: 'Участник', rights: [] },
};

export const may = ({ members }: Club, userId: number, right: TeamRight): boolean =>
  ROLES[members[userId] ?? 'MEMBER'].rights.includes(right);

export const permsOf = (club: Club, userId: number) =>
  Object.fromEntries(ALL.map((right) => [right, may(club, userId, right)]));

/** By default the one of the path. */
export const clubOf = ({ world, params }: Ask, id = params.id): Club =>
  rowOf(world.clubs, id, 'Сообщество не найдено');

/** The club, for a member, for one with that right, or for its owner. */
export function clubFor(ask: Ask, who: TeamRight | 'member' | 'owner', id?: string): Club {
  const club = clubOf(ask, id);
  const role = club.members[ask.me.id];
  if (!role) throw new Refusal(403, 'Это доступно только участникам сообщества');
  const isAllowed = who === 'member' || (who === 'owner' ? role === 'OWNER' : may(club, ask.me.id, who));
  if (!isAllowed) throw new Refusal(403, 'Недостаточно прав в этом сообществе');
  return club;
}

export const nextId = ({ clubLife }: World): string => String(++clubLife.lastId);

export const DONE = { ok: true };

/** Writes what has been done into the journal, and gives the answer of a write. */
export function noted({ world, me }: Ask, club: Club, action: AuditAction, target?: string | null) {
  world.clubLife.audit.push({
    id: nextId(world),
    teamId: club.id,
    actorId: me.id,
    action,
    target,
    at: now(),
  });
  return DONE;
}

export const ofClub = <Row extends { teamId: string }>(rows: readonly Row[], club: Club): Row[] =>
  rows.filter(({ teamId }) => teamId === club.id);

import { type Id, listOf, sameId, type Sent } from '@/core/api/record';
import { type EventStaffMember, type EventStaffTeam } from '@/events/records/people';
import { HUE } from '@/ui/theme';

import { ACC } from '../frame/look';

// Who does what at an event.

export type Assignable = 'BOTH' | 'LEAD' | 'TAIL' | 'COACH' | 'TECH';
export type RoleKey = Assignable | 'MOD' | 'MARSHAL';

type Role = { label: string; short: string; about: string; role: string; kind?: string; rights: string[] };

const GUIDE_RIGHTS = [
  'Видеть участников и писать им',
  'Писать заметки к участникам',
  'Сидеть в чате тура',
  'Получать сигналы SOS',
];

export const ROLES: Record<Assignable, Role> = {
  BOTH: {
    label: 'Со-организатор',
    short: 'со-организатор',
    about: 'всё, кроме удаления',
    role: 'BOTH',
    rights: [
      'Править тур и программу',
      'Принимать заявки и отмечать оплаты',
      'Писать участникам',
      'Вести чат тура',
    ],
  },
  LEAD: {
    label: 'Гид-ведущий',
    short: 'гид-ведущий',
    about: 'ведёт группу по маршруту',
    role: 'GUIDE',
    kind: 'LEAD',
    rights: GUIDE_RIGHTS,
  },
  TAIL: {
    label: 'Замыкающий',
    short: 'замыкающий гид',
    about: 'идёт последним, следит за отстающими',
    role: 'GUIDE',
    kind: 'TAIL',
    rights: GUIDE_RIGHTS,
  },
  COACH: {
    label: 'Инструктор',
    short: 'инструктор',
    about: 'занятие и разбор ошибок',
    role: 'GUIDE',
    kind: 'COACH',
    rights: [],
  },
  TECH: {
    label: 'Техпомощь',
    short: 'техпомощь',
    about: 'машина сопровождения, ремонт',
    role: 'TECH',
    rights: GUIDE_RIGHTS,
  },
};

type Member = Pick<EventStaffMember, 'role' | 'kind'>;

export function roleKey({ role, kind }: Member): RoleKey {
  if (role === 'GUIDE')
    return kind?.startsWith('COACH') ? 'COACH' : kind?.startsWith('TAIL') ? 'TAIL' : 'LEAD';
  return role === 'TECH' || role === 'MARSHAL' ? role : role === 'MODERATOR' ? 'MOD' : 'BOTH';
}

export const alsoTech = ({ role, kind }: Member): boolean =>
  role === 'GUIDE' && Boolean(kind?.includes('TECH'));

/** A guide may be the group's mechanic as well. */
export const isGuide = (key: RoleKey): key is 'LEAD' | 'TAIL' | 'COACH' =>
  key === 'LEAD' || key === 'TAIL' || key === 'COACH';
export const isOnRoute = (member: Member): boolean => member.role === 'GUIDE' || member.role === 'TECH';

const assignable = (key: RoleKey) => (key === 'MOD' || key === 'MARSHAL' ? null : ROLES[key]);
export const rightsOf = (member: Member): string[] => assignable(roleKey(member))?.rights ?? [];

export function staffLabel(member: Member): string {
  const key = roleKey(member);
  const label = assignable(key)?.short ?? (key === 'MOD' ? 'модератор' : 'маршал');
  return alsoTech(member) ? `${label} · техпомощь` : label;
}

/** What the server is told of a role. */
export const roleFields = (key: Assignable, tech: boolean) => ({
  role: ROLES[key].role,
  kind: ROLES[key].kind,
  tech: tech && isGuide(key),
});

/** Absent for a tour, true for a friendly ride. */
export type Outing = true | 'training' | undefined;

export const kindOf = (outing: Outing) => ({
  choices: (outing ? ['COACH', 'LEAD', 'TECH'] : ['LEAD', 'TAIL', 'TECH']) as Assignable[],
  ...(outing === 'training'
    ? { accent: HUE.blue, noun: 'тренировки', where: 'На тренировке', owner: 'тренер' }
    : outing
      ? { accent: HUE.green, noun: 'выезда', where: 'На выезде', owner: 'организатор' }
      : { accent: ACC, noun: 'тура', where: 'На маршруте', owner: 'организатор' }),
});

export const aboutRole = (key: Assignable, outing: Outing): string =>
  outing && key === 'TECH' ? 'ремонт на месте' : ROLES[key].about;

export type Candidate = { id: Id } & Sent<{ name: string; avatarUrl: string }>;

/** Those of these people who are neither the owner nor on the staff. */
export function candidatesOf(
  people: readonly (Candidate | null | undefined)[],
  team: EventStaffTeam | undefined,
): Candidate[] {
  const staff = [team?.owner, ...listOf(team?.admins)];
  return people.flatMap((person) =>
    person?.id != null && !staff.some((one) => sameId(one?.userId, person.id)) ? person : [],
  );
}

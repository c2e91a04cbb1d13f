/*
 * Words and filters the people of a race: the duties of its team, the count of its riders, the
 * class chips, the search, and who may invite. `classFilter` settles which class holds, and
 * `findRiders` takes that filter together with the typed query. Everything is computed from the
 * records passed in, and lists are read through `listOf`.
 */
import { listOf, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted, matches, searchable } from '@/core/text/names';
import { classLabel, sortClasses } from '@/events/classes';
import { type EventScreenContext } from '@/events/context/context';
import { type EventRecord } from '@/events/records/event';
import { type EventTeamMember, type RaceParticipant } from '@/events/records/people';
import { type Registration } from '@/events/records/registration';

import { capacityOf } from '../registration/classes';

// Who runs a race, and who rides it.

export const ALL = 'ALL';

const TEAM_ROLES: Record<string, string> = {
  org: 'Организатор',
  judge: 'Судья · допуск участников',
  marshal: 'Маршал',
  tech: 'Техническая помощь',
  lead: 'Гид',
  coach: 'Инструктор',
  tail: 'Замыкающий',
};

/**
 * A role outside the table is called by the general name of the team, and the note follows the
 * duty.
 */
export const dutyOf = ({ role, note }: EventTeamMember): string =>
  dotted(own(TEAM_ROLES, role) ?? 'Команда гонки', note);

/**
 * Counts the riders in the list itself. The capacity is named only when it is above 0 and the race
 * is not finished.
 */
export function countLine(event: EventRecord): string {
  const count = listOf(event.raceParticipants).length;
  const capacity = capacityOf(event);
  if (event.status === 'FINISHED') return `Участвовали ${count}`;
  return capacity > 0 ? `Записались ${count} из ${capacity}` : `Записались ${count}`;
}

/**
 * Any status but REJECTED stands, a missing one included.
 */
const isStanding = (reg: Registration | null) => reg !== null && reg.status !== 'REJECTED';

/** The chips above the list, and which of them holds: the one pressed, else the rider's own class. */
export function classFilter(event: EventRecord, myReg: Registration | null, pressed: string | null) {
  const riders = listOf(event.raceParticipants);
  const countOf = (code: string) => riders.filter(({ className }) => className === code).length;
  const myClass = isStanding(myReg) ? myReg?.class?.name : null;
  // The set drops class names that repeat, which would otherwise give two chips with one key.
  const ofClasses = [...new Set(sortClasses(event.classes).map(({ name }) => name))]
    .filter((code) => countOf(code) > 0)
    .map((key) => ({
      key,
      label: dotted(key === myClass && 'Мой класс', `${classLabel(key)} ${countOf(key)}`),
    }));
  // Riders without a class count as a group of their own. When all share one class the chips go,
  // and a filter by that class still shows everybody.
  const isMixed = new Set(riders.map(({ className }) => className)).size > 1;
  // A class that everybody has left has no chip by which to leave it.
  const wanted = pressed ?? myClass;
  return {
    chips: isMixed ? [{ key: ALL, label: `Все ${riders.length}` }, ...ofClasses] : [],
    filter: wanted && countOf(wanted) > 0 ? wanted : ALL,
  };
}

/** By any part of the name, or by the beginning of the number. */
export const findRiders = (riders: readonly RaceParticipant[], filter: string, query: string) =>
  riders.filter(
    ({ className, name, startNumber }) =>
      (filter === ALL || className === filter) &&
      (matches(query, name) || String(startNumber ?? '').startsWith(searchable(query))),
  );

/**
 * A finished race closes invitations to all, even to those who may edit it.
 */
export const mayInvite = ({ event, canEdit, myReg, profile }: EventScreenContext): boolean =>
  event.status !== 'FINISHED' &&
  (canEdit || isStanding(myReg) || listOf(event.tourTeam).some(({ userId }) => sameId(userId, profile?.id)));

import { openDm } from '@/chat/openDm';
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { type EventStaffMember } from '@/events/records/people';
import { type ActionItem, openActions, runAction } from '@/ui/sheets';

import {
  alsoTech,
  type Assignable,
  isGuide,
  isOnRoute,
  kindOf,
  type Outing,
  roleFields,
  roleKey,
  ROLES,
  staffLabel,
} from './roles';

type Host = {
  eventId: string;
  outing: Outing;
  canEdit: boolean;
  isOwner: boolean;
  onChanged: () => Promise<unknown>;
};

/** Whoever can edit may change those on the route; co-organisers and moderators are only removed, by the owner. */
export function openMemberMenu(
  member: EventStaffMember,
  { eventId, outing, canEdit, isOwner, onChanged }: Host,
): void {
  const { userId } = member;
  const { choices, noun } = kindOf(outing);
  const key = roleKey(member);
  const tech = alsoTech(member);
  const mayAct = canEdit && (isOnRoute(member) || isOwner);

  const setRole = (next: Assignable, withTech: boolean) =>
    runAction(() =>
      write
        .post(apiPath`/events/${eventId}/admins`, { userId, ...roleFields(next, withTech) })
        .then(onChanged),
    );
  const name = member.name || 'Человек';
  const remove = () =>
    void runAction(() => write.delete(apiPath`/events/${eventId}/admins/${userId}`).then(onChanged), {
      confirm: {
        title: 'Убрать из команды?',
        body: outing ? `${name} уйдёт из команды ${noun}.` : `${name} больше не увидит участников тура.`,
        confirmLabel: 'Убрать',
        tone: 'danger',
      },
    });

  openActions({
    title: member.name || 'Участник команды',
    subtitle: staffLabel(member),
    items: [
      { label: 'Написать', icon: 'chatbubble-outline', onPress: () => openDm(userId) },
      ...(mayAct && isOnRoute(member) ? choices : [])
        .filter((next) => next !== key)
        .map((next): ActionItem => ({
          label: `Сделать: ${ROLES[next].short}`,
          icon: 'swap-horizontal',
          onPress: () => setRole(next, tech),
        })),
      mayAct &&
        isGuide(key) && {
          label: tech ? 'Снять техпомощь' : 'Ещё и техпомощь (механик)',
          icon: 'construct-outline',
          onPress: () => setRole(key, !tech),
        },
      mayAct && {
        label: 'Убрать из команды',
        icon: 'person-remove-outline',
        tone: 'danger',
        onPress: remove,
      },
    ],
  });
}

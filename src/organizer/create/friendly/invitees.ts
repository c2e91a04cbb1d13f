import { useEffect, useEffectEvent, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { getOwnerId } from '@/core/api/token';
import { useApi } from '@/core/load/useApi';
import { dotted } from '@/core/text/names';
import { fullPhone, maskPhoneOrId } from '@/core/text/phone';
import { useFriends, useMyTeams } from '@/people/lists';
import { riderName } from '@/people/names';
import { phoneOrId } from '@/people/phoneInput';
import { type Person } from '@/people/records';

import { type OutingForm } from '../outing/form';

export type Rider = Person & Sent<{ city: string; bike: string; ostraId: string }>;

export type FriendlyInvitee = {
  key: string;
  name: string;
  avatarUrl: string | null;
  invite: { ostraId: string } | { phone: string } | { userId: Id };
  /** Entered by hand, as a number or an Ostra ID. */
  typed?: boolean;
  /** Is here for his answer in the chat alone, and goes when he takes it back. */
  answered?: boolean;
};

export const personFromUser = (user: Rider): FriendlyInvitee => ({
  key: String(user.id),
  name: riderName(user),
  avatarUrl: user.avatarUrl ?? null,
  invite: user.ostraId ? { ostraId: user.ostraId } : { userId: user.id },
});

/** null for a number that is not complete. */
export function personFromText(text: string): FriendlyInvitee | null {
  const invite = phoneOrId(text);
  if ('phone' in invite && !fullPhone(text)) return null;
  const key = 'phone' in invite ? invite.phone : `id:${invite.ostraId}`;
  return { key, name: maskPhoneOrId(text), avatarUrl: null, invite, typed: true };
}

/** null when the server cannot be told who is meant. */
export function invitationOf({ invite }: FriendlyInvitee, friends: readonly Rider[]) {
  if (!('userId' in invite)) return invite;
  const ostraId = friends.find(({ id }) => sameId(id, invite.userId))?.ostraId;
  return ostraId ? { ostraId } : null;
}

const withAll = (list: FriendlyInvitee[], more: FriendlyInvitee[]) => [
  ...list,
  ...more.filter(({ key }) => !list.some((one) => one.key === key)),
];

export type Opening = { invite?: string; fromChat?: string; fromMsg?: string };

/** The ride, and whom it is for: people, and the rider's own clubs. */
export type RideForm = OutingForm & {
  people: FriendlyInvitee[];
  clubIds: Id[];
  /** The keys of those who are going by the chat's last answers. Whoever of them is not among the people was taken off. */
  called?: string[];
};

type Invited = { v: RideForm; setForm: Change; begin: Change };
type Change = (change: (form: RideForm) => RideForm) => void;

export function useInvitees({ v, setForm, begin }: Invited, { invite, fromChat, fromMsg }: Opening) {
  const { people, clubIds } = v;
  const [isOpen, setOpen] = useState(false);
  const friends = useFriends({ wanted: isOpen || Boolean(invite) });
  const frequent = useApi<Sent<{ riders: Rider[] }>>(isOpen ? '/friends/frequent' : null);
  const clubList = useMyTeams({ onFocus: false });
  const { teams } = clubList;
  const change = (next: (people: FriendlyInvitee[]) => FriendlyInvitee[]) => (form: RideForm) => ({
    ...form,
    people: next(form.people),
  });

  const called = friends.friends.find(({ id }) => sameId(id, invite));
  const call = useEffectEvent(
    () => called && begin(change((list) => withAll(list, [personFromUser(called)]))),
  );
  useEffect(() => void call(), [called?.id]);

  // Those who said in the chat that they are going.
  const answers = useApi<Sent<{ GOING: Rider[] }>>(
    fromChat && fromMsg ? apiPath`/chats/${fromChat}/messages/${fromMsg}/rsvps` : null,
  );
  const callGoing = useEffectEvent(async () => {
    const me = await getOwnerId().catch(() => null);
    const going = (answers.data?.GOING ?? [])
      .filter(({ id, ostraId }) => ostraId && !sameId(id, me))
      .map((user) => ({ ...personFromUser(user), answered: true }));
    const keys = going.map(({ key }) => key);
    begin(({ called = [], ...form }) => ({
      ...form,
      people: withAll(
        form.people.filter(({ key, answered }) => keys.includes(key) || !answered),
        going.filter(({ key }) => !called.includes(key)),
      ),
      called: keys,
    }));
  });
  useEffect(() => void (answers.data && callGoing()), [answers.data]);

  const clubs = teams.filter(({ id }) => clubIds.includes(id));
  return {
    people,
    clubIds,
    clubs,
    teams,
    friends: friends.friends,
    /** Shown together: a row that comes later would move the others away from the finger. */
    loading: [friends, frequent].some(({ loading, data }) => loading && !data),
    /** Nobody knows then whether there are any. */
    hasFailed: [friends, clubList].some(({ error, data }) => error && !data),
    reload: () => Promise.all([friends.reload(), clubList.reload()]),
    frequent: frequent.data?.riders ?? [],
    summary: dotted(
      people.length > 0 && `приглашённых: ${people.length}`,
      clubs.length > 0 && `клубов: ${clubs.length}`,
    ),
    has: (user: Rider) => people.some(({ key }) => key === String(user.id)),
    add: (person: FriendlyInvitee) => setForm(change((list) => withAll(list, [person]))),
    togglePerson: (person: FriendlyInvitee) =>
      setForm(
        change((list) => {
          const others = list.filter(({ key }) => key !== person.key);
          return others.length < list.length ? others : [...list, person];
        }),
      ),
    toggleClub: (id: Id) =>
      setForm((form) => ({
        ...form,
        clubIds: form.clubIds.includes(id) ? form.clubIds.filter((one) => one !== id) : [...form.clubIds, id],
      })),
    /** What did not come the last time is asked for again. */
    open() {
      setOpen(true);
      for (const list of [friends, frequent, clubList, answers]) if (list.error) void list.reload();
    },
  };
}

export type Invitees = ReturnType<typeof useInvitees>;

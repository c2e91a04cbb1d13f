import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { getOwnerId } from '@/core/api/token';
import { dotted } from '@/core/text/names';
import { fullPhone, maskPhoneOrId } from '@/core/text/phone';
import { useMyTeams } from '@/people/lists';
import { riderName } from '@/people/names';
import { phoneOrId } from '@/people/phoneInput';
import { type FriendsReply, type Person } from '@/people/records';

export type Rider = Person & Sent<{ city: string; bike: string; ostraId: string }>;

export type FriendlyInvitee = {
  key: string;
  name: string;
  avatarUrl: string | null;
  invite: { ostraId: string } | { phone: string } | { userId: Id };
  /** Entered by hand, as a number or an Ostra ID. */
  typed?: boolean;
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

const loadFriends = (): Promise<Rider[]> =>
  api.get<FriendsReply | null>('/friends').then(
    (reply) => reply?.friends ?? [],
    () => [],
  );

const loadFrequent = (): Promise<Rider[]> =>
  api.get<Sent<{ riders: Rider[] }> | null>('/friends/frequent').then(
    (reply) => reply?.riders ?? [],
    () => [],
  );

/** Those who said in the chat that they are going. */
async function loadGoing(chatId: string, messageId: string): Promise<Rider[]> {
  const [answers, me] = await Promise.all([
    api
      .get<Sent<{ GOING: Rider[] }> | null>(apiPath`/chats/${chatId}/messages/${messageId}/rsvps`)
      .catch(() => null),
    getOwnerId().catch(() => null),
  ]);
  return (answers?.GOING ?? []).filter(({ id, ostraId }) => ostraId && !sameId(id, me));
}

const withAll = (list: FriendlyInvitee[], more: FriendlyInvitee[]) => [
  ...list,
  ...more.filter(({ key }) => !list.some((one) => one.key === key)),
];

export type Opening = { invite?: string; fromChat?: string; fromMsg?: string };

/** Whom the new ride is for: people, and the rider's own clubs. */
export function useInvitees({ invite, fromChat, fromMsg }: Opening) {
  const [people, setPeople] = useState<FriendlyInvitee[]>([]);
  const [clubIds, setClubIds] = useState<Id[]>([]);
  const [friends, setFriends] = useState<Rider[]>([]);
  const [frequent, setFrequent] = useState<Rider[] | 'loading' | null>(null);
  const { teams } = useMyTeams({ onFocus: false });

  useEffect(() => {
    if (!invite) return;
    let wanted = true;
    void loadFriends().then((loaded) => {
      if (!wanted) return;
      setFriends((known) => (known.length ? known : loaded));
      setPeople((list) => withAll(list, loaded.filter(({ id }) => sameId(id, invite)).map(personFromUser)));
    });
    return () => void (wanted = false);
  }, [invite]);

  useEffect(() => {
    if (!fromChat || !fromMsg) return;
    let wanted = true;
    void loadGoing(fromChat, fromMsg).then(
      (going) => wanted && setPeople((list) => withAll(list, going.map(personFromUser))),
    );
    return () => void (wanted = false);
  }, [fromChat, fromMsg]);

  const clubs = teams.filter(({ id }) => clubIds.includes(id));
  return {
    people,
    clubIds,
    clubs,
    teams,
    friends,
    frequent,
    summary: dotted(
      people.length > 0 && `приглашённых: ${people.length}`,
      clubs.length > 0 && `клубов: ${clubs.length}`,
    ),
    has: (user: Rider) => people.some(({ key }) => key === String(user.id)),
    add: (person: FriendlyInvitee) => setPeople((list) => withAll(list, [person])),
    togglePerson: (person: FriendlyInvitee) =>
      setPeople((list) => {
        const others = list.filter(({ key }) => key !== person.key);
        return others.length < list.length ? others : [...list, person];
      }),
    toggleClub: (id: Id) =>
      setClubIds((ids) => (ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id])),
    /** Once for a screen. */
    async loadLists() {
      if (frequent) return;
      setFrequent('loading');
      const [often, all] = await Promise.all([loadFrequent(), loadFriends()]);
      setFriends(all);
      setFrequent(often);
    },
  };
}

export type Invitees = ReturnType<typeof useInvitees>;

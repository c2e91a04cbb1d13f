import { dotted, matches } from '@/core/text/names';
import { type FriendSummary } from '@/people/records';

import { instantOf } from '../dates';

// In which order friends stand, and which of them a search or a chip keeps.

let collator: Intl.Collator | undefined;
const lastTogether = ({ lastTogetherAt }: FriendSummary) => instantOf(lastTogetherAt) || 0;

/** Those on the track first, then those whom the rider rides with most. */
export function sortFriends(friends: readonly FriendSummary[]): FriendSummary[] {
  const names = (collator ??= new Intl.Collator('ru'));
  return [...friends].sort(
    (a, b) =>
      Number(Boolean(b.live)) - Number(Boolean(a.live)) ||
      (b.ridesTogether ?? 0) - (a.ridesTogether ?? 0) ||
      lastTogether(b) - lastTogether(a) ||
      names.compare(a.name ?? '', b.name ?? ''),
  );
}

export const matchFriend = ({ name, bike, city, team, ostraId }: FriendSummary, query: string): boolean =>
  query.split(/\s+/).every((word) => matches(word, name, bike, city, team, ostraId));

export type FriendChip = { key: string; label: string; kept: FriendSummary[] };

/** "all" always comes first. Any other chip is there only while it keeps somebody. */
export function friendChips(
  friends: FriendSummary[],
  clubs: readonly string[],
  myRegionGroup: string | null,
): [FriendChip, ...FriendChip[]] {
  const live = friends.filter((friend) => friend.live);
  const others = [
    { key: 'live', label: `На треке ${live.length}`, kept: live },
    { key: 'rode', label: 'Катались вместе', kept: friends.filter(({ ridesTogether }) => ridesTogether) },
    ...[...new Set(clubs)].map((name) => ({
      key: `club:${name}`,
      label: name,
      kept: friends.filter(({ team }) => team === name),
    })),
    {
      key: 'city',
      label: myRegionGroup ?? '',
      kept: friends.filter(({ regionGroup }) => myRegionGroup && regionGroup === myRegionGroup),
    },
  ];
  return [
    { key: 'all', label: `Все ${friends.length}`, kept: friends },
    ...others.filter(({ kept }) => kept.length > 0),
  ];
}

/** A row has room for two facts about a stranger. */
export const firstTwo = (...facts: (string | false | null | undefined)[]): string =>
  dotted(...facts.filter(Boolean).slice(0, 2));

import { type Id, sameId, type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { type CommunitySummary } from '@/people/records';

import { shortDate } from '../dates';
import { friendsText, labelOf, membersText } from '../vocabulary';

/** GET /teams */
export type CatalogueReply = Sent<{ teams: CommunitySummary[]; myRegionGroup: string }>;

export type Filter = 'region' | 'all' | 'club' | 'team' | 'open';
export type Standing = 'member' | 'requested';
type RegionGroup = string | null;

const KEEPS: Record<Filter, (team: CommunitySummary, group: RegionGroup) => boolean> = {
  region: ({ regionGroup }, group) => Boolean(group) && regionGroup === group,
  all: () => true,
  club: ({ label }) => label === 'клуб',
  team: ({ label }) => label !== 'клуб',
  open: ({ visibility }) => visibility === 'open',
};

export const filtered = (teams: readonly CommunitySummary[], filter: Filter, group: RegionGroup) =>
  teams.filter((team) => KEEPS[filter](team, group));

/** "Все", and the filters that would leave something. */
export function chipsFor(listed: readonly CommunitySummary[], group: RegionGroup) {
  const chips: { key: Filter; label: string }[] = [
    { key: 'region', label: group ?? '' },
    { key: 'all', label: 'Все' },
    { key: 'club', label: 'Клубы' },
    { key: 'team', label: 'Команды' },
    { key: 'open', label: 'Открытые' },
  ];
  return chips.filter(({ key }) => key === 'all' || filtered(listed, key, group).length > 0);
}

/** A section's heading, or a community. */
export type Line = string | CommunitySummary;

const section = (title: string, teams: readonly CommunitySummary[]): Line[] =>
  teams.length ? [`${title} · ${teams.length}`, ...teams] : [];

export function linesOf(teams: readonly CommunitySummary[], group: RegionGroup): Line[] {
  if (!group) return section('Все сообщества', teams);
  const far = teams.filter(({ regionGroup }) => regionGroup !== group);
  return [...section(group, filtered(teams, 'region', group)), ...section('Другие регионы', far)];
}

/** Why this one might be worth joining. */
export function clubReason({ friends, nextRide, activity30 }: CommunitySummary, now = new Date()) {
  if (friends?.count) return { kind: 'friends', text: `${friendsText(friends.count)} в составе` } as const;
  if (nextRide) {
    const day = shortDate(nextRide.startDate ?? nextRide.date, now);
    return { kind: 'ride', text: `выезд ${day} · ${nextRide.title || 'клубный'}` } as const;
  }
  if (!activity30) return null;
  const text = `${activity30} ${plural(activity30, 'событие', 'события', 'событий')} за месяц`;
  return { kind: 'activity', text } as const;
}

export const clubMeta = ({ label, city, region, memberCount }: CommunitySummary): string =>
  dotted(labelOf(label), city || region, membersText(memberCount));

export const withStanding = (
  teams: readonly CommunitySummary[],
  id: Id,
  myStatus: Standing,
): CommunitySummary[] =>
  teams.map((team) => {
    if (!sameId(team.id, id)) return team;
    const mine = myStatus === 'member';
    return { ...team, myStatus, mine, role: mine ? 'MEMBER' : team.role };
  });

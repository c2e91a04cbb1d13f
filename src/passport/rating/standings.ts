/*
 * Types the rows and replies of the season's ratings and holds what is derived from them for
 * display: the colours of the places, the order of the podium and a team's second line. The
 * functions are pure and leave their input as it was.
 */
import { type Id, type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { C, tone } from '@/ui/theme';

export type RatingLeader = { id: Id; place: number } & Sent<{
  name: string;
  avatarUrl: string;
  team: string;
  city: string;
  rating: number;
  me: boolean;
}>;

/** The reply of GET /rating/leaderboard. A `myPlace` of 0 is none. */
export type SeasonLeaderboard = Sent<{
  leaders: RatingLeader[];
  myRating: number;
  myPlace: number;
  total: number;
}>;

/** A row of `standings` in GET /rating/teams. */
export type TeamStanding = { teamId: Id; rank: number; name: string } & Sent<{
  logoUrl: string;
  city: string;
  riders: number;
  events: number;
  points: number;
}>;

/**
 * Partial, so a lookup by place is typed as possibly undefined and needs a fallback colour.
 */
export const PLACE_COLOR: Partial<Record<number, string>> = {
  1: C.gold,
  2: tone('#c9ccd4', '#2b2e36'),
  3: '#cd7f32',
};

/** From left to right. */
export const podiumOf = ([first, second, third]: readonly RatingLeader[]): RatingLeader[] =>
  [second, first, third].filter((leader) => leader !== undefined);

/**
 * Absent counts read as 0. The three words are the Russian forms for 1, 2 and 5.
 */
export const teamLine = ({ city, riders, events }: TeamStanding): string =>
  dotted(city, `${riders ?? 0} в зачёте`, counted(events ?? 0, 'этап', 'этапа', 'этапов'));

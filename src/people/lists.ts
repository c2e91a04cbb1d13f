import { type ApiOptions, useApi } from '@/core/load/useApi';

import { type CommunitySummary, type FriendsReply, type FriendSummary, type TeamsReply } from './records';

type ListOptions = ApiOptions & {
  /** False: nothing is asked yet, as under a sheet that is still closed. */
  wanted?: boolean;
};

const NO_FRIENDS: FriendSummary[] = [];
const NO_TEAMS: CommunitySummary[] = [];

/** The query, with `friends` empty until it has loaded. */
export function useFriends({ wanted = true, ...options }: ListOptions = {}) {
  const query = useApi<FriendsReply>(wanted ? '/friends' : null, options);
  return { ...query, friends: query.data?.friends ?? NO_FRIENDS };
}

/** The rider's own teams and clubs: the query, with `teams` empty until it has loaded. */
export function useMyTeams({ wanted = true, ...options }: ListOptions = {}) {
  const query = useApi<TeamsReply>(wanted ? '/teams/my' : null, options);
  return { ...query, teams: query.data?.teams ?? NO_TEAMS };
}

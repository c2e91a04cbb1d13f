import { router, useLocalSearchParams } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type Id, listOf } from '@/core/api/record';
import { type ApiOptions, leavesNothing, type Query, useApi } from '@/core/load/useApi';

import { type FeatureKey, type TeamRecord } from './records';

/** For how long the page and the management take a cached reply as current. */
export const FRESH_MS = 20_000;

export const INBOX = '/teams/my/requests';

/** A community's record on the server, or with a `tail` something of it: "/merch". */
export const teamPath = (id: Id, tail = ''): string => apiPath`/teams/${id}` + tail;

export const teamRoute = (id: Id): string => apiPath`/team/${id}`;
export const openTeam = (id: Id): void => router.navigate(teamRoute(id));
export const openTeamScreen = (screen: 'manage' | 'merch' | 'roster' | 'analytics', id: Id): void =>
  router.navigate(apiPath`/team/${screen}?id=${id}`);

/** The community that the screen's address names. */
export const useTeamId = (): string => [useLocalSearchParams<{ id?: string }>().id].flat()[0] ?? '';

/** An address without an id asks nothing. */
export const useOfTeam = <T>(id: string, tail: string, options?: ApiOptions) =>
  useApi<T>(id ? teamPath(id, tail) : null, options);

export const useTeam = (id: string, options?: ApiOptions) => useOfTeam<TeamRecord>(id, '', options);

/** A list that is empty after a failed load, and undefined before the first. */
export const listOrEmpty = <Reply, Row>(
  query: Pick<Query<Reply>, 'data' | 'error'>,
  pick: (reply: Reply) => Row[] | null | undefined,
): Row[] | undefined => {
  if (leavesNothing(query)) return [];
  return query.data === undefined ? undefined : listOf(pick(query.data));
};

export const isOn = ({ features }: Pick<TeamRecord, 'features'>, key: FeatureKey): boolean =>
  features?.[key] !== false;

export const isOwner = ({ myRole }: TeamRecord): boolean => myRole === 'OWNER';

export const canOpenManagement = ({ perms }: TeamRecord): boolean =>
  Boolean(perms?.editTeam || perms?.manageRequests);

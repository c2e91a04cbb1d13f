import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, listOf, sameId } from '@/core/api/record';
import { leavesNothing, useApi } from '@/core/load/useApi';
import { type CommunitySummary, type TeamsReply } from '@/people/records';

import { type TeamInbox } from '../records';
import { INBOX, listOrEmpty } from '../team';
import { type CatalogueReply, type Standing, withStanding } from './catalogue';

const TYPING_PAUSE_MS = 400;

/** The results of the text before stay until the new ones have come; a blank text drops them. */
function useSearch() {
  const [text, setText] = useState('');
  const [results, setResults] = useState<CommunitySummary[] | null>(null);
  useEffect(() => {
    if (!text.trim()) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const reply = await api.get<TeamsReply | null>(apiPath`/teams?q=${text.trim()}`).catch(() => null);
      if (isCurrent) setResults(listOf(reply?.teams));
    }, TYPING_PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [text]);
  function type(next: string) {
    setText(next);
    if (!next.trim()) setResults(null);
  }
  return { text, type, results, setResults };
}

export function useCatalogue() {
  const all = useApi<CatalogueReply>('/teams');
  const withFriends = useApi<TeamsReply>('/teams/friends');
  const inbox = useApi<TeamInbox>(INBOX);
  const { setResults, ...search } = useSearch();
  return {
    search,
    /** Undefined until the first reply. */
    listed: listOrEmpty(all, ({ teams }) => teams)?.filter(({ mine }) => !mine),
    group: all.data?.myRegionGroup || null,
    ofFriends: listOrEmpty(withFriends, ({ teams }) => teams) ?? [],
    invites: inbox.data?.invites,
    reload: () => Promise.all([all.reload(), withFriends.reload(), inbox.reload()]),
    onStatus(id: Id, standing: Standing) {
      // After a refusal the old list is hidden: a change must not bring it back.
      if (!leavesNothing(all))
        all.setData((now) => ({ ...now, teams: withStanding(listOf(now.teams), id, standing) }));
      setResults((now) => now && withStanding(now, id, standing));
      if (standing !== 'member' || leavesNothing(withFriends)) return;
      withFriends.setData(({ teams }) => ({ teams: listOf(teams).filter((team) => !sameId(team.id, id)) }));
    },
  };
}

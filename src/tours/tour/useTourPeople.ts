import { useEffect, useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { listOf } from '@/core/api/record';
import { type EventRecord } from '@/events/records/event';
import { showError, useAction } from '@/ui/sheets';

import { type PeopleList } from '../page/Participants';

const PAGE = 20;
const PAUSE_MS = 300;

type Page = Pick<EventRecord, 'participants' | 'participantCounts'>;

async function readPage(path: string): Promise<Page> {
  const page = await api.get<Page | null>(path);
  if (!page) throw noConnection(); // a public Wi-Fi's own page is not "nobody found"
  return page;
}

/** The first page comes with the tour; a search and the further pages are asked for. */
export function useTourPeople(event: EventRecord, confirmed: number): PeopleList {
  const [query, setText] = useState('');
  const [found, setFound] = useState<Page | null>(null);
  const [busy, run] = useAction();
  const generation = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const path = apiPath`/events/${event.id}/tour-participants`;

  // A reloaded tour folds the further pages away; what a search has found stays.
  const [firstPage, setFirstPage] = useState(event.participants);
  if (firstPage !== event.participants) {
    setFirstPage(event.participants);
    if (!query.trim()) setFound(null);
  }

  useEffect(
    () => () => {
      clearTimeout(timer.current);
      generation.current++;
    },
    [],
  );

  function setQuery(text: string) {
    setText(text);
    clearTimeout(timer.current);
    const mine = ++generation.current;
    if (!text.trim()) return setFound(null);
    timer.current = setTimeout(async () => {
      try {
        const page = await readPage(path + apiPath`?q=${text.trim()}&limit=${PAGE}`);
        if (mine === generation.current) setFound(page);
      } catch (error) {
        if (mine === generation.current) showError(error, 'найти участника');
      }
    }, PAUSE_MS);
  }

  const { participants, participantCounts: counts } = found ?? event;
  const rows = listOf(participants);

  async function loadMorePeople() {
    const mine = generation.current;
    const search = query.trim() ? apiPath`&q=${query.trim()}` : '';
    const page = await readPage(`${path}?offset=${rows.length}&limit=${PAGE}${search}`);
    if (mine === generation.current)
      setFound({ ...page, participants: [...rows, ...listOf(page.participants)] });
  }

  const left = Math.max(0, (counts?.matched ?? confirmed) - rows.length);
  const show = () => void run(loadMorePeople, { phrase: 'загрузить участников' });
  return {
    rows,
    canSearch: confirmed > 1,
    query,
    setQuery,
    more: counts?.hasMore ? { left, busy, show } : null,
  };
}

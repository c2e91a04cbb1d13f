import { type ReactNode, useState } from 'react';

import { Section } from '@/events/page/Section';
import { type EventParticipant } from '@/events/records/people';
import { byName } from '@/people/names';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { Panel } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ParticipantRow, type RowLook } from './ParticipantRow';

const [FIRST_ROWS, MORE_ROWS, SEARCH_FROM] = [15, 50, 9];

/** The rows that are shown, and the ways to others. */
export type PeopleList = {
  rows: EventParticipant[];
  canSearch: boolean;
  query: string;
  setQuery(text: string): void;
  more: { left: number; busy?: boolean; show(): void } | null;
};

/** For a list that the page has whole. */
export function useWholeList(people: EventParticipant[]): PeopleList {
  const [query, setQuery] = useState('');
  const [shown, setShown] = useState(FIRST_ROWS);
  const found = byName(people, query);
  return {
    rows: found.slice(0, shown),
    canSearch: people.length >= SEARCH_FROM,
    query,
    setQuery,
    more:
      found.length > shown ? { left: found.length - shown, show: () => setShown(shown + MORE_ROWS) } : null,
  };
}

type ParticipantsProps = {
  title: string;
  accent: string;
  /** null for somebody who may not see who takes part. */
  list: PeopleList | null;
  count: string;
  empty: string;
  lookOf: (person: EventParticipant) => RowLook;
  /** Between the count and the rows. */
  above?: ReactNode;
  children?: ReactNode;
};

export function Participants({
  title,
  accent,
  list,
  count,
  empty,
  lookOf,
  above,
  children,
}: ParticipantsProps) {
  const [searching, setSearching] = useState(false);
  if (!list)
    return (
      <Section title={title}>
        {above}
        {children}
      </Section>
    );
  const { rows, canSearch, query, setQuery, more } = list;
  const lens = (
    <IconButton
      icon={searching ? 'close' : 'search'}
      label={searching ? 'Закрыть поиск' : 'Поиск по участникам'}
      color={searching ? accent : C.mu}
      size={36}
      onPress={() => {
        setSearching(!searching);
        setQuery('');
      }}
    />
  );
  return (
    <Section title={title} right={canSearch || searching ? lens : null}>
      <Txt kind="bodySm" color={C.mu} style={{ marginTop: -8 }}>
        {count}
      </Txt>
      {above}
      {searching ? (
        <SearchField autoFocus placeholder="Поиск по имени" value={query} onChangeText={setQuery} />
      ) : null}
      {rows.length > 0 ? (
        <Panel flush>
          {/* By place: a further page may bring a rider again. */}
          {rows.map((person, i) => (
            <ParticipantRow key={i} person={person} accent={accent} divided={i > 0} {...lookOf(person)} />
          ))}
        </Panel>
      ) : (
        <Txt color={C.mu2}>{query.trim() ? 'Участники не найдены' : empty}</Txt>
      )}
      {more ? (
        <Button
          look="plain"
          label={`Показать ещё · ${more.left}`}
          spoken="Показать ещё участников"
          busy={more.busy}
          onPress={more.show}
        />
      ) : null}
      {children}
    </Section>
  );
}

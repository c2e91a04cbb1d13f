/*
 * Draws people who are offered for friendship, each with a control that follows their `status`.
 * `CandidateRow` leaves opening and adding to its caller, while `CandidateRows` wires a whole list
 * to the passport and to one shared `onAdd`. No relation is stored here: a button gives way to a
 * tick or a note only when the caller passes a person with a new status.
 */
import { type ReactNode } from 'react';

import { openPassport } from '@/people/openPassport';
import { PersonRow } from '@/people/PersonRow';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NAMELESS, personSub } from './candidates';
import { type RiderCandidate } from './records';
import { Rows } from './Rows';

type CandidateRowProps = {
  person: RiderCandidate;
  sub: string | null;
  divided: boolean;
  /** In the sheet, where a row may have a cross as well. */
  compact?: boolean;
  onOpen: () => void;
  /** Its failure is told here. */
  onAdd: () => Promise<unknown>;
  /**
   * Further controls, placed after the row's own one.
   */
  children?: ReactNode;
};

/** Somebody who is offered for friendship, with what their relation to the rider allows. */
export function CandidateRow({ person, sub, divided, compact, onOpen, onAdd, children }: CandidateRowProps) {
  // The busy flag belongs to this row, so a request under way here leaves the buttons of other
  // rows usable.
  const [asking, run] = useAction();
  const { status, avatarUrl } = person;
  // An empty name falls through to the phone book's one as well. With neither, the title is
  // `NAMELESS` and the spoken texts use a general word.
  const name = person.name || person.bookName;
  // Accepting and asking both go through `onAdd`; this flag changes only the look and the words of
  // the button.
  const hasAsked = status === 'incoming';
  // Any status but "friend" and "outgoing" ends at the button. Its spoken label for a nameless
  // person is "Добавить райдера в друзья", or "Добавить райдера" when compact.
  const control =
    status === 'friend' ? (
      <Icon name="checkmark-circle" size={24} color={C.grn} label="в друзьях" />
    ) : status === 'outgoing' ? (
      <Txt kind="note">отправлено</Txt>
    ) : (
      <Button
        small
        look={hasAsked ? 'filled' : 'tinted'}
        icon={hasAsked || compact ? undefined : 'person-add'}
        label={hasAsked ? 'Принять' : 'В друзья'}
        spoken={`${hasAsked ? 'Принять' : 'Добавить'} ${name || 'райдера'}${compact ? '' : ' в друзья'}`}
        busy={asking}
        onPress={() => void run(onAdd)}
      />
    );
  return (
    <PersonRow
      person={{ name, avatarUrl }}
      title={name || NAMELESS}
      sub={sub}
      size={compact ? 38 : 40}
      divided={divided}
      spoken={`${name || 'Райдер'}, открыть паспорт`}
      onPress={onOpen}
      actions={
        <>
          {control}
          {children}
        </>
      }
    />
  );
}

type CandidateRowsProps = {
  title?: string;
  right?: ReactNode;
  people: RiderCandidate[];
  /**
   * The promise should settle only when the request has, since the row's action runs on it.
   */
  onAdd: (person: RiderCandidate) => Promise<unknown>;
};

/** Whom a search or the phone book has found, each with what ties them to the rider. */
export const CandidateRows = ({ people, onAdd, ...head }: CandidateRowsProps) => (
  <Rows {...head} items={people}>
    {(person, divided) => (
      <CandidateRow
        key={person.id}
        person={person}
        sub={personSub(person)}
        divided={divided}
        onOpen={() => openPassport(person.id)}
        onAdd={() => onAdd(person)}
      />
    )}
  </Rows>
);

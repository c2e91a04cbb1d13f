import { openPassport } from '@/people/openPassport';
import { type FriendSummary } from '@/people/records';
import { Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { CandidateRow } from './CandidateRow';
import { personSub } from './candidates';
import { matchFriend } from './friends';
import { type Friendships } from './friendships';
import { FriendRows } from './FriendsList';
import { type RiderCandidate } from './records';
import { Rows } from './Rows';
import { type Query } from './search';
import { Muted } from '../pieces';

type SearchResultsProps = Query & {
  pane: Friendships;
  friends: FriendSummary[];
  results: RiderCandidate[];
  searching: boolean;
  /** The request by the number is under way. */
  sending: boolean;
  onSend: () => void;
};

const Nobody = ({ query, number, sending, onSend }: SearchResultsProps) =>
  number ? (
    <Panel flush>
      <ListRow
        icon="call-outline"
        color={C.acc}
        title={`Отправить заявку на ${query}`}
        sub="Если номер есть в приложении, человек получит заявку"
        spoken="Отправить заявку по номеру"
        right={sending ? <Spinner /> : undefined}
        disabled={sending}
        onPress={onSend}
      />
    </Panel>
  ) : (
    <Muted>Никого не нашли. Попробуйте полное имя, номер телефона или Ostra ID.</Muted>
  );

/** What stands in place of the lists while something is typed: friends first, then everybody else. */
export function SearchResults(props: SearchResultsProps) {
  const { pane, query, isPhone, term, friends, results, searching } = props;
  if (isPhone && !term) return <Muted>Наберите номер целиком</Muted>;
  const matching = isPhone ? [] : friends.filter((friend) => matchFriend(friend, query));
  return (
    <>
      {isPhone ? null : (
        <>
          <SectionTitle>{`СРЕДИ ДРУЗЕЙ · ${matching.length}`}</SectionTitle>
          <FriendRows friends={matching} onChanged={pane.lists.loadAll} />
          {matching.length === 0 ? <Muted>Среди друзей никого — смотрите ниже</Muted> : null}
        </>
      )}
      {term && (results.length > 0 || matching.length === 0) ? (
        <>
          <SectionTitle right={searching ? <Spinner /> : null}>В OSTRA.VELUND</SectionTitle>
          <Rows items={results}>
            {(person, divided) => (
              <CandidateRow
                key={person.id}
                person={person}
                sub={personSub(person)}
                divided={divided}
                onOpen={() => openPassport(person.id)}
                onAdd={() => pane.addPerson(person)}
              />
            )}
          </Rows>
          {searching || results.length > 0 ? null : <Nobody {...props} />}
        </>
      ) : null}
    </>
  );
}

import { Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CandidateRows } from './CandidateRow';
import { type RiderCandidate } from './records';
import { type Query } from './search';

// What stands around the friends that match while something is typed.

export function FoundFriends({ isPhone, term, count }: Query & { count: number }) {
  if (isPhone) return term ? null : <Txt kind="note">Наберите номер целиком</Txt>;
  return (
    <>
      <SectionTitle>{`СРЕДИ ДРУЗЕЙ · ${count}`}</SectionTitle>
      {count ? null : <Txt kind="note">Среди друзей никого — смотрите ниже</Txt>}
    </>
  );
}

type FoundRidersProps = Query & {
  results: RiderCandidate[];
  searching: boolean;
  /** Whether friends match, too: then nobody else need be found. */
  hasFriends: boolean;
  onAdd: (person: RiderCandidate) => Promise<unknown>;
  /** The request by the number is under way. */
  sending: boolean;
  onSend: () => void;
};

const Nobody = ({ query, number, sending, onSend }: FoundRidersProps) =>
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
    <Txt kind="note">Никого не нашли. Попробуйте полное имя, номер телефона или Ostra ID.</Txt>
  );

export function FoundRiders(props: FoundRidersProps) {
  const { term, results, searching, hasFriends, onAdd } = props;
  if (!term || (hasFriends && results.length === 0)) return null;
  return (
    <>
      <SectionTitle right={searching ? <Spinner /> : null}>В OSTRA.VELUND</SectionTitle>
      <CandidateRows people={results} onAdd={onAdd} />
      {searching || results.length > 0 ? null : <Nobody {...props} />}
    </>
  );
}

import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { sameId } from '@/core/api/record';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { openPassport } from '@/people/openPassport';
import { usePhoneInput } from '@/people/phoneInput';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { Column, Row } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { CandidateRow } from './CandidateRow';
import { personSub } from './candidates';
import { FindRidersSheet } from './FindRidersSheet';
import { friendChips } from './friends';
import { createFriendships } from './friendships';
import { FriendsList, OnTrack } from './FriendsList';
import { type RiderCandidate } from './records';
import { BlockedRow, IncomingRow, OutgoingRow } from './requestRows';
import { Rows } from './Rows';
import { queryOf } from './search';
import { SearchResults } from './SearchResults';
import { Muted } from '../pieces';

type FriendsPaneProps = {
  /** Each change to something but zero reloads the lists. */
  reloadSignal?: number;
  /** The names of the rider's own teams and clubs. */
  clubs?: readonly string[];
  /** Each change to something but zero opens the sheet that finds riders. */
  findSignal?: number;
  coridersEventId?: string | null;
};

/** The rider's friendships, as a column for a screen's scroller. */
export function FriendsPane({
  reloadSignal = 0,
  clubs = [],
  findSignal = 0,
  coridersEventId = null,
}: FriendsPaneProps) {
  const [pane] = useState(createFriendships);
  const { lists, search, discovery } = pane;
  const { friends, myRegionGroup, incoming, outgoing, blocked, loading } = useStore(lists.state);
  useScreenFocus(pane.watch);
  useEffect(() => search.stop, [search]);
  useEffect(() => {
    if (reloadSignal) void lists.loadAll();
  }, [reloadSignal, lists]);

  const isStranger = ({ id, status }: RiderCandidate) =>
    status !== 'friend' && !friends.some((friend) => sameId(friend.id, id));
  const { text, searching, ...found } = useStore(search.state);
  const results = found.results.filter(isStranger);
  const finds = useStore(discovery.finds).filter(isStranger);
  const discovering = useStore(discovery.running);
  const field = usePhoneInput(text, search.type, 'search');
  const query = queryOf(text);

  const [chip, setChip] = useState('all');
  const chips = friendChips(friends, clubs, myRegionGroup);
  const chosen = chips.find(({ key }) => key === chip) ?? chips[0];
  if (chosen.key !== chip) setChip(chosen.key);

  const [closedSignal, setClosedSignal] = useState(0);
  const [sending, run] = useAction();
  function sendByPhone() {
    const { number } = query;
    if (number && results.length === 0 && !searching) void run(() => pane.requestByPhone(number));
  }
  function findFromContacts() {
    search.type(''); // the finds stand among the lists, which a search hides
    void discovery.findFromContacts();
  }

  const { height } = useWindowDimensions();
  const hasFinds = finds.length > 0;
  return (
    // Short results would let the scroller fall back, and the field with it, under the keyboard.
    <Column gap={10} style={query.query ? { minHeight: height * 0.85 } : null}>
      <Row>
        <SearchField
          {...field}
          placeholder="Имя, мотоцикл, номер или Ostra ID"
          aria-label="Поиск друзей и райдеров"
          onSubmitEditing={sendByPhone}
          style={{ flex: 1 }}
        />
        <IconButton
          icon={hasFinds ? 'book' : 'book-outline'}
          label={hasFinds ? 'Скрыть найденных в телефонной книге' : 'Найти друзей из телефонной книги'}
          size={46}
          color={hasFinds ? C.onAcc : C.acc}
          style={hasFinds && { backgroundColor: C.acc, borderColor: C.acc }}
          busy={discovering}
          onPress={hasFinds ? discovery.hide : findFromContacts}
        />
      </Row>
      {query.query ? (
        <SearchResults {...query} {...{ pane, friends, results, searching, sending }} onSend={sendByPhone} />
      ) : (
        <>
          <Muted>
            Ищите по имени, мотоциклу, номеру или Ostra ID · книжка справа найдёт своих из телефона
          </Muted>
          <Rows title={`ЗАЯВКИ В ДРУЗЬЯ · ${incoming.length}`} items={incoming}>
            {(item, divided) => <IncomingRow key={item.id} {...{ item, divided, pane }} />}
          </Rows>
          <OnTrack friends={friends} />
          <Rows
            title={`ИЗ ВАШЕЙ ТЕЛЕФОННОЙ КНИГИ · ${finds.length}`}
            right={<Button small look="link" label="Скрыть" onPress={discovery.hide} />}
            items={finds}
          >
            {(person, divided) => (
              <CandidateRow
                key={person.id}
                person={person}
                sub={personSub(person)}
                divided={divided}
                onOpen={() => openPassport(person.id)}
                onAdd={() => pane.addDiscovered(person)}
              />
            )}
          </Rows>
          {loading ? (
            <ShimmerList count={4} height={64} />
          ) : (
            <FriendsList {...{ friends, chips, chosen }} onChoose={setChip} onChanged={lists.loadAll} />
          )}
          <Rows title="ОТПРАВЛЕННЫЕ" items={outgoing}>
            {(item, divided) => <OutgoingRow key={item.id} {...{ item, divided, pane }} />}
          </Rows>
          <Rows title="ЗАБЛОКИРОВАННЫЕ" items={blocked}>
            {(item, divided) => <BlockedRow key={item.friendship_id} {...{ item, divided, pane }} />}
          </Rows>
        </>
      )}
      <FindRidersSheet
        visible={findSignal !== 0 && findSignal !== closedSignal}
        onClose={() => setClosedSignal(findSignal)}
        coridersEventId={coridersEventId}
        onBook={findFromContacts}
        onChanged={() => void lists.loadAll().then(lists.pollRequests)}
      />
    </Column>
  );
}

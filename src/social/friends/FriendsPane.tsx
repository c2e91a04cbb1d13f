import { type LegendListRef } from '@legendapp/list/react-native';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { sameId } from '@/core/api/record';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { usePhoneInput } from '@/people/phoneInput';
import { type FriendSummary } from '@/people/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { useKeyboardInset } from '@/ui/keyboard';
import { Column, Row } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { ScreenList } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CardLine, cardLines, CardPart } from '../CardPart';
import { CandidateRows } from './CandidateRow';
import { FindRidersSheet } from './FindRidersSheet';
import { FriendRow } from './FriendRow';
import { friendChips, matchFriend } from './friends';
import { FriendsHead, OnTrack } from './FriendsHead';
import { createFriendships } from './friendships';
import { type RiderCandidate } from './records';
import { BlockedRow, IncomingRow, OutgoingRow } from './requestRows';
import { Rows } from './Rows';
import { queryOf } from './search';
import { FoundFriends, FoundRiders } from './SearchResults';
import { useLanding } from './useLanding';

const ROW_HEIGHT = 70;

type FriendsPaneProps = {
  /** Scrolls away with the pane, above it. */
  above: ReactNode;
  /** The page opens scrolled down to the pane; 'soon' until what stands above it has loaded. */
  landing?: 'soon' | 'now';
  /** Renews what stands above, at a pull. */
  onRefresh: () => Promise<unknown>;
  /** The names of the rider's own teams and clubs. */
  clubs: readonly string[];
  /** The sheet that finds riders is open. */
  finding: boolean;
  onFindingEnd: () => void;
  coridersEventId: string | null;
};

const keyOf = ({ item }: CardLine<FriendSummary>) => String(item.id);

/** The rider's friendships. Friends can be hundreds, so the pane is a list of them, with all else around. */
export function FriendsPane({
  above,
  landing,
  onRefresh,
  clubs,
  finding,
  onFindingEnd,
  coridersEventId,
}: FriendsPaneProps) {
  const [pane] = useState(createFriendships);
  const { lists, search, discovery } = pane;
  const { friends, myRegionGroup, incoming, outgoing, blocked, loading } = useStore(lists.state);
  useScreenFocus(pane.watch);
  useEffect(() => search.stop, [search]);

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
  const matching = query.isPhone ? [] : friends.filter((friend) => matchFriend(friend, query.query));
  const listed = query.query ? matching : chosen.kept;

  const [sending, run] = useAction();
  function sendByPhone() {
    const { number } = query;
    if (number && results.length === 0 && !searching) void run(() => pane.requestByPhone(number));
  }
  function findFromContacts() {
    search.type(''); // the finds stand among the lists, which a search hides
    void discovery.findFromContacts();
  }
  function pull() {
    void lists.loadAll();
    return onRefresh();
  }

  const list = useRef<LegendListRef>(null);
  const onPaneLayout = useLanding(list, landing);
  const { height } = useWindowDimensions();
  const [isTyping, setTyping] = useState(false);
  // Else short results would let the page fall back, and take the field under the keyboard.
  const typingRoom = isTyping || query.query ? height * 0.8 : 0;
  // While the friends load, or are few, the page would be too short to land here.
  const landingRoom = landing ? height * 0.8 - listed.length * ROW_HEIGHT : 0;
  // Android brings the search above the keyboard only when what scrolls gets shorter.
  const keyboard = useKeyboardInset();

  const hasFinds = finds.length > 0;
  const searchRow = (
    <Row>
      <SearchField
        {...field}
        placeholder="Имя, мотоцикл, номер или Ostra ID"
        aria-label="Поиск друзей и райдеров"
        onSubmitEditing={sendByPhone}
        onFocus={() => setTyping(true)}
        onBlur={() => setTyping(false)}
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
  );
  const waiting = (
    <>
      <Txt kind="note">
        Ищите по имени, мотоциклу, номеру или Ostra ID · книжка справа найдёт своих из телефона
      </Txt>
      <Rows title={`ЗАЯВКИ В ДРУЗЬЯ · ${incoming.length}`} items={incoming}>
        {(item, divided) => <IncomingRow key={item.id} item={item} divided={divided} pane={pane} />}
      </Rows>
      <OnTrack friends={friends} />
      <CandidateRows
        title={`ИЗ ВАШЕЙ ТЕЛЕФОННОЙ КНИГИ · ${finds.length}`}
        right={<Button small look="link" label="Скрыть" onPress={discovery.hide} />}
        people={finds}
        onAdd={pane.addDiscovered}
      />
      {loading ? (
        <ShimmerList count={4} height={64} />
      ) : (
        <FriendsHead friends={friends} chips={chips} chosen={chosen} onChoose={setChip} />
      )}
    </>
  );
  const others = (
    <>
      {chosen.key === 'all' && friends.length > 2 ? (
        <Txt kind="note" center>
          Удерживайте строку — все действия · сдвиньте влево — убрать или заблокировать
        </Txt>
      ) : null}
      <Rows title="ОТПРАВЛЕННЫЕ" items={outgoing}>
        {(item, divided) => <OutgoingRow key={item.id} item={item} divided={divided} pane={pane} />}
      </Rows>
      <Rows title="ЗАБЛОКИРОВАННЫЕ" items={blocked}>
        {(item, divided) => <BlockedRow key={item.friendship_id} item={item} divided={divided} pane={pane} />}
      </Rows>
    </>
  );
  return (
    <>
      <ScreenList
        listRef={list}
        data={cardLines(listed)}
        keyExtractor={keyOf}
        renderItem={({ item: { item, ...place } }) => (
          <CardPart {...place}>
            <FriendRow f={item} onChanged={lists.loadAll} />
          </CardPart>
        )}
        estimatedItemSize={ROW_HEIGHT}
        gap={0}
        onRefresh={pull}
        style={{ flex: 1, marginBottom: keyboard }}
        ListHeaderComponent={
          <Column gap={12} style={{ paddingBottom: 10 }}>
            {above}
            <Column gap={10} onLayout={onPaneLayout}>
              {searchRow}
              {query.query ? <FoundFriends {...query} count={matching.length} /> : waiting}
            </Column>
          </Column>
        }
        ListEmptyComponent={<View />} // else an emptied list keeps the room of its last row
        ListFooterComponent={
          <Column gap={10} style={{ minHeight: Math.max(typingRoom, landingRoom), paddingTop: 10 }}>
            {query.query ? (
              <FoundRiders
                {...query}
                results={results}
                searching={searching}
                sending={sending}
                hasFriends={matching.length > 0}
                onAdd={pane.addPerson}
                onSend={sendByPhone}
              />
            ) : (
              others
            )}
          </Column>
        }
      />
      <FindRidersSheet
        visible={finding}
        onClose={onFindingEnd}
        coridersEventId={coridersEventId}
        onBook={findFromContacts}
        onChanged={() => void lists.loadAll().then(lists.pollRequests)}
      />
    </>
  );
}

/*
 * Draws the sheet from which a rider calls people to an outing. `useInvitations` supplies the
 * state of the invitations and the means to change it, and these props are handed down through the
 * tabs to the rows, so all parts read the same data. People who already have an answer are left
 * out, the search narrows the others by name, and they are split into frequent companions and the
 * rest; clubs have a tab of their own. Local state holds only the chosen tab, the search text and
 * the open club.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { listOf, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { answerOf, type InviteProps, useInvitations } from '@/events/invite/invitations';
import { InviteNote } from '@/events/invite/InviteNote';
import { type InviteCandidate } from '@/events/invite/records';
import { byName } from '@/people/names';
import { haptic } from '@/platform/device/haptics';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { LuxTabs } from '@/ui/lux';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CandidateRows, ClubBlock, InvitedChip } from './inviteRows';

/**
 * With two people in the list each is called by hand; from three on the button for all appears.
 */
const ALL_AT_ONCE_FROM = 3;

const Nobody = ({ children }: { children: string }) => (
  <Txt color={C.mu2} center style={styles.gap}>
    {children}
  </Txt>
);

/**
 * Both lists arrive already filtered. `query` is needed only to choose the message when they are
 * empty.
 */
type PeopleProps = InviteProps & { frequent: InviteCandidate[]; friends: InviteCandidate[]; query: string };

function People({ frequent, friends, query, ...invite }: PeopleProps) {
  const { invites, now } = invite;
  // Someone can be in both lists and must be shown once. With friends 1, 2, 3 and 2 among the
  // frequent ones, the rest are 1 and 3.
  const rest = friends.filter(({ userId }) => !frequent.some((one) => sameId(one.userId, userId)));
  if (frequent.length + rest.length === 0) {
    // An empty list has three possible reasons: the search matches nobody, all friends have been
    // invited, or there are none. The search is considered first, because the filter alone may
    // have emptied the lists.
    const why = now.candidates.already?.length ? 'Все друзья уже приглашены' : 'Друзей в приложении пока нет';
    return <Nobody>{query.trim() ? 'Никого не нашлось' : why}</Nobody>;
  }
  // Calls only `rest`, not the frequent companions above it. As the list is filtered, an active
  // search limits both the number on the button and the people it invites.
  const all = (
    <Button
      small
      look="tinted"
      label={`Позвать всех · ${rest.length}`}
      busy={now.batching}
      onPress={() => void invites.inviteMany(rest)}
    />
  );
  return (
    <>
      {frequent.length > 0 ? (
        <>
          <SectionTitle>ЧАСТО КАТАЕТЕСЬ ВМЕСТЕ</SectionTitle>
          <Panel flush>
            <CandidateRows {...invite} people={frequent} />
          </Panel>
        </>
      ) : null}
      {rest.length > 0 ? (
        <>
          <SectionTitle right={rest.length >= ALL_AT_ONCE_FROM ? all : null}>
            {frequent.length > 0 ? 'ОСТАЛЬНЫЕ' : 'ДРУЗЬЯ'}
          </SectionTitle>
          <Panel flush>
            <CandidateRows {...invite} people={rest} />
          </Panel>
        </>
      ) : null}
    </>
  );
}

function Clubs(invite: InviteProps) {
  // One id for the whole list means that opening a club closes the one that was open; null means
  // that all are closed.
  const [openId, setOpenId] = useState<string | number | null>(null);
  const clubs = listOf(invite.now.candidates.teams);
  if (clubs.length === 0) return <Nobody>Вы пока не состоите в командах и клубах</Nobody>;
  return clubs.map((club) => (
    <ClubBlock
      key={club.id}
      {...invite}
      club={club}
      open={openId === club.id}
      onToggle={() => {
        haptic('selection');
        // A press on the open club closes it.
        setOpenId(openId === club.id ? null : club.id);
      }}
    />
  ));
}

/**
 * The search text is kept here and not in the people's tab, so it survives a visit to the clubs.
 * The open club is kept inside `Clubs` and is forgotten when the tab changes.
 */
function Candidates({ unified, ...invite }: InviteProps & { unified: boolean }) {
  const [tab, setTab] = useState<'people' | 'teams'>('people');
  const [query, setQuery] = useState('');
  const { already, contacts, frequent, teams } = invite.now.candidates;
  // Applied to friends and frequent companions alike, so a person who gets an answer leaves both
  // lists.
  const offered = (people: typeof contacts) =>
    byName(
      listOf(people).filter((one) => !answerOf(invite.now, one)),
      query,
    );
  // The tab's label counts this filtered list, so its number follows the search. It includes
  // friends who are drawn among the frequent ones, and can therefore be larger than the number on
  // the button for all.
  const friends = offered(contacts);
  return (
    <>
      {already?.length ? (
        <>
          <SectionTitle>{`УЖЕ ПРИГЛАШЕННЫЕ · ${already.length}`}</SectionTitle>
          <ScrollView horizontal showsHorizontalScrollIndicator={false}>
            {already.map((rider) => (
              <InvitedChip key={rider.userId} rider={rider} unified={unified} />
            ))}
          </ScrollView>
        </>
      ) : null}
      <LuxTabs
        fill
        value={tab}
        onChange={setTab}
        items={[
          ['people', dotted('Друзья', friends.length)],
          ['teams', dotted('Команды', teams?.length)],
        ]}
      />
      {tab === 'people' ? (
        <>
          <SearchField placeholder="Имя…" clearLabel="Убрать" value={query} onChangeText={setQuery} />
          <People {...invite} frequent={offered(frequent)} friends={friends} query={query} />
        </>
      ) : (
        <Clubs {...invite} />
      )}
    </>
  );
}

type InviteContactsSheetProps = { eventId: string; visible: boolean; unified: boolean; onClose: () => void };

/** Who has been called to the ride and how they are doing; calls more without leaving the recording. */
export function InviteContactsSheet({ eventId, visible, unified, onClose }: InviteContactsSheetProps) {
  // `opening` is taken out of the props to serve as the key of `Candidates`: when it changes,
  // React mounts them anew, and the tab and the search text start afresh.
  const { opening, ...invite } = useInvitations(eventId, visible);
  return (
    <AppSheet visible={visible} onClose={onClose} scroll snapTo="80%">
      <Column gap={10} style={styles.content}>
        <Row>
          <Txt role="heading" kind="title" grow>
            Позвать на выезд
          </Txt>
          <IconButton icon="close" label="Закрыть" onPress={onClose} />
        </Row>
        <InviteNote {...invite} />
        {invite.now.loading ? (
          <Spinner style={styles.gap} />
        ) : (
          <Candidates key={opening} {...invite} unified={unified} />
        )}
      </Column>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingBottom: 8 },
  gap: { marginVertical: 32 },
});

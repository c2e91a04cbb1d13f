import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { type Id, listOf, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { byName, riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { Icon } from '@/ui/Icon';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { afterSheet } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubRow } from './ClubRow';
import { type InviteProps, isInvited, useInvitations } from './invitations';
import { InviteNote } from './InviteNote';
import { type InviteCandidate } from './records';
import { personLine, type Wording, wordingOf } from './wording';

const SEARCH_FROM = 6;

type Shared = InviteProps & { wording: Wording; accent: string; onClose: () => void };
type PersonProps = Shared & { person: InviteCandidate };

const passportOf = ({ person: { userId, name }, onClose }: PersonProps) => ({
  spoken: `Открыть паспорт: ${name || 'райдер'}`,
  onPress() {
    if (!userId) return;
    onClose();
    afterSheet(() => openPassport(userId));
  },
});

const Plus = ({ invites, now, person, accent, size }: PersonProps & { size: number }) => (
  <IconButton
    icon="add"
    label={`Пригласить ${person.name || 'райдера'}`}
    size={size}
    color={C.bg}
    busy={now.people.get(String(person.userId)) === 'loading'}
    onPress={() => void invites.invitePerson(person)}
    style={{ borderRadius: size / 2, borderWidth: 0, backgroundColor: accent }}
  />
);

function FrequentRider(props: PersonProps) {
  const { person } = props;
  const { spoken, onPress } = passportOf(props);
  return (
    <View>
      <Pressable role="button" aria-label={spoken} onPress={onPress} style={styles.frequent}>
        <Avatar uri={person.avatarUrl} name={person.name} size={52} />
        <Txt kind="caption" center lines={2} maxFontSizeMultiplier={1.1}>
          {riderName(person)}
        </Txt>
      </Pressable>
      <View style={styles.badge}>
        <Plus {...props} size={28} />
      </View>
    </View>
  );
}

function FriendRow(props: PersonProps & { divided: boolean }) {
  const { now, person, wording, accent, divided } = props;
  const done = isInvited(now, person) || Boolean(person.clubInvited);
  const line = personLine(now, person, wording, accent);
  return (
    <ListRow
      {...passportOf(props)}
      divided={divided}
      left={<Avatar uri={person.avatarUrl} name={person.name} size={38} style={done && styles.dim} />}
      title={riderName(person)}
      titleColor={done ? C.mu : undefined}
      actions={
        done ? <Icon name="checkmark-circle" size={26} color={accent} /> : <Plus {...props} size={36} />
      }
    >
      {line.text ? (
        <Txt kind="note" color={readable(line.color)} lines={2}>
          {line.text}
        </Txt>
      ) : null}
    </ListRow>
  );
}

function Candidates(shared: Shared) {
  const { now, wording, accent, onClose } = shared;
  const [query, setQuery] = useState('');
  const contacts = listOf(now.candidates.contacts);
  const clubs = listOf(now.candidates.teams);
  const frequent = listOf(now.candidates.frequent).filter((one) => !isInvited(now, one) && !one.clubInvited);
  const friends = byName(
    contacts.filter(({ userId }) => !frequent.some((one) => sameId(one.userId, userId))),
    query,
  );
  const nobody = query.trim()
    ? 'Никого не нашлось — проверьте имя'
    : contacts.length === 0
      ? 'Друзей пока нет — добавляйте их, и они появятся здесь'
      : 'Все ваши друзья — в списке выше';
  return (
    <>
      {frequent.length > 0 ? (
        <>
          <SectionTitle>Чаще всего катаетесь</SectionTitle>
          <ScrollView horizontal showsHorizontalScrollIndicator={false} keyboardShouldPersistTaps="handled">
            {frequent.map((person) => (
              <FrequentRider key={person.userId} {...shared} person={person} />
            ))}
          </ScrollView>
        </>
      ) : null}
      {clubs.length > 0 ? (
        <>
          <SectionTitle>Клубы и команды</SectionTitle>
          <Panel flush>
            {clubs.map((club, i) => (
              <ClubRow key={club.id} {...shared} club={club} divided={i > 0} />
            ))}
          </Panel>
        </>
      ) : null}
      <SectionTitle>Друзья</SectionTitle>
      {contacts.length >= SEARCH_FROM ? (
        <SearchField
          placeholder="Поиск по друзьям"
          clearLabel="Очистить поиск"
          value={query}
          onChangeText={setQuery}
        />
      ) : null}
      {friends.length > 0 ? (
        <Panel flush>
          {friends.map((person, i) => (
            <FriendRow key={person.userId} {...shared} person={person} divided={i > 0} />
          ))}
        </Panel>
      ) : (
        <Txt color={C.mu2}>{nobody}</Txt>
      )}
      <Button
        color={accent}
        label={dotted(
          'Готово',
          now.count > 0 && `${wording.booking ? 'приглашено' : 'позвали'} ${now.count}`,
        )}
        onPress={onClose}
      />
    </>
  );
}

type EventInviteSheetProps = {
  eventId: Id;
  visible: boolean;
  onClose: () => void;
  /** "RACE", "TOUR", "TRAINING"; anything else is a friendly ride. */
  kind?: string;
  accent?: string;
};

/** Invites friends one by one, and clubs as a whole. */
export function EventInviteSheet({ eventId, visible, onClose, kind, accent = C.grn }: EventInviteSheetProps) {
  const { opening, ...invite } = useInvitations(eventId, visible);
  const wording = wordingOf(kind);
  return (
    <AppSheet
      visible={visible}
      onClose={onClose}
      title={wording.title}
      scroll
      snapTo="88%"
      backgroundColor={C.bg2}
    >
      <Column gap={10} style={styles.content}>
        {wording.booking ? (
          <Txt kind="bodySm" color={C.mu}>
            {wording.booking.hint}
          </Txt>
        ) : null}
        <InviteNote {...invite} />
        {invite.now.loading ? (
          <Spinner color={accent} style={styles.spinner} />
        ) : (
          <Candidates key={opening} {...invite} wording={wording} accent={accent} onClose={onClose} />
        )}
      </Column>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingBottom: 8 },
  spinner: { marginVertical: 40 },
  frequent: { width: 84, alignItems: 'center', gap: 10 },
  badge: { position: 'absolute', top: 30, right: 4 },
  dim: { opacity: 0.5 },
});

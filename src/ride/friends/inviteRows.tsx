/*
 * Draws the riders and clubs that can be invited, and the chips of riders already invited. No
 * component here keeps state: `now` tells what is loading or answered, and presses go out through
 * `invites`, so a row changes when its parent passes a new `now`. ClubBlock hands both on to
 * CandidateRows for its member list. InvitedChip stands apart and takes its icon, words and colour
 * from markOf, with LiveDots adding the result of contactOf.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { ZoomIn } from 'react-native-reanimated';

import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { answerOf, type InviteProps, isClubInvited, isInvited } from '@/events/invite/invitations';
import { type InviteCandidate, type InviteClub, type InvitedRider } from '@/events/invite/records';
import { firstName } from '@/people/names';
import { PersonRow } from '@/people/PersonRow';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { Spinner } from '@/ui/Spinner';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { contactOf, markOf } from './invited';

/**
 * Needs a reading that is not null, so the caller tests `rider.live` first. contactOf may give an
 * empty text when the charge or the age is unknown; the icon then stands alone.
 */
function LiveDots({ live }: { live: NonNullable<InvitedRider['live']> }) {
  const { icon, text, color } = contactOf(live);
  return (
    <Row gap={3}>
      <Icon name={icon} size={12} color={readable(color)} />
      <Txt kind="micro" color={readable(color)} lines={1}>
        {text}
      </Txt>
    </Row>
  );
}

/**
 * The badge on the avatar and the words under the name come from one markOf result, so they cannot
 * disagree. `unified` is merely passed on to choose the wording for a missing answer.
 */
export function InvitedChip({ rider, unified }: { rider: InvitedRider; unified: boolean }) {
  const { icon, text, color } = markOf(rider, unified);
  return (
    <Column gap={2} style={styles.chip}>
      <View>
        <Avatar uri={rider.avatarUrl} name={rider.name} size={52} />
        <View style={[styles.mark, { backgroundColor: color }]}>
          <Icon name={icon} size={11} color={C.bg} />
        </View>
      </View>
      <Txt kind="caption" lines={1}>
        {rider.host ? '★ ' : ''}
        {firstName(rider.name)}
      </Txt>
      <Txt kind="micro" color={readable(color)} lines={1}>
        {text}
      </Txt>
      {rider.live ? <LiveDots live={rider.live} /> : null}
    </Column>
  );
}

/** A press anywhere on a row invites: the rider is in gloves. */
export const CandidateRows = ({ invites, now, people }: InviteProps & { people: InviteCandidate[] }) =>
  people.map((person, i) => {
    // A Map does not convert its keys, so a numeric id would miss an entry stored under its text.
    const sending = now.people.get(String(person.userId)) === 'loading';
    const invited = isInvited(now, person);
    // The entering animation runs on mounting, so the tick zooms in when it takes the place of the
    // plus or the spinner.
    const done = (
      <Animated.View entering={ZoomIn.duration(160)}>
        <Icon name="checkmark-circle" size={28} color={HUE.green} label="приглашён" />
      </Animated.View>
    );
    // While an invitation is being sent the spinner wins over the tick. A row that is sending or
    // invited gets no onPress, so a second tap cannot send the invitation again.
    return (
      <PersonRow
        key={person.userId}
        person={person}
        divided={i > 0}
        sub={person.team ?? null}
        titleColor={invited ? C.mu2 : undefined}
        right={sending ? <Spinner /> : invited ? done : <Icon name="add-circle" size={28} color={C.acc} />}
        onPress={sending || invited ? undefined : () => void invites.invitePerson(person)}
      />
    );
  });

type ClubBlockProps = InviteProps & { club: InviteClub; open: boolean; onToggle: () => void };

/**
 * Whether the block is open is the caller's state. What remains in `invite` after the club's own
 * props is passed whole to CandidateRows.
 */
export function ClubBlock({ club, open, onToggle, ...invite }: ClubBlockProps) {
  const { invites, now } = invite;
  const members = listOf(club.members);
  // Members without an answer in `now`. With 8 members and 3 answers the subtitle says 5 can be
  // called, out of 8; with no answers the total is left out, being the same number. An empty club
  // counts as fully invited and gets no button for its members.
  const left = members.filter((member) => !answerOf(now, member));
  const invited = isClubInvited(now, club);
  // The two buttons are independent: members can still be called after the club as a whole, and
  // each button has its own busy flag. The opened list shows all members, not just those left.
  return (
    <Panel flush>
      <ListRow
        left={<Avatar uri={club.logoUrl} name={club.name} size={40} />}
        title={club.name}
        sub={dotted(
          left.length > 0 ? `${left.length} можно позвать` : 'все уже приглашены',
          left.length !== members.length && `из ${members.length}`,
        )}
        right={<Icon name={open ? 'chevron-up' : 'chevron-down'} size={18} color={C.mu2} />}
        onPress={onToggle}
      />
      <Row style={styles.calls}>
        {invited ? <Pill icon="flag" color={HUE.green} label="Клуб приглашён" /> : null}
        {!invited && club.canInviteClub ? (
          <Button
            grow
            look="tinted"
            icon="flag"
            color={HUE.green}
            label="Клуб"
            spoken={`Пригласить клуб ${club.name} целиком`}
            busy={now.clubs.get(String(club.id)) === 'loading'}
            onPress={() => void invites.inviteClub(club)}
          />
        ) : null}
        {left.length > 0 ? (
          <Button
            grow
            look="tinted"
            label="Всех"
            busy={now.batching}
            onPress={() => void invites.inviteMany(left)}
          />
        ) : null}
      </Row>
      {open ? <CandidateRows {...invite} people={members} /> : null}
    </Panel>
  );
}

/**
 * The badge is placed against the View around the avatar, and its radius of 10 is half its side,
 * which makes it a circle.
 */
const styles = StyleSheet.create({
  chip: { width: 78, alignItems: 'center' },
  mark: {
    position: 'absolute',
    right: -4,
    bottom: -2,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 2,
    borderColor: C.bg2,
  },
  calls: { paddingHorizontal: 14, paddingBottom: 12 },
});

import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Toggle } from '@/ui/controls/Toggle';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { openConfirm, openInfo } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { HUE } from '@/ui/theme';

import { type InviteProps, isClubInvited } from './invitations';
import { type InviteClub } from './records';
import { clubLine, type Wording } from './wording';

type ClubRowProps = InviteProps & { club: InviteClub; wording: Wording; accent: string; divided: boolean };

function switchClub({ invites, now, club, wording: { to, booking } }: ClubRowProps) {
  if (!club.canInviteClub)
    return openInfo({
      title: 'Нужны права в клубе',
      body: `Пригласить клуб ${to} может организатор, админ или модератор сообщества.`,
    });
  if (isClubInvited(now, club))
    return openConfirm({
      title: 'Отозвать приглашение клуба?',
      body: booking
        ? `${booking.event} исчезнет из ленты «${club.name}». Кто уже ${booking.booked} — останется в участниках.`
        : `Карточка выезда будет удалена из ленты и чата клуба «${club.name}». Ответившие «Участвую» останутся в участниках.`,
      tone: 'danger',
      confirmLabel: 'Отозвать',
      onConfirm: () => invites.uninviteClub(club),
    });
  if (booking) return invites.inviteClub(club);
  return openConfirm({
    title: 'Пригласить клуб?',
    body: `В чат клуба «${club.name}» будет направлена карточка выезда, участникам клуба — уведомление. Ответы на карточке учитываются в выезде.`,
    confirmLabel: 'Пригласить',
    onConfirm: () => invites.inviteClub(club),
  });
}

/** The whole row is the switch: the one that is drawn takes no touch. */
export function ClubRow(props: ClubRowProps) {
  const { now, club, wording, accent, divided } = props;
  const invited = isClubInvited(now, club);
  const busy = now.clubs.get(String(club.id)) === 'loading';
  const drawn = (
    <View aria-hidden style={[styles.drawn, !club.canInviteClub && styles.dim]}>
      <Toggle label={club.name} value={invited} color={accent} onChange={() => {}} />
    </View>
  );
  return (
    <Pressable
      role="switch"
      aria-checked={invited}
      aria-label={
        invited ? `Клуб ${club.name} приглашён — выключите, чтобы отозвать` : `Пригласить клуб ${club.name}`
      }
      disabled={busy}
      onPress={() => void switchClub(props)}
    >
      <ListRow
        divided={divided}
        icon="flag"
        color={HUE.green}
        left={club.logoUrl ? <Avatar uri={club.logoUrl} size={38} /> : undefined}
        title={club.name}
        sub={clubLine(now, club, wording)}
        right={busy ? <Spinner color={accent} /> : drawn}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({ drawn: { pointerEvents: 'none' }, dim: { opacity: 0.4 } });

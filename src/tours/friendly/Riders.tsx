import { StyleSheet } from 'react-native';

import { listOf, sameId } from '@/core/api/record';
import { Invite } from '@/events/invite/Invite';
import { type InvitedClub } from '@/events/records/outing';
import { Pressable } from '@/platform/screen/Pressable';
import { Column, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { openInfo } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Subheading } from '../page/Card';
import { Participants, useWholeList } from '../page/Participants';
import { countLine, FRIENDLY_ACCENT, listedRiders, type OutingProps, pillOf } from './outing';

const ClubChip = ({ name, logoUrl, responded, members }: InvitedClub) => (
  <Pressable
    role="button"
    style={styles.club}
    onPress={() =>
      openInfo({
        title: name ?? '',
        body: `Клуб приглашён на выезд. Ответили: ${responded ?? 0} из ${members ?? 0}.`,
      })
    }
  >
    {logoUrl ? (
      <Avatar uri={logoUrl} size={28} />
    ) : (
      <IconTile icon="flag" color={FRIENDLY_ACCENT} size={28} />
    )}
    <Txt kind="bodySm" weight="700" lines={1}>
      {name}
    </Txt>
  </Pressable>
);

export function Riders({ ctx, outing: { phase, lockedOut, mayInvite } }: OutingProps) {
  const { event } = ctx;
  const over = phase === 'over';
  const list = useWholeList(listedRiders(event, over));
  if (lockedOut && !mayInvite) return null;
  const clubs = over ? [] : listOf(event.invitedClubs);
  return (
    <Participants
      title={over ? 'Кто ездил' : 'Участники'}
      accent={FRIENDLY_ACCENT}
      list={lockedOut ? null : list}
      count={countLine(event, over)}
      empty={over ? 'Отметок нет' : 'Ответов пока нет'}
      lookOf={(rider) => ({
        spoken: `${rider.name ?? ''}: ${pillOf(rider, over).label}. Открыть паспорт`,
        isMe: sameId(rider.userId, ctx.profile?.id),
        pill: pillOf(rider, over),
      })}
      above={
        clubs.length > 0 ? (
          <Column gap={6}>
            <Subheading>Приглашены клубы</Subheading>
            <Row wrap>
              {clubs.map((club) => (
                <ClubChip key={club.id} {...club} />
              ))}
            </Row>
          </Column>
        ) : null
      }
    >
      {mayInvite ? <Invite eventId={ctx.id} accent={FRIENDLY_ACCENT} onClosed={ctx.loadData} /> : null}
    </Participants>
  );
}

const styles = StyleSheet.create({
  club: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 7,
    paddingRight: 12,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
});

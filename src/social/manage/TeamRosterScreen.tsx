import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { useGoBack } from '@/core/links/goBack';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxButton, ShimmerList } from '@/ui/lux';
import { Avatar } from '@/ui/media/Avatar';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Pill } from '@/ui/Pill';
import { Loaded, Screen, ScreenList, ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CardLine, cardLines, CardPart } from '../CardPart';
import { leaveTeam } from '../membership';
import { Chevron } from '../pieces';
import { type TeamMember } from '../records';
import { isOwner, teamRoute, useTeam, useTeamId } from '../team';
import { membersText, roleColor } from '../vocabulary';
import { InviteSheet } from './InviteSheet';

function MemberRow({ item, place, isLast }: CardLine<TeamMember>) {
  const { userId, name, avatarUrl, role, roleTitle, rating } = item;
  const color = roleColor(role);
  return (
    <CardPart place={place} isLast={isLast}>
      <ListRow
        oneLine
        left={
          <Row gap={6}>
            <Txt kind="caption" color={C.mu2} style={styles.place}>
              {place}
            </Txt>
            <Avatar uri={avatarUrl} name={name} size={40} />
          </Row>
        }
        title={name || 'Без имени'}
        right={
          <Row gap={4}>
            {(rating ?? 0) > 0 ? <Pill small icon="star" color={C.gold} label={String(rating)} /> : null}
            <Chevron />
          </Row>
        }
        spoken={`Паспорт райдера: ${name || 'участник'}`}
        onPress={() => openPassport(userId)}
      >
        <Row wrap gap={6} style={styles.standing}>
          {color && roleTitle ? (
            <Txt kind="caption" color={readable(color)}>
              {roleTitle}
            </Txt>
          ) : null}
          <Txt kind="note">{rating ? `рейтинг ${rating}` : 'рейтинга пока нет'}</Txt>
        </Row>
      </ListRow>
    </CardPart>
  );
}

const keyOf = ({ item }: CardLine<TeamMember>) => String(item.userId);
const renderLine = ({ item }: { item: CardLine<TeamMember> }) => <MemberRow {...item} />;

export function TeamRosterScreen() {
  const id = useTeamId();
  const record = useTeam(id);
  const { data: team, reload } = record;
  /** Null until the sheet is first opened. */
  const [inviting, setInviting] = useState<boolean | null>(null);
  const [leaving, run] = useAction();
  const goBack = useGoBack(teamRoute(id));
  const members = listOf(team?.members);

  async function leave() {
    const confirm = { title: 'Выйти из состава?', confirmLabel: 'Выйти', tone: 'danger' } as const;
    if (await run(() => leaveTeam(id), { confirm })) goBack();
  }
  return (
    <Screen title="Состав" subtitle={team && membersText(members.length)} onBack={goBack}>
      {team ? (
        <FadeInUp delay={40} style={styles.list}>
          <ScreenList
            data={cardLines(members)}
            keyExtractor={keyOf}
            renderItem={renderLine}
            estimatedItemSize={62}
            gap={0}
            onRefresh={reload}
            ListHeaderComponent={
              team.perms?.manageRequests ? (
                <View style={styles.invite}>
                  <LuxButton icon="person-add" label="Позвать своих" onPress={() => setInviting(true)} />
                </View>
              ) : null
            }
            ListFooterComponent={
              team.myRole && !isOwner(team) ? (
                <View style={styles.leave}>
                  <Button
                    look="tinted"
                    color={C.red}
                    label="Выйти из состава"
                    busy={leaving}
                    onPress={leave}
                  />
                </View>
              ) : null
            }
          />
        </FadeInUp>
      ) : (
        <ScreenScroll onRefresh={reload}>
          <Loaded query={record} placeholder={<ShimmerList count={5} height={62} />}>
            {() => null}
          </Loaded>
        </ScreenScroll>
      )}
      {team && inviting !== null ? (
        <InviteSheet id={id} team={team} visible={inviting} onClose={() => setInviting(false)} />
      ) : null}
    </Screen>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  place: { minWidth: 16 },
  standing: { rowGap: 0 },
  invite: { marginBottom: 12 },
  leave: { marginTop: 16 },
});

/*
 * Draws one team of a carousel as a card that opens the team's page. The member count steers much
 * of it: the spoken label, the footer and the choice between a stack of faces and a note that the
 * team is still gathering. City and the open mark appear only when the team has them.
 */
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { FaceStack } from '@/people/FaceStack';
import { Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CarouselTeam } from '../records';
import { membersWord } from './cardTexts';
import { CardFoot, CardLine, StripCard } from './strip';

export function TeamCard({ item }: { item: CarouselTeam }) {
  // A missing count becomes 0 and so reads as a new team, even if `faces` holds people. From 1 up
  // the faces are shown, with this count as their total.
  const members = item.members ?? 0;
  return (
    <StripCard
      to={apiPath`/team/${item.id}`}
      label={`${item.label || 'Команда'} ${item.name ?? ''}, участников: ${members}`}
      style={styles.card}
    >
      <Row style={styles.top}>
        <Avatar uri={item.logoUrl} name={item.name} size={42} />
        <Pill small outlined label={item.label?.toUpperCase() || 'КОМАНДА'} />
      </Row>
      <Txt weight="800" lines={2}>
        {item.name}
      </Txt>
      {item.city ? <CardLine icon="location" text={item.city} /> : null}
      {members > 0 ? (
        <FaceStack people={item.faces} size={24} overlap={9} total={members} />
      ) : (
        <Txt kind="caption" color={C.mu2}>
          Новая — состав собирается
        </Txt>
      )}
      <CardFoot>
        <Txt kind="micro" color={C.mu} lines={1}>
          {members} {membersWord(members)}
        </Txt>
        {item.open ? (
          <Row gap={4}>
            <View style={styles.dot} />
            <Txt kind="micro" color={C.grn}>
              ОТКРЫТАЯ
            </Txt>
          </Row>
        ) : null}
      </CardFoot>
    </StripCard>
  );
}

/**
 * The minimum height of 190 is matched by the closing card of the team strip in `FeedCarousel`,
 * where it is written as a number of its own.
 */
const styles = StyleSheet.create({
  card: { width: 176, minHeight: 190 },
  top: { alignItems: 'flex-start', justifyContent: 'space-between' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: C.grn },
});

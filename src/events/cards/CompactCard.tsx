import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MONTHS_SHORT_UP } from '@/core/time/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Occurrence } from '../dates';
import { type CardFacts, isStaff, statusOf } from '../status';
import { eventMeta } from '../vocabulary';
import { RoleBadge, StatusBadge } from './badges';
import { openEvent } from './openEvent';
import { priceText, titleOf, typeWithDays } from './texts';

/** One day of the rider's plans. */
export const CompactCard = memo(function CompactCard({
  occ,
  ...facts
}: Omit<CardFacts, 'archived'> & { occ: Occurrence }) {
  const { event, reg, role } = facts;
  const { color, icon } = eventMeta(event.type);
  const price = isStaff(role) ? '' : priceText(event, reg);
  return (
    <Pressable
      role="button"
      onPress={() => openEvent(event.id)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={[styles.edge, { backgroundColor: color }]} />
      <Column gap={0} style={styles.date}>
        <Txt kind="title" maxFontSizeMultiplier={1.3}>
          {occ.date.getDate()}
        </Txt>
        <Txt kind="micro" color={C.mu} maxFontSizeMultiplier={1.3}>
          {MONTHS_SHORT_UP[occ.date.getMonth()]}
        </Txt>
      </Column>
      <Column grow gap={3}>
        <Row gap={5}>
          <Icon name={icon} size={12} color={color} />
          <Txt kind="caption" color={readable(occ.kind === 'qual' ? C.gold : color)} lines={1}>
            {event.type === 'RACE' ? (occ.label ?? 'Основной гоночный день') : typeWithDays(event)}
          </Txt>
          <RoleBadge role={role} />
        </Row>
        <Row>
          <Column grow gap={1}>
            <Txt kind="h2" lines={1}>
              {titleOf(event)}
            </Txt>
            {event.city ? (
              <Txt kind="note" lines={1}>
                {event.city}
              </Txt>
            ) : null}
          </Column>
          {occ.primary ? (
            <Column gap={2} style={styles.state}>
              <StatusBadge small status={statusOf(facts)} />
              {price ? (
                <Txt kind="caption" color={C.mu}>
                  {price}
                </Txt>
              ) : null}
            </Column>
          ) : null}
        </Row>
      </Column>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.85 },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3 },
  date: {
    minWidth: 44,
    alignItems: 'center',
    paddingVertical: 5,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  state: { alignItems: 'flex-end', maxWidth: '50%' },
});

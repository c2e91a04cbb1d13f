import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { own } from '@/core/ownKey';
import { Pressable } from '@/platform/screen/Pressable';
import { Bar } from '@/ui/Bar';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { classColor, classLabel, sortClasses } from '../classes';
import { formatRange } from '../dates';
import { capOf } from '../entry';
import { type CardFacts, isStaff, statusOf } from '../status';
import { eventMeta, SKILL_LABELS, typeColor } from '../vocabulary';
import { RoleBadge, StatusBadge } from './badges';
import { openEvent } from './openEvent';
import { footPrice, includedTexts, qualificationText, rideFoot, titleOf, typeWithDays } from './texts';
import { TypePattern } from './TypePattern';

/** An event in a list. In the archive it has lost its colours. */
export const EventCard = memo(function EventCard(facts: CardFacts) {
  const { event, archived } = facts;
  const qualification = archived ? null : qualificationText(event);
  const included = archived ? [] : includedTexts(event);
  const muted = archived ? C.mu2 : C.mu;
  return (
    <Pressable
      role="button"
      onPress={() => openEvent(event.id)}
      style={({ pressed }) => [styles.card, archived && styles.archived, pressed && styles.pressed]}
    >
      <Head {...facts} />
      <Column gap={10} style={styles.body}>
        <Row wrap style={styles.facts}>
          <Fact icon="calendar-outline" text={formatRange(event)} color={muted} />
          <Fact icon="location-outline" text={event.city} color={muted} />
          <Fact icon="time-outline" text={event.meetingTime} color={muted} />
        </Row>
        {qualification ? <Pill icon="flag" label={qualification} color={C.gold} style={styles.chip} /> : null}
        {included.length > 0 ? (
          <Row wrap style={styles.facts}>
            {included.map((text, i) => (
              <Fact key={i} icon="checkmark" text={text} color={C.mu} iconColor={C.grn} />
            ))}
          </Row>
        ) : null}
        <Row gap={12}>
          <Terms {...facts} />
          <StatusBadge status={statusOf(facts)} />
        </Row>
      </Column>
    </Pressable>
  );
});

function Head({ event, role, archived }: CardFacts) {
  const { label, color, hi, icon } = eventMeta(event.type);
  const shade = (bright: string) => (archived ? C.mu2 : bright);
  const level = event.type === 'TRAINING' ? event.skillLevel : null;
  const isRace = event.type === 'RACE';
  return (
    <Column style={[styles.head, { backgroundColor: archived ? ink(0.02) : color + '14' }]}>
      <TypePattern type={event.type} opacity={archived ? 0.035 : 0.06} />
      <Row style={styles.top}>
        <Row grow wrap gap={6}>
          <Icon name={icon} size={13} color={shade(hi)} />
          <Txt kind="label" color={shade(hi)} style={styles.type}>
            {event.type === 'TOUR' ? typeWithDays(event) : label}
          </Txt>
          {sortClasses(isRace ? event.classes : null).map(({ id, name }) => (
            <Pill key={id} small outlined label={classLabel(name)} color={shade(classColor(name))} />
          ))}
          {!isRace && event.isPrivate ? (
            <Fact icon="lock-closed" text="приватный" color={C.mu2} size={11} />
          ) : null}
        </Row>
        {archived ? null : <RoleBadge role={role} />}
      </Row>
      {level ? (
        <Pill
          small
          outlined
          label={own(SKILL_LABELS, level) ?? level}
          color={shade(hi)}
          style={styles.chip}
        />
      ) : null}
      <Txt kind="h1" weight="900" color={shade(C.text)} lines={2} style={styles.title}>
        {titleOf(event)}
      </Txt>
    </Column>
  );
}

/** The price and the places. */
function Terms({ event, reg, role, archived }: CardFacts) {
  if (event.type === 'FRIENDLY')
    return (
      <Txt kind="caption" color={archived ? C.mu2 : C.mu} grow style={styles.terms}>
        {rideFoot(event, role) || ' '}
      </Txt>
    );
  const price = footPrice(event, reg);
  const [taken, places] = [event.registeredCount ?? 0, capOf(event)];
  return (
    <Column grow gap={4} style={styles.terms}>
      {isStaff(role) ? null : (
        <Txt kind={price ? 'h1' : 'caption'} color={archived ? C.mu2 : price ? C.text : C.mu}>
          {price || 'Запись у организатора'}
        </Txt>
      )}
      {places > 0 ? (
        <Row>
          <Bar
            share={taken / places}
            label="Занято мест"
            height={4}
            color={archived ? C.mu3 : typeColor(event.type)}
            style={styles.bar}
          />
          <Txt kind="caption" color={C.mu2} lines={1} style={T.text.num}>
            {taken}/{places}
          </Txt>
        </Row>
      ) : null}
    </Column>
  );
}

type FactProps = { icon: IconName; text?: string | null; color: string; iconColor?: string; size?: number };

const Fact = ({ icon, text, color, iconColor = color, size = 14 }: FactProps) =>
  text ? (
    <Row gap={4} style={styles.fact}>
      <Icon name={icon} size={size} color={iconColor} />
      <Txt kind="caption" color={color} lines={1}>
        {text}
      </Txt>
    </Row>
  ) : null;

const styles = StyleSheet.create({
  card: {
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
    overflow: 'hidden',
  },
  archived: { borderColor: C.brd },
  pressed: { opacity: 0.85 },
  head: { paddingHorizontal: 14, paddingVertical: 12, overflow: 'hidden' },
  top: { alignItems: 'flex-start' },
  type: { marginRight: 2, lineHeight: 19 },
  title: { textTransform: 'uppercase', letterSpacing: 0.2 },
  body: { paddingHorizontal: 14, paddingVertical: 12 },
  facts: { columnGap: 12, rowGap: 4 },
  fact: { flexShrink: 1 },
  chip: { alignSelf: 'flex-start' },
  terms: { minWidth: 110 },
  bar: { flex: 1, maxWidth: 110 },
});

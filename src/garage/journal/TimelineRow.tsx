/*
 * Draws one row of a vehicle's history as a stop on a vertical line. TimelineRow chooses the form
 * by `kind`: a service entry becomes a card that opens its own screen when pressed, anything else
 * a plain reading of the engine hours that does not react to presses. The wording comes mostly
 * from the helpers in `./history`, which also decide whether a month heading goes above the row.
 */
import { router } from 'expo-router';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dateShort, fmtHours, hoursText, rub, worksWord } from '../format';
import {
  executorOf,
  historyCategory,
  type HistoryEntry,
  type HistoryRow,
  openedMonth,
  readingLine,
  spokenService,
  worksOf,
} from './history';

const MOST_WORKS = 4;
/**
 * Width of the column of markers, from which the line's place follows: 22 / 2 - 1 = 10, and with a
 * width of 2 its middle is at 11, the same as that of a centred marker.
 */
const RAIL = 22;

/**
 * `accessible` makes the row a single element for a screen reader, which speaks the label, with
 * the hours and their unit, in place of the separate texts.
 */
const Reading = ({ it }: { it: HistoryEntry }) => (
  <Row accessible aria-label={`${dateShort(it.at)}: ${it.title ?? ''}, ${hoursText(it.hours)}`} gap={10}>
    <View style={styles.rail}>
      <View style={styles.readingDot} />
    </View>
    <Column grow gap={1}>
      <Txt kind="bodySm" weight="600" lines={1}>
        {it.title}
      </Txt>
      <Txt kind="note">{readingLine(it)}</Txt>
    </Column>
    <Txt kind="h2" color={C.mu} style={T.text.num}>
      {fmtHours(it.hours)}
    </Txt>
  </Row>
);

const Detail = ({ icon, label }: { icon: IconName; label: string }) => (
  <Row gap={4}>
    <Icon name={icon} size={13} color={C.mu2} />
    <Txt kind="note">{label}</Txt>
  </Row>
);

/**
 * The spoken label names all the works, including those that the card cuts off.
 */
function ServiceItem({ it, onPress }: { it: HistoryEntry; onPress: () => void }) {
  const { label, icon, color } = historyCategory(it.category);
  // Falls back to the entry's title, so an entry without works still gets one line if it has a
  // title.
  const works = worksOf(it);
  // Six works show four and a line for the other 2. Four or fewer give zero or less, and that line
  // is left out.
  const more = works.length - MOST_WORKS;
  // Its fields are named like the props of Detail, so it can be spread into it.
  const executor = executorOf(it);
  return (
    <Pressable
      role="button"
      aria-label={spokenService(it)}
      onPress={onPress}
      style={({ pressed }) => [styles.service, pressed && styles.pressed]}
    >
      <View style={[styles.serviceDot, { backgroundColor: color }]}>
        <Icon name={icon} size={12} color={C.bg} />
      </View>
      <Panel grow gap={6} style={styles.card}>
        <Row>
          <IconTile icon={icon} color={color} size={30} />
          <Txt weight="700" lines={1} grow>
            {label}
          </Txt>
          <Icon name="chevron-forward" size={16} color={C.mu2} />
        </Row>
        {works.slice(0, MOST_WORKS).map((title, i) => (
          <Row key={i}>
            <View style={[styles.bullet, { backgroundColor: color }]} />
            <Txt kind="bodySm" color={C.mu} lines={1} grow>
              {title}
            </Txt>
          </Row>
        ))}
        {more > 0 ? (
          <Txt kind="caption" color={C.mu2} style={styles.more}>
            Ещё {more} {worksWord(more)}
          </Txt>
        ) : null}
        <Row style={styles.foot}>
          <Row grow wrap style={styles.details}>
            {it.hours == null ? null : <Detail icon="speedometer-outline" label={hoursText(it.hours)} />}
            {executor ? <Detail {...executor} /> : null}
          </Row>
          {it.amount ? (
            <Txt weight="800" style={T.text.num}>
              {rub(it.amount)}
            </Txt>
          ) : null}
        </Row>
      </Panel>
    </Pressable>
  );
}

/** One entry on the line of a vehicle's history, below the title of the month that it opens. */
export const TimelineRow = memo(function TimelineRow({ row, motoId }: { row: HistoryRow; motoId: Id }) {
  // `memo` compares `row` by identity, and historyRows builds new rows on each call, so a render
  // is skipped only while the caller keeps the rows it has.
  const { it } = row;
  const month = openedMonth(row);
  return (
    <View>
      {month ? (
        <Txt role="heading" kind="bodySm" weight="800" color={C.mu} style={styles.month}>
          {month}
        </Txt>
      ) : null}
      <View style={styles.entry}>
        <View style={styles.line} />
        {it.kind === 'service' ? (
          <ServiceItem
            it={it}
            onPress={() => router.navigate(apiPath`/garage/record/${it.id}?moto=${motoId}`)}
          />
        ) : (
          <Reading it={it} />
        )}
      </View>
    </View>
  );
});

/**
 * The line covers the full height of `entry`, padding included, so that adjoining entries make one
 * stroke; a month heading lies outside `entry` and interrupts it. It is rendered before the
 * markers, which therefore paint over it. The middle of a service dot is at 17 + 11 = 28, about
 * level with the card's tile at 12 + 15 = 27.
 */
const styles = StyleSheet.create({
  month: { paddingTop: 16, paddingBottom: 6 },
  entry: { paddingVertical: 6 },
  line: { position: 'absolute', top: 0, bottom: 0, left: RAIL / 2 - 1, width: 2, backgroundColor: C.brd },
  rail: { width: RAIL, alignItems: 'center' },
  readingDot: { width: 8, height: 8, borderRadius: 4, backgroundColor: C.mu3 },
  service: { flexDirection: 'row', gap: 10 },
  pressed: { opacity: 0.75 },
  serviceDot: {
    width: RAIL,
    height: RAIL,
    marginTop: 17,
    borderRadius: RAIL / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  card: { padding: 12 },
  bullet: { width: 5, height: 5, borderRadius: 3 },
  more: { paddingLeft: 13 },
  foot: { marginTop: 2, paddingTop: 8, borderTopWidth: 1, borderTopColor: C.brd },
  details: { rowGap: 2 },
});

/*
 * Draws one rider of a start list: position, start number, name with class, city and team, and
 * badges. The viewer's own row is tinted and marked.
 */
import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';

import { classLabel } from '@/events/classes';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StartListEntry } from '../course/records';
import { fmtPlanned } from './sections';

/**
 * All but the entry are plain strings, which suits the shallow comparison made by memo.
 */
type EntryRowProps = {
  entry: StartListEntry;
  format?: string | null;
  /** The start number of whoever looks. */
  mine?: string;
  /** Of the planned times. The phone's own, unless told. */
  zone?: string;
};

/**
 * A row is drawn again when a prop changes, and the entry is compared by reference: one changed in
 * place would keep its old look.
 */
export const EntryRow = memo(function EntryRow({ entry, format, mine, zone }: EntryRowProps) {
  const { globalPosition, startNumber, userName, className, userCity, userTeam } = entry;
  // The viewer's number comes as text, so 7 is matched as "7". The null check keeps a rider
  // without a number from turning into the text "null" or "undefined".
  const isMine = startNumber != null && String(startNumber) === mine;
  // Only a queue gives each rider a time in the row; for lines the section's heading carries it.
  // False and an empty string both leave the place out.
  const planned = format === 'QUEUE' && fmtPlanned(entry.plannedStartAt, zone);
  const color = isMine ? C.accTxt : C.text;
  // Later styles win in these arrays, so a rider's own row replaces just the background and the
  // border colour. An empty name falls back to the stock words as a missing one does.
  return (
    <Row gap={10} style={[styles.row, isMine && styles.mine]}>
      <Column gap={0} style={styles.position}>
        <Txt kind="caption" color={C.mu2} style={T.text.num}>
          {globalPosition}
        </Txt>
        {planned ? (
          <Txt kind="micro" color={C.mu} style={T.text.num}>
            {planned}
          </Txt>
        ) : null}
      </Column>
      <Column style={[styles.number, isMine && { borderColor: C.acc }]}>
        <Txt weight="800" color={color} style={T.text.num}>
          {startNumber ?? '—'}
        </Txt>
      </Column>
      <Column grow gap={1}>
        <Txt weight="700" color={color} lines={1}>
          {userName || 'Без имени'}
          {isMine ? ' · вы' : ''}
        </Txt>
        <Txt kind="note" lines={1}>
          {className ? <Text style={styles.class}>{classLabel(className)} </Text> : null}
          {[userCity, userTeam && `· ${userTeam}`].filter(Boolean).join(' ')}
        </Txt>
      </Column>
      <Column gap={3} style={styles.badges}>
        {entry.fromQualification ? <Pill small icon="timer-outline" label="КВ" color={C.gold} /> : null}
        {format === 'LINE' ? <Pill small label={`В${entry.waveNumber ?? ''}`} color={C.blu} /> : null}
      </Column>
    </Row>
  );
});

/**
 * The "1f" added to the accent colour is an alpha pair, 31 of 255 or about 12%, so C.acc has to be
 * a six-digit hex colour.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 54,
    paddingHorizontal: 10,
    paddingVertical: 7,
    borderRadius: T.radius.md,
    backgroundColor: C.bg2,
  },
  mine: { backgroundColor: C.acc + '1f' },
  position: { minWidth: 22, alignItems: 'center' },
  number: {
    minWidth: 46,
    alignItems: 'center',
    padding: 5,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
  },
  badges: { alignItems: 'flex-end' },
  class: { color: C.pur, fontWeight: '700' },
});

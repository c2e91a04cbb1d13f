import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { type Id } from '@/core/api/record';
import { Pressable } from '@/platform/screen/Pressable';
import { Dot } from '@/ui/Dot';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceResultRow } from '../records';
import { Figure, FINAL_COLUMNS, PenaltyFlag, PlaceBox, standing } from '../standing';
import { conformanceColor, gapText } from '../times';
import { tableClass } from './classes';
import { hasTime, isOverLimit, riderLine, timeCell } from './lines';
import { unpenalisedMisses } from './timeline';

/** How much of the course the rider's GPS track matches. */
export function TrackBadge({ pct, state }: { pct?: number | null; state?: string | null }) {
  if (state === 'review') return <Pill small outlined label="на проверке" color={C.gold} />;
  if (pct == null) return <Pill small outlined label="без GPS" color={C.mu2} style={styles.noTrack} />;
  return <Pill small outlined icon="navigate" label={`${Math.round(pct)}%`} color={conformanceColor(pct)} />;
}

type ResultRowProps = {
  row: RaceResultRow;
  place?: number | null;
  gap?: number | null;
  isRace: boolean;
  open: boolean;
  onToggle: (id: Id) => void;
};

export const ResultRow = memo(function ResultRow({
  row,
  place,
  gap,
  isRace,
  open,
  onToggle,
}: ResultRowProps) {
  const time = timeCell(row);
  const timed = hasTime(row);
  const known = tableClass(row.class_name);
  return (
    <Pressable
      role="button"
      aria-expanded={open}
      onPress={() => onToggle(row.id)}
      style={({ pressed }) => [standing.row, (open || pressed) && styles.open]}
    >
      <PlaceBox place={place} />
      <Column grow gap={1}>
        <Row gap={5} wrap style={styles.name}>
          <Txt weight="700" lines={1}>
            {row.participant_name}
          </Txt>
          {unpenalisedMisses(row).length ? <Pill small outlined label="!" color={C.red} /> : null}
          <TrackBadge pct={row.trackMatchPct} state={row.trackState} />
          {timed && (row.totalPenaltySec ?? 0) > 0 ? <PenaltyFlag /> : null}
        </Row>
        <Row gap={5}>
          {known ? <Dot size={6} color={known.color} /> : null}
          <Txt kind="note" lines={isRace ? 1 : 2}>
            {riderLine(row, isRace)}
          </Txt>
        </Row>
      </Column>
      <Figure
        width={FINAL_COLUMNS.Время}
        color={time.color}
        below={
          isOverLimit(row) ? (
            <Txt kind="micro" color={C.red}>
              вне лимита
            </Txt>
          ) : null
        }
      >
        {time.text}
      </Figure>
      <Figure small width={FINAL_COLUMNS['Отст.']} color={place === 1 ? HUE.green : C.mu}>
        {timed ? gapText(gap, place) : ''}
      </Figure>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  open: { backgroundColor: C.bg3 },
  name: { rowGap: 1 },
  noTrack: { backgroundColor: 'transparent', borderColor: C.brd },
});

/*
 * Draws figures in two shapes: columns with the value over its name, and rows with the name at the
 * left and the value at the right. `Stats` holds the bare columns so that the score card can use
 * them inside its own panel, while `Tiles` wraps them in a card. `RaceResult` turns race figures
 * into text for the rows and decides how an absent one reads.
 */
import { StyleSheet } from 'react-native';

import { fmtDur } from '@/core/time/rideFormat';
import { Column, Panel, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CardShell } from '../../CardShell';
import { type OutingRaceResult, type OutingRecord } from '../../records';
import { startNumberText, type Tile } from '../words';

/** Values side by side, each over its name. */
export const Stats = ({ tiles }: { tiles: Tile[] }) => (
  <Row gap={0} style={styles.stats}>
    {tiles.map(({ val, lbl, accent }, i) => (
      <Column key={lbl} grow gap={2} style={[styles.stat, i > 0 && styles.divided]}>
        <Txt kind="title" color={accent ? C.accTxt : C.text} center lines={1} style={T.text.num}>
          {val}
        </Txt>
        <Txt kind="micro" weight="600" color={C.mu2} center>
          {lbl}
        </Txt>
      </Column>
    ))}
  </Row>
);

export const Tiles = ({ tiles }: { tiles: Tile[] }) => (
  <CardShell inner={styles.tiles}>
    <Stats tiles={tiles} />
  </CardShell>
);

/**
 * Absent and zero differ by row. A total of 0 or null is a dash, but a penalty is "нет" only when
 * null or undefined, so a penalty rounded down to 0 reads "0 мин". In the same way 0 rating points
 * read "+0".
 */
export function RaceResult({ record, race }: { record: OutingRecord; race: OutingRaceResult }) {
  const { totalSec, penaltyMin, ratingPoints } = race;
  return (
    <Panel flush>
      <ResRow label="Стартовый номер" val={startNumberText(record)} />
      <ResRow label="Общее время" val={totalSec ? fmtDur(totalSec) : '—'} />
      <ResRow label="Штраф" val={penaltyMin == null ? 'нет' : `${penaltyMin} мин`} />
      <ResRow label="Очки рейтинга" val={ratingPoints == null ? '—' : `+${ratingPoints}`} accent last />
    </Panel>
  );
}

const ResRow = ({
  label,
  val,
  accent,
  last,
}: {
  label: string;
  val: string;
  accent?: boolean;
  /**
   * Leaves out the line under the row, so the panel does not end with a divider.
   */
  last?: boolean;
}) => (
  <Row style={[styles.result, !last && styles.ruled]}>
    <Txt color={C.mu} grow>
      {label}
    </Txt>
    <Txt weight="800" color={accent ? C.accTxt : C.text} style={T.text.num}>
      {val}
    </Txt>
  </Row>
);

/**
 * Dividers belong to the later column and to the upper row: the first column has none at its left.
 */
const styles = StyleSheet.create({
  tiles: { paddingHorizontal: 0 },
  stats: { alignItems: 'stretch' },
  stat: { paddingHorizontal: 2 },
  divided: { borderLeftWidth: 1, borderLeftColor: C.brd },
  result: { marginHorizontal: 14, paddingVertical: 11 },
  ruled: { borderBottomWidth: 1, borderBottomColor: C.brd },
});

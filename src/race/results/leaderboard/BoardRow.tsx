import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type LeaderboardRow } from '../records';
import { Figure, FINAL_COLUMNS, LIVE_COLUMNS, PenaltyFlag, PlaceBox, standing } from '../standing';
import { conformanceColor, gapText } from '../times';
import { finalGap, lapText, liveGapText, subLine, timeText } from './rows';

/** The rider's record is spread out: every poll brings new ones, and a row is drawn only when a value has changed. */
type BoardRowProps = LeaderboardRow & { mine: boolean; final: boolean; leader: number | null };

function Conformance({ conformanceState: state, conformancePct: pct }: LeaderboardRow) {
  if (state === 'ok' && pct != null) return <Pill small label={`${pct}%`} color={conformanceColor(pct)} />;
  if (state === 'review') return <Pill small label="на проверке" color={C.gold} />;
  return state === 'no_data' ? <Pill small label="без GPS" color={C.mu2} /> : null;
}

function LiveCells({ row, mine }: { row: LeaderboardRow; mine: boolean }) {
  const gap = liveGapText(row);
  return (
    <>
      <Figure small width={LIVE_COLUMNS.Круг} color={row.finished ? HUE.green : C.mu}>
        {lapText(row)}
      </Figure>
      <Figure
        width={LIVE_COLUMNS.Время}
        color={mine ? C.acc : row.finished ? HUE.green : C.text}
        below={
          gap ? (
            <Txt kind="micro" color={row.place === 1 ? HUE.green : C.mu2} lines={1}>
              {gap}
            </Txt>
          ) : null
        }
      >
        {timeText(row, false)}
      </Figure>
    </>
  );
}

export const BoardRow = memo(function BoardRow({ mine, final, leader, ...row }: BoardRowProps) {
  return (
    <View accessible style={[standing.row, mine && styles.mine]}>
      {mine ? <View style={styles.edge} /> : null}
      <PlaceBox place={row.place} />
      <Column grow gap={1}>
        <Row gap={5} wrap style={styles.name}>
          <Txt weight="700" color={mine ? C.accTxt : C.text} lines={1}>
            {mine ? 'Вы' : row.name}
          </Txt>
          {final ? <Conformance {...row} /> : null}
          {final && row.finished && Number(row.penaltySec) > 0 ? <PenaltyFlag /> : null}
        </Row>
        <Txt kind="note" lines={1}>
          {subLine(row)}
        </Txt>
      </Column>
      {final ? (
        <>
          <Figure width={FINAL_COLUMNS.Время} color={mine ? C.acc : C.text}>
            {timeText(row, true)}
          </Figure>
          <Figure small width={FINAL_COLUMNS['Отст.']} color={row.place === 1 ? HUE.green : C.mu}>
            {row.finished ? gapText(finalGap(row, leader), row.place) : ''}
          </Figure>
        </>
      ) : (
        <LiveCells row={row} mine={mine} />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  mine: { backgroundColor: C.acc + '14' },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3, backgroundColor: C.acc },
  name: { rowGap: 1 },
});

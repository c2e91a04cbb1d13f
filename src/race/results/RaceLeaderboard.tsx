/*
 * Shows the standings of a race day class by class, as a live board or as the final results,
 * depending on one flag. The day is kept here and goes with that flag to useLeaderboard, whose
 * answer chooses between a retry panel, a spinner, an empty note and the class sections. Each
 * section works out its own rows and leader and leaves the drawing of a row to BoardRow. The
 * button at the top leads to the results screen of the same day.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { classColor, classLabel } from '@/events/classes';
import { Button } from '@/ui/controls/Button';
import { Dot } from '@/ui/Dot';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DayTabs } from './DayTabs';
import { BoardRow } from './leaderboard/BoardRow';
import { countsText, finalRows, isMine, leaderTime } from './leaderboard/rows';
import { useLeaderboard } from './leaderboard/useLeaderboard';
import { type LeaderboardClass, type LeaderboardRow } from './records';
import { ClassHead, FINAL_COLUMNS, LIVE_COLUMNS } from './standing';

type RaceLeaderboardProps = {
  eventId: string;
  /** The rider's start number. */
  myNumber?: number | null;
  twoDay?: boolean;
  /** The standings after the race, instead of the board that follows it. */
  final?: boolean;
  /** The final standings are read again whenever this changes. */
  asOf?: unknown;
};

type ClassSectionProps = { of: LeaderboardClass; myNumber?: number | null; final: boolean };

/**
 * The panel of one class. Final standings may be cut down to the top rows, a count of further ones
 * and the rider's own row; the live board draws all its rows in the order they were sent.
 */
function ClassSection({ of: { class_name: code, rows: sent }, myNumber, final }: ClassSectionProps) {
  const rows = listOf(sent);
  // Taken from the whole class before the rows are cut. Live rows get null instead of a leader's
  // time.
  const leader = final ? leaderTime(rows) : null;
  const { top, between, mine } = final
    ? finalRows(rows, myNumber)
    : { top: rows, between: 0, mine: undefined };
  // Ownership is asked for each row drawn, so the rider's row is marked among the top ones as well
  // as when it stands apart. The props after the spread win over fields of the same name in the
  // row.
  const draw = (row: LeaderboardRow) => (
    <BoardRow key={row.userId} {...row} mine={isMine(row, myNumber)} final={final} leader={leader} />
  );
  // The counts in the head and the note about an empty class go by the full list, not by the rows
  // that are drawn.
  return (
    <Panel flush>
      <ClassHead
        title={classLabel(code) || 'Класс'}
        color={classColor(code, C.acc)}
        counts={countsText(rows, final)}
        columns={final ? FINAL_COLUMNS : LIVE_COLUMNS}
      />
      {top.map(draw)}
      {between ? (
        <Txt kind="micro" color={C.mu2} center style={styles.between}>
          ещё {between}
        </Txt>
      ) : null}
      {mine ? draw(mine) : null}
      {rows.length ? null : (
        <Txt kind="bodySm" color={C.mu2} center style={styles.nothing}>
          Нет данных по классу
        </Txt>
      )}
    </Panel>
  );
}

/** The standings of a race day, class by class. */
export function RaceLeaderboard({ eventId, myNumber, twoDay, final = false, asOf }: RaceLeaderboardProps) {
  // Day 1 is shown first, and without twoDay there are no tabs to leave it.
  const [day, setDay] = useState(1);
  // A failure is looked at before missing classes: when both hold, testing the classes first would
  // show a spinner and never the retry button. An empty list is a proper answer and gets its own
  // note.
  const { classes, hasFailed, loading, reload } = useLeaderboard(eventId, day, !final, asOf);
  // A class without an id is keyed by its position, such as #2; the sign keeps that apart from a
  // class whose id is 2.
  return (
    <Column gap={10}>
      <Row>
        <Row grow gap={7}>
          <Icon name={final ? 'trophy' : 'pulse'} size={17} color={final ? C.gold : HUE.green} />
          <Txt role="heading" kind="label" style={styles.title}>
            {final ? 'ИТОГИ ГОНКИ' : 'LIVE · ЛИДЕРБОРД'}
          </Txt>
          {final ? null : <Dot color={HUE.green} />}
        </Row>
        <Button
          small
          look="plain"
          label={final ? 'Все результаты' : 'Время по КП'}
          spoken="Все результаты"
          onPress={() => router.navigate(apiPath`/event/race-results/${eventId}?day=${day}`)}
        />
      </Row>
      {twoDay ? <DayTabs day={day} onChange={setDay} /> : null}
      {hasFailed ? (
        <Panel>
          <Txt color={C.mu}>Не удалось загрузить результаты</Txt>
          <Button look="plain" icon="refresh" label="Повторить" busy={loading} onPress={reload} />
        </Panel>
      ) : !classes ? (
        <Spinner style={styles.nothing} />
      ) : !classes.length ? (
        <Panel>
          <Txt color={C.mu2} center>
            {final ? 'Результатов пока нет' : 'Гонка ещё не началась'}
          </Txt>
        </Panel>
      ) : (
        <>
          {classes.map((one, i) => (
            <ClassSection key={one.class_id ?? `#${i}`} of={one} myNumber={myNumber} final={final} />
          ))}
          {final ? null : (
            <Txt kind="note" center>
              по отметкам маршалов · время — от старта до финиша или до последней отметки; ниже — отставание
              от лидера в этой точке
            </Txt>
          )}
        </>
      )}
    </Column>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 13, lineHeight: 18 },
  between: { paddingVertical: 4, borderTopWidth: 1, borderTopColor: C.brd },
  nothing: { padding: 16 },
});

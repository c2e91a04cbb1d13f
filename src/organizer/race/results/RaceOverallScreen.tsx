import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf, type Sent } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { dotted } from '@/core/text/names';
import { type EventRecord } from '@/events/records/event';
import { consoleOf } from '@/race/page/console';
import { fmtRaceTime } from '@/race/results/times';
import { Column, Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Oswald } from '@/ui/Oswald';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type OverallLine, overallLines, type OverallResultRow } from './overall';

const keyOf = ({ key }: OverallLine) => key;
const renderLine = ({ item }: { item: OverallLine }) =>
  'row' in item ? <Rider row={item.row} /> : <ClassHead title={item.title} />;

/** The final protocol of a race of two days. */
export function RaceOverallScreen() {
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const event = useApi<EventRecord>(apiPath`/events/${id}`, { onFocus: false }).data;
  const query = useApi<Sent<{ results: OverallResultRow[] }>>(apiPath`/events/${id}/race/results/overall`, {
    onFocus: false,
  });
  const { data } = query;
  const lines = useMemo(() => overallLines(listOf(data?.results)), [data]);
  return (
    <Screen title="Общий зачёт · 2 дня" subtitle={event?.title} fallback={consoleOf(id)}>
      <Loaded query={query} placeholder={<Spinner size="large" style={styles.fill} />}>
        {() => (
          <ScreenList
            data={lines}
            keyExtractor={keyOf}
            renderItem={renderLine}
            estimatedItemSize={54}
            gap={0}
            onRefresh={query.refresh}
            ListEmptyComponent={<LuxEmpty icon="podium-outline" title="Нет результатов" />}
            ListFooterComponent={
              lines.length ? (
                <Txt kind="note" style={styles.footnote}>
                  Итог = время дня 1 + время дня 2 (со штрафами). Места — внутри класса.
                </Txt>
              ) : null
            }
          />
        )}
      </Loaded>
    </Screen>
  );
}

const HEAD = { kind: 'label', color: C.mu2 } as const;

const ClassHead = ({ title }: { title: string }) => (
  <Column gap={6} style={styles.head}>
    <Oswald role="heading" bold caps size={18} color={C.accTxt}>
      {title}
    </Oswald>
    <Row gap={4}>
      <Txt {...HEAD} style={styles.place}>
        #
      </Txt>
      <Txt {...HEAD} grow>
        Участник
      </Txt>
      {['Д1', 'Д2', 'Итог'].map((column) => (
        <Txt key={column} {...HEAD} style={styles.time}>
          {column}
        </Txt>
      ))}
    </Row>
  </Column>
);

function Rider({ row }: { row: OverallResultRow }) {
  const isComplete = row.status === 'COMPLETE';
  return (
    <Row gap={4} style={[styles.rider, !isComplete && styles.incomplete]}>
      <Txt kind="h2" color={readable(C.gold)} style={styles.place}>
        {row.place ?? '—'}
      </Txt>
      <Column grow gap={0}>
        <Txt weight="700" lines={2}>
          {row.participant_name || 'Участник'}
        </Txt>
        <Txt kind="note">{dotted(`№${row.start_number ?? '—'}`, !isComplete && 'неполный')}</Txt>
      </Column>
      {[row.day1Sec, row.day2Sec, row.totalSec].map((seconds, i) => (
        <Txt
          key={i}
          kind="bodySm"
          {...(i === 2 ? { weight: '800' } : { color: C.mu })}
          maxFontSizeMultiplier={1}
          style={styles.time}
        >
          {fmtRaceTime(seconds)}
        </Txt>
      ))}
    </Row>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { paddingTop: 14, paddingBottom: 6 },
  rider: { paddingVertical: 8, borderTopWidth: 1, borderTopColor: C.brd },
  incomplete: { opacity: 0.5 },
  place: { width: 24 },
  time: { ...T.text.num, minWidth: 58, flexShrink: 0, textAlign: 'right' },
  footnote: { marginTop: 16 },
});

import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useLoad } from '@/core/load/load';
import { useApi } from '@/core/load/useApi';
import { useLatest } from '@/core/state/useLatest';
import { dotted } from '@/core/text/names';
import { isTwoDay } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { Pressable } from '@/platform/screen/Pressable';
import { dayOfQuery, DayTabs } from '@/race/results/DayTabs';
import { addLap } from '@/race/results/editing/addLap';
import { raceResults, readResults } from '@/race/results/table/useResults';
import { Icon } from '@/ui/Icon';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Screen, ScreenList } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { openConfirm, runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Hint, NotLoaded } from '../parts';
import { askToAdd, askToMove, needsLook } from './audit';
import { AuditCard } from './AuditCard';
import { type MarksAudit, type MarksAuditIssue, type MarksAuditItem } from './records';

const EVERYBODY = 'Показывать участников без расхождений';
const keyOf = ({ registrationId }: MarksAuditItem) => String(registrationId);

/** The marshals' finish marks against the passes in the riders' tracks, with the two ways to correct them. */
export function MarksAuditScreen() {
  const params = useLocalSearchParams<{ id: string; day?: string }>();
  const [day, setDay] = useState(dayOfQuery(params.day));
  const event = useApi<EventRecord>(apiPath`/events/${params.id}`, { onFocus: false }).data;
  const race = apiPath`/events/${params.id}/race`;
  const path = `${race}/marks-audit?day=${day}`;
  const { data, error, loading, reload } = useLoad<MarksAudit>(path, (show) =>
    readFresh<MarksAudit>(path).then(show),
  );
  useErrorToast(error);
  const reloadShown = useLatest(reload); // after a correction, the other day may be shown
  const [showsAll, setShowsAll] = useState(false);
  const [busy, setBusy] = useState<unknown[]>([]);
  const riders = listOf(data?.items);

  async function correct(instant: unknown, send: () => Promise<unknown>, done?: string) {
    setBusy((now) => [...now, instant]);
    if (await runAction(send, { done })) await reloadShown.current();
    setBusy((now) => now.filter((one) => one !== instant));
  }

  async function acceptPass(rider: MarksAuditItem, issue: MarksAuditIssue) {
    const number = rider.startNumber ?? '—';
    if (!(await openConfirm(askToAdd(number, issue)))) return;
    const readRows = () => readResults(raceResults(params.id, day));
    const add = () => addLap(race, rider.resultId, issue.gpsAt ?? '', readRows);
    await correct(issue.gpsAt, add, `Проезд №${number} добавлен`);
  }
  async function moveMark(rider: MarksAuditItem, issue: MarksAuditIssue) {
    if (!(await openConfirm(askToMove(rider.startNumber ?? '—', issue)))) return;
    await correct(issue.markAt, () =>
      write.patch(race + apiPath`/results/${rider.resultId}/laps/${issue.markId!}`, {
        passedAt: issue.gpsAt,
      }),
    );
  }

  const head = (
    <>
      <Note>
        Проезды финиша найдены по треку участника (радиус 30 м от створа). Красное — проезд есть, отметки нет:
        добавьте одним тапом. Жёлтое — отметка есть, GPS не подтверждает: проверьте у маршала.
      </Note>
      <Pressable
        role="checkbox"
        aria-label={EVERYBODY}
        aria-checked={showsAll}
        onPress={() => setShowsAll(!showsAll)}
        style={styles.switch}
      >
        <Icon name={showsAll ? 'checkbox' : 'square-outline'} size={22} color={showsAll ? C.acc : C.mu} />
        <Txt>{EVERYBODY}</Txt>
      </Pressable>
    </>
  );

  return (
    <Screen
      title="СВЕРКА ОТМЕТОК С GPS"
      subtitle={dotted(
        day === 2 ? 'День 2' : 'День 1',
        data && `расхождения у ${data.withIssues ?? 0} из ${riders.length}`,
      )}
    >
      {event && isTwoDay(event) ? (
        <DayTabs day={day} onChange={setDay} style={{ marginHorizontal: 16, marginBottom: 10 }} />
      ) : null}
      {!data ? (
        <NotLoaded error={error} loading={loading} reload={reload} />
      ) : data.noFinish ? (
        <LuxEmpty icon="flag-outline" title="У гонки нет КП «Финиш» с координатами — сверять не с чем." />
      ) : (
        <ScreenList
          data={showsAll ? riders : riders.filter(needsLook)}
          extraData={busy}
          keyExtractor={keyOf}
          renderItem={({ item }) => (
            <AuditCard rider={item} busy={busy} onAccept={acceptPass} onMove={moveMark} />
          )}
          ListHeaderComponent={head}
          ListEmptyComponent={<Hint center>Расхождений нет</Hint>}
          onRefresh={reload}
        />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  switch: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
});

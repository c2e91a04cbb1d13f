import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { useLoad } from '@/core/load/load';
import { useOnReturn } from '@/core/load/screenFocus';
import { useApi } from '@/core/load/useApi';
import { useLatest } from '@/core/state/useLatest';
import { type EventRecord } from '@/events/records/event';
import { consoleOf } from '@/race/page/console';
import { DayTabs } from '@/race/results/DayTabs';
import { Column } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { Spinner } from '@/ui/Spinner';

import { DayActions } from './DayActions';
import { type ConformanceDay, type ConformanceSummary, shortcutsOf } from './summary';
import { SummaryCard } from './SummaryCard';

const USUAL_THRESHOLD_M = 200;
const keyOf = ({ id }: ConformanceSummary) => String(id);

/** Who has ridden the whole reference of a day, and who has cut it short. */
export function ConformanceScreen() {
  const { eventId } = useLocalSearchParams<{ eventId: string }>();
  const event = useApi<EventRecord>(apiPath`/events/${eventId}`, { onFocus: false }).data;
  const [day, setDay] = useState(1);
  const [threshold, setThreshold] = useState(USUAL_THRESHOLD_M);
  const path = apiPath`/events/${eventId}/race/conformance`;
  const list = `${path}?day=${day}`;
  const query = useLoad<ConformanceSummary[]>(list, async (show) => {
    const { items, missedMinM } = await readFresh<ConformanceDay>(list);
    show(listOf(items));
    if (missedMinM) setThreshold(missedMinM);
  });
  const { data, error, reload } = query;
  useOnReturn(reload); // shows what was decided on a rider's map
  useErrorToast(error);
  // An analysis is long: by its end the other day may be shown.
  const reloadShown = useLatest(reload);
  const rows = data ?? [];

  const openMap = ({ registration_id }: ConformanceSummary) =>
    router.navigate(
      apiPath`/organizer/conformance-map?eventId=${eventId}&regId=${registration_id}&day=${day}`,
    );

  const head = (
    <Column gap={10} style={{ paddingBottom: 12 }}>
      {(event?.durationDays ?? 1) > 1 || event?.endDate ? <DayTabs day={day} onChange={setDay} /> : null}
      <Note>
        Если в классе больше одного круга, трек сверяется с эталоном по каждому кругу отдельно: срезка на
        любом круге видна, даже если остальные пройдены честно. Зелёное на карте — участник проехал эталон,
        красное — срезка (не был). Тап по участнику открывает карту: там решения по каждому участку и ручной
        штраф. Катание вне трека не штрафуется.
      </Note>
      <DayActions
        path={path}
        day={day}
        threshold={threshold}
        pending={rows.flatMap((row) => shortcutsOf(row, 'PENDING')).length}
        onThreshold={setThreshold}
        reload={() => reloadShown.current()}
      />
    </Column>
  );

  return (
    <Screen title="Соответствие эталону" subtitle={event?.title ?? '...'} fallback={consoleOf(eventId)}>
      <ScreenList
        data={rows}
        extraData={day}
        keyExtractor={keyOf}
        renderItem={({ item }) => <SummaryCard row={item} onOpen={() => openMap(item)} />}
        ListHeaderComponent={head}
        ListEmptyComponent={
          <Loaded query={query} placeholder={<Spinner size="large" style={{ marginTop: 40 }} />}>
            {() => (
              <LuxEmpty
                icon="git-compare-outline"
                title="Нет данных анализа"
                sub="Нажмите «Проанализировать» после финиша участников"
              />
            )}
          </Loaded>
        }
        onRefresh={reload}
      />
    </Screen>
  );
}

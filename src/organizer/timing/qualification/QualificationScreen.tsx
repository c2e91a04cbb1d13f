import { useLocalSearchParams } from 'expo-router';
import { type ComponentType, useRef, useState } from 'react';

import { useLoad } from '@/core/load/load';
import { useFrontReading, useOnReturn } from '@/core/load/screenFocus';
import { own } from '@/core/ownKey';
import { consoleOf } from '@/race/page/console';
import { Screen } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';

import { NotLoaded } from '../parts';
import { PenaltiesMode } from './PenaltiesMode';
import { PointsMode } from './PointsMode';
import { ResultsMode } from './ResultsMode';
import { loadSetup, type ModeProps, type Setup } from './setup';
import { TrackMode } from './TrackMode';

type Mode = { title: string; Body?: ComponentType<ModeProps> };

const RESULTS_TITLE = 'РЕЗУЛЬТАТЫ КВАЛИФИКАЦИИ';
const MODES: Record<string, Mode> = {
  track: { title: 'ТРЕК КВАЛИФИКАЦИИ', Body: TrackMode },
  cps: { title: 'КП КВАЛИФИКАЦИИ', Body: PointsMode },
  penalties: { title: 'ШТРАФЫ КВАЛИФИКАЦИИ', Body: PenaltiesMode },
  results: { title: RESULTS_TITLE, Body: ResultsMode },
};

/** The qualification of a race, in the one mode that its address names. */
export function QualificationScreen() {
  const { eventId, tab } = useLocalSearchParams<{ eventId: string; tab?: string }>();
  const [{ title, Body }] = useState((): Mode => own(MODES, tab || 'track') ?? { title: RESULTS_TITLE });
  const visit = useRef(0);
  const { data, error, loading, reload, reloadQuietly, setData } = useLoad<Setup>(eventId, (show) =>
    loadSetup(eventId, visit.current).then(show),
  );
  useOnReturn(() => {
    visit.current++;
    return reload(); // shows a track that was recorded meanwhile
  });
  useFrontReading(reloadQuietly);
  useErrorToast(error);

  return (
    <Screen title={title} subtitle={data?.title} fallback={consoleOf(eventId)}>
      {!data ? (
        <NotLoaded error={error} loading={loading} reload={reload} />
      ) : Body ? (
        <Body
          eventId={eventId}
          setup={data}
          change={(changed) => setData((now = data) => ({ ...now, ...changed(now) }))}
          reload={reload}
        />
      ) : null}
    </Screen>
  );
}

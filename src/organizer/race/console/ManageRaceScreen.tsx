import { useLocalSearchParams } from 'expo-router';
import { useCallback, useState } from 'react';

import { newestWins } from '@/core/load/load';
import { useScreenFocus } from '@/core/load/screenFocus';
import { daysOf } from '@/events/dates';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { showError } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';

import { Entries } from './Entries';
import { Setup, Status } from './life';
import { useLifecycle } from './lifecycle';
import { Monitoring, Protocol, RaceDayBar } from './racing';
import { Readiness } from './Readiness';
import { type Race, readRace } from './readRace';
import { raceDayTitle } from './setup';
import { StaffBlock } from './StaffBlock';
import { Qualification, RaceDay } from './stages';
import { SosAlertsPanel } from '../sos/SosAlertsPanel';

function useRace(id: string) {
  const [held, hold] = useState<{ data?: Race; at: number; error?: unknown }>({ at: 0 });
  const [answers] = useState(newestWins);
  const loadConsole = useCallback(async () => {
    const counts = answers.ticket();
    try {
      const data = await readRace(id);
      if (counts()) hold({ data, at: Date.now() });
    } catch (error) {
      if (!counts()) return;
      hold((now) => ({ ...now, error: error }));
      showError(error);
    }
  }, [id, answers]);
  useScreenFocus(useCallback(() => void loadConsole(), [loadConsole]));
  return { ...held, loadConsole };
}

function Console({ id }: { id: string }) {
  const { data, at, error, loadConsole } = useRace(id);
  const life = useLifecycle(id, loadConsole);
  return (
    <Screen title="Управление гонкой" subtitle={data?.event.title} right={life.busy ? <Spinner /> : null}>
      <Loaded query={{ data, error, loading: false, reload: loadConsole }} notFound="Событие не найдено">
        {(race) => {
          const props = { id, race };
          const firstDay = race.event.hasQualification ? 5 : 4;
          const near = raceDayTitle(race, at);
          return (
            <ScreenScroll onRefresh={loadConsole}>
              <SosAlertsPanel eventId={id} />
              <Readiness {...props} />
              <Setup {...props} life={life} />
              <StaffBlock {...props} loadConsole={loadConsole} />
              <Entries {...props} />
              {race.event.hasQualification ? <Qualification {...props} /> : null}
              {near ? <RaceDayBar id={id} title={near} /> : null}
              <RaceDay {...props} day={1} step={firstDay} />
              {daysOf(race.event) >= 2 ? <RaceDay {...props} day={2} /> : null}
              <Monitoring {...props} />
              <Protocol {...props} step={firstDay + 1} />
              <Status {...props} life={life} />
            </ScreenScroll>
          );
        }}
      </Loaded>
    </Screen>
  );
}

/** Takes an organiser through a race, from its draft to its standings. */
export function ManageRaceScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Console key={id} id={id} />;
}

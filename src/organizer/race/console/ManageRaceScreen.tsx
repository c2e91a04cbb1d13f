import { useLocalSearchParams } from 'expo-router';

import { useGoBack } from '@/core/links/goBack';
import { useLoad } from '@/core/load/load';
import { useOnReturn } from '@/core/load/screenFocus';
import { daysOf } from '@/events/dates';
import { timedDay } from '@/race/results/DayTabs';
import { Drafts, useDrafts, useLeaveForm } from '@/ui/form';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { Spinner } from '@/ui/Spinner';

import { SosAlertsPanel } from '../sos/SosAlertsPanel';
import { Entries } from './Entries';
import { Setup, Status } from './life';
import { useLifecycle } from './lifecycle';
import { Monitoring, Protocol, RaceDayBar } from './racing';
import { Readiness } from './Readiness';
import { type Race, readRace } from './readRace';
import { raceDayTitle } from './setup';
import { StaffBlock } from './StaffBlock';
import { Qualification, RaceDay } from './stages';

function Console({ id }: { id: string }) {
  const query = useLoad<Race>(id, (show, before) => readRace(id, before).then(show));
  const { data, error, reload: loadConsole } = query;
  useOnReturn(loadConsole);
  useErrorToast(error);
  const life = useLifecycle(id, loadConsole);
  const [drafts, losses] = useDrafts(); // an announcement that is being written
  const leave = useLeaveForm(losses.length > 0, useGoBack(), losses.join(' '));
  return (
    <Screen
      title="Управление гонкой"
      subtitle={data?.event.title}
      right={life.busy ? <Spinner /> : null}
      onBack={leave}
    >
      <Loaded query={query} notFound="Событие не найдено">
        {(race) => {
          const props = { id, race };
          const firstDay = race.event.hasQualification ? 5 : 4;
          const near = raceDayTitle(race, race.readAt);
          return (
            <ScreenScroll onRefresh={loadConsole}>
              <SosAlertsPanel eventId={id} />
              <Readiness {...props} />
              <Drafts value={drafts}>
                <Setup {...props} life={life} />
              </Drafts>
              <StaffBlock {...props} loadConsole={loadConsole} />
              <Entries {...props} />
              {race.event.hasQualification ? <Qualification {...props} /> : null}
              {near ? <RaceDayBar id={id} title={near} day={timedDay(race.event)} /> : null}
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

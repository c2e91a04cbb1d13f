import { TrackImportCard } from '@/activity/binding/TrackImportCard';
import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { type PageProps } from '@/events/context/context';
import { shareMessageOf } from '@/events/page/EventHeader';
import { EventLinksView } from '@/events/page/EventLinksView';
import { EventPage } from '@/events/page/EventPage';
import { placeName } from '@/events/page/placeName';
import { RaceTrackButton } from '@/events/page/RaceTrackButton';
import { RequiredDocsBlock } from '@/events/page/RequiredDocsBlock';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';

import { ChatCard } from '../page/ChatCard';
import { Cover } from '../page/Cover';
import { MeetingFacts } from '../page/Facts';
import { PlaceRow } from '../page/PlaceRow';
import { RouteSection } from '../page/RouteSection';
import { Team } from '../page/Team';
import { BookingCard } from './BookingCard';
import { AboutTraining, TrainingPeople } from './sections';
import { teamRole, TRAINING_ACCENT as accent, trainingPhase } from './training';

const Ahead = ({ ctx, today }: PageProps & { today: boolean }) => (
  <>
    {today && ctx.myReg ? (
      <RaceTrackButton
        available
        eventId={ctx.id}
        scope="FRIENDLY_PEERS"
        eventType={ctx.event.type}
        title={ctx.event.title}
      />
    ) : null}
    <BookingCard ctx={ctx} />
    <AboutTraining ctx={ctx} />
    <RequiredDocsBlock docs={ctx.event.requiredDocs} myReg={ctx.myReg} title="Документы для допуска" />
    <Team ctx={ctx} title="Команда тренировки" accent={accent} roleOf={teamRole} canWrite />
    <ChatCard ctx={ctx} kind="тренировки" accent={accent} />
    <TrainingPeople ctx={ctx} past={false} />
    <RouteSection ctx={ctx} />
  </>
);

const Past = ({ ctx }: PageProps) => (
  <>
    {ctx.myReg || ctx.canEdit ? <TrackImportCard eventId={ctx.id} /> : null}
    <ChatCard ctx={ctx} kind="тренировки" accent={accent} />
    <TrainingPeople ctx={ctx} past />
    <Team ctx={ctx} title="Команда тренировки" accent={accent} roleOf={teamRole} canWrite={false} />
    <RouteSection ctx={ctx} />
    <AboutTraining ctx={ctx} />
  </>
);

export function TrainingEvent({ ctx }: PageProps) {
  const { id, event } = ctx;
  const phase = trainingPhase(event);
  const cancelled = phase === 'cancelled';
  const place = placeName(event.address) ?? event.city;
  return (
    <EventPage
      ctx={ctx}
      glow="59,130,246"
      header={{
        editTo: apiPath`/organizer/manage-training?id=${id}`,
        editLabel: 'Редактировать тренировку',
        shareMessage: shareMessageOf('Тренировка', event),
        shareLabel: 'Поделиться тренировкой',
        accent,
      }}
    >
      <Cover
        picture={event.outingInfo?.cover}
        eyebrow={dotted('ТРЕНИРОВКА', event.isPrivate && 'ПО ПРИГЛАШЕНИЮ')}
        title={event.title}
        sub={event.outingInfo?.tagline}
        accent={accent}
      />
      {cancelled ? (
        <Note icon="close-circle" color={C.red}>
          Тренировка отменена тренером
        </Note>
      ) : (
        <MeetingFacts ctx={ctx} name="Тренировка" />
      )}
      <PlaceRow
        ctx={ctx}
        accent={accent}
        place={place}
        sub={place === event.city ? null : event.city}
        way={cancelled ? undefined : { label: 'Маршрут', spoken: 'Маршрут до места тренировки' }}
      />
      {cancelled ? (
        <AboutTraining ctx={ctx} />
      ) : phase === 'past' ? (
        <Past ctx={ctx} />
      ) : (
        <Ahead ctx={ctx} today={phase === 'today'} />
      )}
      <EventLinksView event={event} accent={accent} hideInApp />
    </EventPage>
  );
}

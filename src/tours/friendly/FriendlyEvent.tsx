import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { type PageProps } from '@/events/context/context';
import { shareMessageOf } from '@/events/page/EventHeader';
import { EventLinksView } from '@/events/page/EventLinksView';
import { EventPage } from '@/events/page/EventPage';
import { placeName } from '@/events/page/placeName';
import { type EventTeamMember } from '@/events/records/people';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';

import { About, Tags } from '../page/About';
import { ChatCard } from '../page/ChatCard';
import { Cover } from '../page/Cover';
import { MeetingFacts } from '../page/Facts';
import { PlaceRow } from '../page/PlaceRow';
import { RouteSection } from '../page/RouteSection';
import { Team } from '../page/Team';
import { OUTING_TEAM_ROLES, roleLine } from '../page/teamRoles';
import { AnswerCard } from './AnswerCard';
import { Attendance } from './Attendance';
import { FriendlyRideLive } from './FriendlyRideLive';
import { FRIENDLY_ACCENT as accent, levelTint, outingOf, type OutingProps } from './outing';
import { Riders } from './Riders';

const teamRole = (member: EventTeamMember) => roleLine(member, OUTING_TEAM_ROLES, 'Команда выезда');

function AboutOuting({ ctx: { event } }: PageProps) {
  const tags = listOf(event.outingInfo?.levels).map((text) => ({ text, color: levelTint(text) }));
  return (
    <About
      title="О выезде"
      event={event}
      accent={accent}
      last={tags.length > 0 ? <Tags label="Группы" tags={tags} /> : null}
    />
  );
}

const Open = ({ ctx, outing }: OutingProps) => (
  <>
    {ctx.myRsvp === 'GOING' && outing.canRecord ? (
      <FriendlyRideLive
        eventId={ctx.id}
        participants={ctx.event.participants}
        eventType={ctx.event.type}
        title={ctx.event.title}
      />
    ) : null}
    {outing.isHost ? null : <AnswerCard ctx={ctx} outing={outing} />}
    <AboutOuting ctx={ctx} />
    <Team ctx={ctx} title="Команда выезда" accent={accent} roleOf={teamRole} canWrite />
    <ChatCard ctx={ctx} kind="выезда" accent={accent} />
    <Riders ctx={ctx} outing={outing} />
    <RouteSection ctx={ctx} />
  </>
);

const Over = ({ ctx, outing }: OutingProps) => (
  <>
    <Attendance ctx={ctx} outing={outing} />
    <ChatCard ctx={ctx} kind="выезда" accent={accent} />
    <Riders ctx={ctx} outing={outing} />
    <RouteSection ctx={ctx} />
    <AboutOuting ctx={ctx} />
  </>
);

const PHASES = { open: Open, over: Over, cancelled: AboutOuting };

export function FriendlyEvent({ ctx }: PageProps) {
  const { id, event } = ctx;
  const outing = outingOf(ctx);
  const cancelled = outing.phase === 'cancelled';
  const place = placeName(event.address) ?? event.city;
  const Sections = PHASES[outing.phase];
  return (
    <EventPage
      ctx={ctx}
      glow="34,197,94"
      header={{
        editTo: apiPath`/organizer/manage-friendly?id=${id}`,
        editLabel: 'Редактировать выезд',
        shareMessage: shareMessageOf('Выезд', event),
        shareLabel: 'Поделиться выездом',
        accent,
      }}
    >
      <Cover
        picture={event.outingInfo?.cover}
        eyebrow={dotted('ВЫЕЗД', event.isPrivate && 'ПО ПРИГЛАШЕНИЮ')}
        title={event.title}
        sub={event.outingInfo?.tagline}
        accent={accent}
      />
      {cancelled ? (
        <Note icon="close-circle" color={C.red}>
          Выезд отменён организатором
        </Note>
      ) : (
        <MeetingFacts ctx={ctx} name="Выезд" />
      )}
      <PlaceRow
        ctx={ctx}
        accent={accent}
        place={place}
        sub={place === event.city ? null : event.city}
        way={cancelled ? undefined : { label: 'Маршрут', spoken: 'Маршрут до места сбора' }}
      />
      <Sections ctx={ctx} outing={outing} />
      <EventLinksView event={event} accent={accent} hideInApp />
    </EventPage>
  );
}

/*
 * Lists the people of a tour in two sections: the team, and the participants with an invitation
 * below them. What stands beside a name depends on the phase: who is online while the tour runs,
 * and after the finish whose track has arrived. For participants the totals come from the server's
 * counts when present and otherwise from the list sent with the event, while the rows themselves
 * come from `useTourPeople`.
 */
import { listOf } from '@/core/api/record';
import { plural } from '@/core/text/numbers';
import { Invite } from '@/events/invite/Invite';
import { Section } from '@/events/page/Section';
import { type EventParticipant } from '@/events/records/people';
import { PersonRow } from '@/people/PersonRow';
import { Panel } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';

import { rodeText, type StatePill } from '../page/ParticipantRow';
import { Participants } from '../page/Participants';
import { WriteButton } from '../page/Team';
import { roleLine, TOUR_TEAM_ROLES } from '../page/teamRoles';
import { type Tour, TOUR_ACCENT, type TourProps } from './tour';
import { useTourPeople } from './useTourPeople';

/**
 * Shared by both sections, so a guide and a rider who are online get the same pill.
 */
const ON_ROUTE = { label: 'На маршруте', color: HUE.green };

export function TourTeam({ ctx, tour: { running, finished, cancelled } }: TourProps) {
  // With no team the whole section disappears, heading included. In a row, the online pill takes
  // the place of the write button, and once the tour is finished or cancelled neither is shown.
  const team = listOf(ctx.event.tourTeam);
  if (team.length === 0) return null;
  return (
    <Section
      title="Команда тура"
      hint={`${team.length} ${plural(team.length, 'человек', 'человека', 'человек')}`}
    >
      <Panel flush>
        {team.map((member, i) => (
          <PersonRow
            key={i}
            person={member}
            divided={i > 0}
            sub={roleLine(member, TOUR_TEAM_ROLES, 'Команда тура')}
            actions={
              running && member.online ? (
                <Pill small outlined {...ON_ROUTE} />
              ) : finished || cancelled ? null : (
                <WriteButton member={member} accent={TOUR_ACCENT} />
              )
            }
          />
        ))}
      </Panel>
    </Section>
  );
}

/**
 * Before the finish only the online state matters, and tracks are not mentioned. Afterwards every
 * participant gets a pill, whether or not a track exists.
 */
function pillOf({ rodeKm, online }: EventParticipant, { running, finished }: Tour): StatePill | null {
  if (!finished) return running && online ? ON_ROUTE : null;
  // The loose comparison catches both null and undefined, yet lets 0 through. A distance of 0
  // means a track is there without kilometres to show, so it gets «Трек загружен» and not the
  // missing-track pill.
  if (rodeKm == null) return { label: 'Трек не загружен', color: C.mu2 };
  return { label: rodeKm > 0 ? rodeText(rodeKm) : 'Трек загружен', color: HUE.green };
}

export function TourPeople({ ctx: { id, event }, tour }: TourProps) {
  const first = listOf(event.participants);
  const counts = event.participantCounts;
  // A server count of 0 is kept, since `??` falls back only on null or undefined.
  const confirmed = counts?.admitted ?? first.length;
  // The hook has to run before the early return below, or the order of hooks would change between
  // renders.
  const list = useTourPeople(event, confirmed);
  // Only a finished tour hides an empty list; earlier the section stays, with its empty text and,
  // for those who may act, the invitation.
  if (tour.finished && confirmed === 0) return null;
  const online = counts?.online ?? first.filter((one) => one.online).length;
  // Counts a track of 0 km as well, which matches the null test in `pillOf`.
  const rode = counts?.rode ?? first.filter(({ rodeKm }) => rodeKm != null).length;
  // With 7 tracks among 10 participants a finished tour reads «с треком: 7 из 10». A running tour
  // replaces this text with the number online.
  const otherwise = tour.finished ? `с треком: ${rode} из ${confirmed}` : `Подтверждено: ${confirmed}`;
  return (
    <Participants
      title="Участники тура"
      accent={TOUR_ACCENT}
      list={list}
      count={tour.running ? `на маршруте: ${online}` : otherwise}
      empty="Подтверждённых участников пока нет"
      lookOf={(person) => ({
        spoken: `${person.name ?? ''}: открыть паспорт`,
        isMe: Boolean(person.isMe),
        pill: pillOf(person, tour),
        zeroes: true,
      })}
    >
      {tour.mayAct && !tour.finished ? <Invite eventId={id} kind="TOUR" accent={TOUR_ACCENT} /> : null}
    </Participants>
  );
}

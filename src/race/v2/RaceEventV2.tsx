/*
 * Puts the race page together. useRace turns the context into one race object, blocksOf builds the
 * content for each block name, and layoutOf picks the list of names that says which blocks appear
 * and in what order. A block therefore passes two gates: its name must be in the layout, and its
 * own condition in blocksOf, if it has one, must hold.
 */
import { Fragment, type ReactNode } from 'react';

import { type PageProps } from '@/events/context/context';
import { isImported } from '@/events/entry';
import { EventChatCard } from '@/events/page/EventChatCard';
import { EventLinksView } from '@/events/page/EventLinksView';
import { openTourChat } from '@/events/page/openTourChat';
import { RequiredDocsBlock } from '@/events/page/RequiredDocsBlock';
import { Section } from '@/events/page/Section';
import { C } from '@/ui/theme';

import { AfishaExtras } from '../imported/AfishaExtras';
import { MyMotorcycle, MyResult, Standings } from '../page/blocks';
import { RacePage } from '../page/RacePage';
import { type Race, useRace } from '../page/useRace';
import { areClassesOnlyNamed } from '../registration/classes';
import { ClassChips } from '../registration/ClassMarks';
import { MyQualResultCard } from '../results/MyQualResultCard';
import { isQualificationDone } from '../rules/days';
import { About } from './About';
import { Calendar } from './Calendar';
import { AnnouncementCard, OrganizerCard, RaceDayCard } from './cards';
import { Cover } from './Cover';
import { type BlockName, layoutOf, LAYOUTS } from './layout';
import { MyRegistration } from './MyRegistration';
import { Participants } from './Participants';
import { Place } from './Place';
import { RegistrationCard } from './RegistrationCard';
import { Team } from './Team';

/**
 * Making an element does not run its component, so a block left out of the layout is never
 * mounted. The Record type demands an entry for each BlockName. A failed condition must leave
 * false, null or undefined and not 0, which React Native would try to print outside a Text; hence
 * the comparison in classes.length > 0.
 */
function blocksOf(race: Race): Record<BlockName, ReactNode> {
  const { ctx, event, days, classes, mine } = race;
  const isOrganizer = ctx.myRole === 'ORGANIZER';
  // Classes that are only named swap the registration card for plain chips. An imported event
  // shows the chips too, and may have both.
  const onlyNamed = areClassesOnlyNamed(event);
  // A rejected rider gets no qualification card, even after the qualification is over.
  const hasQualified = mine && mine.reg.status !== 'REJECTED' && isQualificationDone(event, days);
  return {
    calendar: <Calendar race={race} />,
    place: <Place ctx={ctx} />,
    announcement: <AnnouncementCard race={race} />,
    organizer: isOrganizer && <OrganizerCard race={race} />,
    registration: !isOrganizer && !onlyNamed && <RegistrationCard race={race} />,
    myRegistration: mine && <MyRegistration race={race} mine={mine} />,
    raceDay: mine && <RaceDayCard race={race} mine={mine} />,
    qualification: hasQualified && <MyQualResultCard eventId={ctx.id} asOf={race.look} />,
    standings: <Standings race={race} />,
    myResult: mine && <MyResult race={race} mine={mine} />,
    motorcycle: mine && <MyMotorcycle race={race} mine={mine} />,
    classes: (onlyNamed || isImported(event)) && classes.length > 0 && (
      <Section title="Классы">
        <ClassChips classes={classes} />
      </Section>
    ),
    about: <About event={event} />,
    documents: <RequiredDocsBlock docs={event.requiredDocs} title="Документы для допуска" />,
    chat: (
      <EventChatCard
        chat={event.inAppChat}
        kind="гонки"
        accent={C.acc}
        accentInk={C.accTxt}
        onAccent={C.onAcc}
        onPress={() => void openTourChat(ctx.id)}
      />
    ),
    team: <Team ctx={ctx} />,
    participants: event.status !== 'DRAFT' && event.raceParticipants && <Participants ctx={ctx} />,
    links: <EventLinksView event={event} accent={C.acc} hideInApp />,
    extras: <AfishaExtras event={event} onClaimed={ctx.loadData} />,
  };
}

/** The page of a race in its second generation: a cover, and cards by what the rider has to do next. */
export function RaceEventV2({ ctx }: PageProps) {
  const race = useRace(ctx, 2);
  // Blocks are keyed by name below, so a block keeps its state when the layout changes but still
  // contains it; a name may occur only once in a layout.
  const blocks = blocksOf(race);
  return (
    <RacePage race={race} editLabel="Управление гонкой">
      <Cover race={race} />
      {LAYOUTS[layoutOf(race.event, race.mine)].map((name) => (
        <Fragment key={name}>{blocks[name]}</Fragment>
      ))}
    </RacePage>
  );
}

/*
 * Puts the race page together and holds the state its parts share. The link for changing class
 * sits in the body while the list of classes opens in the footer, so isChoosing lives here and
 * goes to both. Scrolling and the layout of the classes both call lookForClasses; once the section
 * has come into sight, its rings are told to fill. Field gathers what concerns the entrants and is
 * left out for imported events.
 */
import { useState } from 'react';

import { type PageProps } from '@/events/context/context';
import { isImported } from '@/events/entry';
import { CallClubButton } from '@/events/page/CallClubButton';
import { EventLinksView } from '@/events/page/EventLinksView';
import { RequiredDocsBlock } from '@/events/page/RequiredDocsBlock';
import { Section } from '@/events/page/Section';
import { isPaidOnSite } from '@/events/paidOnSite';
import { Bar } from '@/ui/Bar';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { AfishaExtras } from '../imported/AfishaExtras';
import { CalledOff, MyMotorcycle, MyResult, Standings } from '../page/blocks';
import { RacePage } from '../page/RacePage';
import { type RaceProps, useRace } from '../page/useRace';
import { capacityOf } from '../registration/classes';
import { MyQualResultCard } from '../results/MyQualResultCard';
import { isFree, riderDiscount } from '../rules/fees';
import { statusPill } from '../rules/stage';
import { BottomBar } from './BottomBar';
import { Classes } from './Classes';
import { MyRegistration } from './MyRegistration';
import { PriceTiers } from './PriceTiers';
import { RaceHero } from './RaceHero';
import { useSeen } from './useSeen';

/**
 * Compared strictly: 41 of 50 is 0.82 and takes the accent colour, while 40 of 50 is exactly 0.8
 * and stays blue.
 */
const CROWDED = 0.8;

/** The page of a race in its first generation, and of any event of a type without a page of its own. */
export function RaceEvent({ ctx }: PageProps) {
  const race = useRace(ctx, 1);
  const { event, mine } = race;
  const [isChoosing, setChoosing] = useState(false);
  const [classesRef, areClassesSeen, lookForClasses] = useSeen();
  // Also decides how prices are treated. An imported event hides them when it is free, any other
  // when the rider has paid. The rider's discount is worked out only for an event that is not
  // imported and only before entering.
  const imported = isImported(event);
  // A cancelled race loses its documents and prices, but its classes and description stay.
  const isCancelled = event.status === 'CANCELLED';

  return (
    <RacePage
      race={race}
      editLabel="Редактировать гонку"
      status={<Pill outlined {...statusPill(event)} />}
      onScroll={lookForClasses}
      footer={<BottomBar race={race} isChoosing={isChoosing} onChoosing={setChoosing} />}
    >
      <CalledOff event={event} />
      <RaceHero race={race} />
      <CallClubButton event={event} accent={C.acc} />
      <EventLinksView event={event} accent={C.acc} part="chats" />
      {imported ? null : <Field race={race} onChangeClass={() => setChoosing(true)} />}
      <EventLinksView event={event} accent={C.acc} part="regulation" />
      {event.description ? (
        <Section title="О событии">
          <Txt color={C.mu}>{event.description}</Txt>
        </Section>
      ) : null}
      {isCancelled ? null : <RequiredDocsBlock docs={event.requiredDocs} myReg={ctx.myReg} />}
      <Classes ref={classesRef} race={race} animate={areClassesSeen} onLayout={lookForClasses} />
      <AfishaExtras event={event} onClaimed={ctx.loadData} />
      {(imported ? isFree(event) : mine?.paid) || isCancelled ? null : (
        <PriceTiers
          event={event}
          external={imported}
          mayPay={mine?.reg.status !== 'REJECTED' && !isPaidOnSite(event)}
          myDiscount={imported || mine ? null : riderDiscount(event, ctx.profile)}
        />
      )}
    </RacePage>
  );
}

/** How many ride, how they stand, and the rider's own part in it. */
function Field({ race, onChangeClass }: RaceProps & { onChangeClass: () => void }) {
  const { ctx, event, mine } = race;
  // A missing count reads as 0, both in the heading and in the bar.
  const entered = event.registeredCount ?? 0;
  const capacity = capacityOf(event);
  // With no capacity the share is 0, which avoids dividing by zero. It is not capped: 55 entrants
  // for 50 places give 1.1.
  const share = capacity > 0 ? entered / capacity : 0;
  // Splits the rider's part in two: before the finish the registration card, afterwards the result
  // and the motorcycle. Without an entry neither appears.
  const isFinished = event.status === 'FINISHED';
  // May come out as null or undefined as well as false, so it is only tested for truth below.
  const qualifies = mine && !isFinished && event.type === 'RACE' && event.hasQualification;
  return (
    <Section title="Участники" right={<Txt kind="h2">{`${entered} / ${capacity}`}</Txt>}>
      <Bar share={share} label="Занято мест" color={share > CROWDED ? C.acc : HUE.blue} />
      {qualifies ? <MyQualResultCard eventId={ctx.id} asOf={race.look} /> : null}
      {mine && isFinished ? <MyResult race={race} mine={mine} /> : null}
      <Standings race={race} />
      {mine && isFinished ? <MyMotorcycle race={race} mine={mine} /> : null}
      {mine && !isFinished ? <MyRegistration race={race} mine={mine} onChangeClass={onChangeClass} /> : null}
    </Section>
  );
}

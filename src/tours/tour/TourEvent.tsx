/*
 * Assembles the tour page: it derives one `tour` from the context, builds a node for every
 * possible section and lets `sectionsOf` decide which appear and in what order. The cover, the
 * event links and, for a guide, the crew card stand outside that list and keep fixed places.
 * Sections share the same `ctx` and `tour`, so they agree on the phase of the tour within a
 * render.
 */
import { Fragment, type ReactNode } from 'react';

import { TrackImportCard } from '@/activity/binding/TrackImportCard';
import { apiPath } from '@/core/api/apiPath';
import { type PageProps } from '@/events/context/context';
import { shareMessageOf } from '@/events/page/EventHeader';
import { EventLinksView } from '@/events/page/EventLinksView';
import { EventPage } from '@/events/page/EventPage';
import { RequiredDocsBlock } from '@/events/page/RequiredDocsBlock';
import { WeatherBlock } from '@/events/weather/WeatherBlock';

import { ChatCard } from '../page/ChatCard';
import { BookingCard } from './BookingCard';
import { TourPeople, TourTeam } from './people';
import { Programme } from './Programme';
import { RideDay } from './RideDay';
import { AboutTour, Audience, Included, Stay } from './showcase';
import { StatusCard } from './StatusCard';
import { Tiles } from './Tiles';
import { CrewCard, TourCover, TourDay, TourPlace } from './top';
import { sectionsOf, TOUR_ACCENT, tourOf, type TourSection } from './tour';
import { useBooking } from './useBooking';

export function TourEvent({ ctx }: PageProps) {
  const { id, event } = ctx;
  const tour = tourOf(ctx);
  // Called once here and handed to both the booking card and the status card, so the two work with
  // the same booking object.
  const booking = useBooking(ctx);
  // Spread into most sections, which is why they all accept the same TourProps.
  const props = { ctx, tour };
  // Building an element doesn't run its component, so sections that `sectionsOf` leaves out cost
  // next to nothing and their hooks never start. The Record type makes the compiler demand an
  // entry for each TourSection. The weather block is filled only when the programme is empty,
  // because otherwise the programme's own days carry the forecast.
  const sections: Record<TourSection, ReactNode> = {
    day: <TourDay {...props} />,
    place: <TourPlace {...props} />,
    booking: <BookingCard {...props} booking={booking} />,
    status: <StatusCard {...props} booking={booking} />,
    rideDay: <RideDay {...props} />,
    import: tour.mayAct ? <TrackImportCard eventId={id} /> : null,
    chat: <ChatCard ctx={ctx} kind="тура" accent={TOUR_ACCENT} />,
    tiles: <Tiles {...props} />,
    programme: <Programme {...props} />,
    about: <AboutTour {...props} />,
    included: <Included {...props} />,
    stay: <Stay {...props} />,
    audience: <Audience {...props} />,
    documents: (
      <RequiredDocsBlock docs={event.requiredDocs} myReg={ctx.myReg} title="Документы для участия" />
    ),
    team: <TourTeam {...props} />,
    people: <TourPeople {...props} />,
    weather: tour.programme.length === 0 ? <WeatherBlock days={ctx.weather} /> : null,
  };
  return (
    <EventPage
      ctx={ctx}
      glow="255,122,69"
      header={{
        editTo: apiPath`/organizer/manage-tour?id=${id}`,
        editLabel: 'Управление туром',
        shareMessage: shareMessageOf('Тур', event),
        shareLabel: 'Поделиться туром',
        accent: TOUR_ACCENT,
      }}
    >
      {tour.guide ? <CrewCard {...props} /> : null}
      <TourCover {...props} />
      {sectionsOf(tour).map((name) => (
        <Fragment key={name}>{sections[name]}</Fragment>
      ))}
      <EventLinksView event={event} accent={TOUR_ACCENT} hideInApp />
    </EventPage>
  );
}

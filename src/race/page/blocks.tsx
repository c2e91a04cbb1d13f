import { TrackImportCard } from '@/activity/binding/TrackImportCard';
import { isTwoDay } from '@/events/dates';
import { RaceTrackButton } from '@/events/page/RaceTrackButton';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';

import { RaceMotoLogCard } from '../registration/RaceMotoLogCard';
import { MyRaceCard } from '../results/MyRaceCard';
import { RaceLeaderboard } from '../results/RaceLeaderboard';
import { cardActions } from './cardActions';
import { type EntrantProps, type Race, type RaceProps } from './useRace';

// What both pages of a race show alike, each in its own place.

/** Above all else that a page says. */
export const CalledOff = ({ event }: Pick<Race, 'event'>) =>
  event.status === 'CANCELLED' ? (
    <Note icon="ban" color={C.red}>
      {event.type === 'RACE' ? 'Гонка отменена организатором' : 'Событие отменено организатором'}
    </Note>
  ) : null;

export const TrackButton = ({ race: { ctx, event }, mine }: EntrantProps) => (
  <RaceTrackButton
    eventId={ctx.id}
    eventType={event.type}
    title={event.title}
    classId={mine.reg.classId}
    available={mine.trackAvailable}
    note={mine.trackNote}
  />
);

/** Live while the race runs, final once it is finished. */
export const Standings = ({ race: { ctx, event, mine, look } }: RaceProps) =>
  event.status === 'ACTIVE' || event.status === 'FINISHED' ? (
    <RaceLeaderboard
      key={event.status} // the last poll's standings are not yet the final ones
      eventId={ctx.id}
      myNumber={mine?.reg.startNumber}
      twoDay={isTwoDay(event)}
      final={event.status === 'FINISHED'}
      asOf={look}
    />
  ) : null;

export const MyResult = ({ race, mine }: EntrantProps) => (
  <>
    <MyRaceCard
      key={mine.reg.motorcycleId} // the card names the motorcycle
      eventId={race.ctx.id}
      className={mine.reg.class?.name}
      twoDay={isTwoDay(race.event)}
      actions={cardActions(race)}
      asOf={race.look}
    />
    <TrackImportCard eventId={race.ctx.id} onChanged={race.reload} />
  </>
);

export const MyMotorcycle = ({ race: { ctx }, mine }: EntrantProps) => (
  <RaceMotoLogCard eventId={ctx.id} motorcycleId={mine.reg.motorcycleId} onChanged={ctx.loadData} />
);

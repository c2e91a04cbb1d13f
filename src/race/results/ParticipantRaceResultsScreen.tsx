/*
 * Puts the results table of the chosen race day into the common day frame, as riders see it, and
 * lets a swipe change the frame's day when the race has two.
 */
import { DaySwipe } from './DaySwipe';
import { RaceDayScreen } from './RaceDayScreen';
import { ResultsTable } from './ResultsTable';

export const ParticipantRaceResultsScreen = () => (
  <RaceDayScreen title="РЕЗУЛЬТАТЫ">
    {({ eventId, day, twoDay, setDay, zone }) => (
      <DaySwipe day={day} enabled={twoDay} onChange={setDay}>
        <ResultsTable mode="race" eventId={eventId} day={day} zone={zone} isOrganizer={false} />
      </DaySwipe>
    )}
  </RaceDayScreen>
);

/*
 * Walks the race desk of an organizer and the screen of a checkpoint marshal. Ids come from EVENT,
 * so the addresses follow the server's world. Where that world does not fit a walk, prepare
 * changes its rows, and the steps then rely on the change.
 */
import { screen } from '@testing-library/react-native';

import { EVENT } from '../../server/world/events';
import { openRoutes } from '../openRoutes';

// The first two entries share one address and one account. They differ by prepare, which decides
// on which day of the race the desk is seen.
openRoutes({
  '/organizer/manage-race': [
    {
      url: `/organizer/manage-race?id=${EVENT.race.today}`,
      as: 2,
      steps: [
        { see: 'Маршалы на КП' },
        { see: 'ПРИНЯТО' },
        { see: 'Опубликована' },
        // A race that is under way would lose its stage by it.
        () => expect(screen.queryByText(/регистрацию$/)).toBeNull(),
      ],
    },
    {
      url: `/organizer/manage-race?id=${EVENT.race.today}`,
      as: 2,
      // Moves the start 86,400,000 ms back, which is 24 hours: a start at 06:00 UTC on the 10th
      // becomes 06:00 UTC on the 9th. The race is then in its second day, as 'РЕЗУЛЬТАТЫ ДНЯ 2'
      // requires.
      prepare({ events }) {
        const race = events.rows.find(({ id }) => id === EVENT.race.today)!;
        // The row needs a readable startDate, because toISOString throws a RangeError on an
        // invalid date.
        race.startDate = new Date(Date.parse(race.startDate!) - 86_400_000).toISOString();
      },
      steps: [{ press: 'Результаты' }, { see: 'РЕЗУЛЬТАТЫ ДНЯ 2' }],
    },
    {
      url: `/organizer/manage-race?id=${EVENT.race.ahead}`,
      as: 2,
      steps: [{ press: /Анонс в ленту/ }, { press: 'Соорганизатор' }, { press: 'Ostra ID' }],
    },
  ],
  '/moderator/[eventId]': {
    url: `/moderator/${EVENT.race.ahead}`,
    as: 4,
    // The marshal's number has to equal the account under as, here 4, and eventId has to equal the
    // id in url. Object.assign replaces those two fields and leaves the rest of the checkpoint
    // alone; void drops the object it returns.
    prepare: ({ course }) =>
      void Object.assign(course.checkpoints[0]!, { eventId: EVENT.race.ahead, marshalId: 4 }),
    steps: [
      { see: 'Мои выходы на КП' },
      { press: /^Выдать наклейку/ },
      { see: 'Заметка о выдаче' },
      { press: 'Выдать' },
    ],
  },
});

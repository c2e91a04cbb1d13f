import { EVENT } from '../../server/world/events';
import { openRoutes } from '../openRoutes';

openRoutes({
  '/organizer/manage-race': [
    {
      url: `/organizer/manage-race?id=${EVENT.race.today}`,
      as: 2,
      steps: [{ see: 'Маршалы на КП' }, { see: 'ПРИНЯТО' }],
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
    steps: [{ press: /^Выдать наклейку/ }, { see: 'Заметка о выдаче' }, { press: 'Выдать' }],
  },
});

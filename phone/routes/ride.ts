import { openRoutes } from '../openRoutes';

openRoutes({
  '/ride': {
    steps: [{ hold: 'Начать запись' }, { press: 'Поставить запись на паузу' }, { see: 'на паузе' }],
  },
});

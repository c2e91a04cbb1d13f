import { EVENT } from '../../server/world/events';
import { openRoutes } from '../openRoutes';

const url = (id: string) => `/event/${id}`;

openRoutes({
  '/event/[id]': [
    {
      url: url(EVENT.tour.ahead),
      steps: [
        { press: /^Одноместный номер/ },
        { press: /^День 2/ },
        { press: /^Забронировать место/ },
        { see: 'Принимаю' },
      ],
    },
    {
      url: url(EVENT.tour.ahead),
      as: 10,
      steps: [{ press: /^Список снаряжения/ }, { see: /^Отметки видны только Вам/ }],
    },
    { url: url(EVENT.tour.today), as: 15, steps: [{ see: 'SOS · ВЫЗВАТЬ ПОМОЩЬ' }] },
    { url: url(EVENT.tour.past), steps: [{ see: 'Тур завершён' }] },
    { url: url(EVENT.training.ahead), steps: [{ press: /прогноз по часам$/ }, { see: 'ПО ЧАСАМ' }] },
    { url: url(EVENT.training.past), steps: [{ see: /^Были на тренировке/ }] },
    {
      url: url(EVENT.friendly.ahead),
      steps: [{ press: 'Возможно' }, { press: 'Пригласить друзей или клуб' }, { see: 'Клубы и команды' }],
    },
    { url: url(EVENT.friendly.past), as: 8, steps: [{ press: 'Не поехал' }] },
  ],
});

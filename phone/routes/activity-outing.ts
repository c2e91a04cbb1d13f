import { EVENT } from '@server/world/events';
import { RIDE } from '@server/world/rides/season';

import { openRoutes } from '../openRoutes';

const more = { press: 'Действия с поездкой' };

openRoutes({
  '/outing': [
    {
      url: `/outing?rideId=${RIDE.full}`,
      steps: [
        { press: 'Видео 2' },
        { type: 'Брод', into: 'Подпись в фильме' },
        { press: 'Готово' },
        { press: 'Создать фильм о поездке' },
        { press: 'Создать фильм' },
        { see: /^Позиция в очереди/ },
      ],
    },
    {
      url: `/outing?rideId=${RIDE.full}`,
      steps: [
        { press: 'Показать: Пульс' },
        { press: /^3-й километр/ },
        { see: 'весь трек' },
        { press: 'AI-разбор поездки' },
        { press: 'Получить разбор от AI' },
        { press: 'Дай упражнение на шпильки' },
        { see: /^Поставьте два конуса/ },
      ],
    },
    {
      url: `/outing?rideId=${RIDE.plain}`,
      steps: [
        { press: 'Записать моточасы этой поездки' },
        { press: 'Записать в гараж' },
        { press: 'Привязать поездку к событию' },
        { press: 'Привязать к «Разворот на месте»' },
        { see: 'открыть событие' },
        more,
        { press: 'На народную карту' },
        { see: 'Скрыть старт и финиш' },
      ],
    },
    { url: `/outing?eventId=${EVENT.friendly.past}`, steps: [more, { see: 'Какая поездка?' }] },
    { url: `/outing?eventId=${EVENT.training.past}&share=1`, steps: [{ see: 'Текстом' }] },
  ],
});

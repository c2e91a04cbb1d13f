/*
 * Walks the recording screen in three situations: a free ride, a ride along a community track and
 * a ride at a race. The first pushes a track's page over a paused recording and comes back through
 * 'Поехать по треку'. Starting, unlocking and the SOS call are held and not pressed, so a walk
 * that used press for them would be a different test.
 */
import { router } from 'expo-router';

import { EVENT } from '@server/world/events';
import { TRACK } from '@server/world/trails';

import { openRoutes } from '../openRoutes';

// canDismiss is false when the stack has nothing to close, which proves that the ride was returned
// to and not opened again above the track's page.
openRoutes({
  '/ride': [
    {
      steps: [
        { hold: 'Начать запись' },
        { press: 'Поставить запись на паузу' },
        () => router.push(`/track/${TRACK.reviewed}`),
        { press: 'Поехать по треку' },
        { see: 'Маршрут на карте — светлый пунктир' },
        { press: 'Маршрут на карте' },
        { see: 'Убрать маршрут с карты' },
        () => expect(router.canDismiss()).toBe(false), // no second screen over the first
      ],
    },
    {
      url: `/ride?communityTrack=${TRACK.reviewed}`,
      steps: [
        { press: 'Слои карты' },
        { see: 'Базы и сервисы' },
        { press: 'Загрузить трек' },
        { see: 'Убрать маршрут с карты' },
        { press: 'Избранное' },
        { press: 'Просека Лысого' },
        { see: 'Маршрут на карте — светлый пунктир' },
      ],
    },
    {
      url: `/ride?eventId=${EVENT.race.today}&type=RACE`,
      as: 5,
      // Consents are a set of strings made of event, account and kind with single spaces between
      // them. The 5 is the account under as. With the consent already there, the walk can go from
      // holding the start button straight to the recording.
      prepare: (world) => world.events.consents.add(`${EVENT.race.today} 5 RACE_SAFETY`),
      steps: [
        { hold: 'Начать запись' },
        { see: 'Телефон может замораживать запись' },
        { press: 'Закрыть' },
        { see: 'Старт' }, // on the map
        { press: 'Заблокировать экран' },
        { hold: 'Разблокировать экран' },
        { hold: 'SOS: вызвать помощь' },
        { press: 'Сообщить о происшествии' },
        { type: '301', into: 'напр. 42' },
        { press: 'Отправить сигнал' },
        { see: 'Сообщение о райдере №301 отправлено организатору.' },
      ],
    },
  ],
});

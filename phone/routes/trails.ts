/*
 * Walks a track's page, places on the map and the map of tracks and events. The track walk
 * finishes by filling the phone's storage, so that the offline download has to fail with a
 * message.
 */
import { SPOT, TRACK } from '@server/world/trails';

import { openRoutes } from '../openRoutes';
import { phone } from '../phone';

// phone.full is set after the review has been published and just before the download, so it bears
// on the last press. The walk must read 'Отзывы · 5', a count that includes the review it has just
// added.
openRoutes({
  '/track/[id]': {
    url: `/track/${TRACK.reviewed}`,
    steps: [
      { press: 'В избранное' },
      { see: 'Убрать из избранного' },
      { press: 'Я проехал' },
      { press: 'Оставить отзыв' },
      { press: 'Оценка 4 из 5' },
      { press: 'Опубликовать отзыв' },
      { see: 'Отзывы · 5' },
      () => void (phone.full = true),
      { press: 'Скачать район офлайн' },
      { see: /^Не удалось скачать офлайн-карту: на телефоне нет места/ },
    ],
  },
  '/spot/[id]': [
    { url: `/spot/${SPOT.ford}`, steps: [{ press: 'Связаться: Руслан Галеев' }, { see: 'Telegram' }] },
    { url: `/spot/${SPOT.empty}`, steps: [{ see: 'Здесь пока нет гидов, прокатов и других услуг.' }] },
  ],
  '/tracks-map': [
    { url: '/tracks-map?layer=events', steps: [{ press: '30 дней' }, { see: 'Все даты' }] },
    { steps: [{ press: /^Трек Каменная река/ }, { press: 'Ещё 1 в Казахстане' }] },
  ],
});

import { router } from 'expo-router';

import { SPOT, TRACK } from '@server/world/trails';

import { whereNow } from '../app';
import { openRoutes } from '../openRoutes';
import { isHidden } from '../steps';

/** Or the same link would do nothing a second time. */
const isFollowed = () => expect(whereNow().url).toMatch(/^\/map(\?(&?\w+=undefined)+)?$/);

openRoutes({
  '/map': [
    {
      url: `/map?layer=events&spot=${SPOT.ford}`, // from near by, on a narrow phone as well
      steps: [
        { press: /^В области карты: / },
        { press: /^События, / },
        { press: /^Гонка · / },
        { press: 'Построить маршрут' },
        { see: 'Яндекс Навигатор' },
        isFollowed,
      ],
    },
    { url: `/map?spot=${SPOT.ford}`, steps: [{ see: /^В области карты: / }, isFollowed] },
    { steps: [{ press: 'Слои карты' }, { press: 'Квадроцикл' }, { press: 'Скачанные районы' }] },
    {
      steps: [
        { press: 'Поиск мест, троп, жилья и гидов' },
        { type: 'лог', into: 'Места, тропы, жильё, гиды, события' },
        { press: 'База «Озёрный Лог»' },
        { see: 'Мойка техники' },
      ],
    },
    {
      url: `/map?track=${TRACK.favourite}`,
      steps: [{ press: 'Сопровождение гида' }, { see: 'Гиды локации' }],
    },
    {
      prepare: (world) => Object.assign(world.config, { unifiedMap: true, rideInMap: true }),
      steps: [
        { press: 'Начать запись трека' },
        { press: 'Поставить запись на паузу' },
        { see: 'на паузе' },
        { press: 'Заблокировать экран' },
        () => expect([isHidden('Моё положение'), isHidden('Разблокировать экран')]).toEqual([true, false]),
        { hold: 'Разблокировать экран' },
        () => router.push(`/track/${TRACK.reviewed}`),
        { press: 'Ехать по тропе' },
        { see: 'Маршрут на карте — светлый пунктир' },
        { press: 'Сменить маршрут' },
        { see: 'Убрать маршрут с карты' },
      ],
    },
  ],
});

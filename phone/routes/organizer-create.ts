/*
 * Describes walks through the screens on which an organizer creates or edits an event, as tables
 * of steps for openRoutes. The steps depend on their order, since a press opens the field or panel
 * that the next step looks for. The choice of a place on the map is kept apart as a list to be
 * spread into a walk.
 */
import { screen } from '@testing-library/react-native';

import { openRoutes } from '../openRoutes';

/**
 * Works from an open map, so a walk has to press its way there before it spreads this list. The
 * typed pair 55.17, 59.67 is searched for and confirmed, and the region that must then be shown is
 * Челябинская область.
 */
const pickPlace = [
  { type: '55.17, 59.67', into: 'Место или координаты' },
  { press: 'Найти' },
  { press: 'Подтвердить место' },
  { see: /Челябинская область/ },
];

// A plain function can stand among the steps where a text match is not enough. getByDisplayValue
// throws when no input holds 'Площадка', so the training walk fails there by itself, without an
// expect.
openRoutes({
  '/organizer/create-race': [
    {
      as: 2,
      steps: [
        { press: 'Указать место проведения на карте' },
        ...pickPlace,
        { press: 'Золото' },
        { see: 'Кругов' },
      ],
    },
    { as: 2, steps: [{ press: 'Указать место проведения на карте' }, { see: /^Тапните по карте/ }] },
  ],
  '/organizer/edit-race': {
    url: '/organizer/edit-race?id=204',
    as: 2,
    steps: [
      { press: /^Убрать класс Бронза/ },
      { press: 'Отменить заявки участников' },
      { see: 'Вернуть' },
      { press: 'Сохранить изменения' },
    ],
  },
  '/organizer/create-tour': {
    as: 2,
    steps: [
      { press: 'Добавить чат или группу' },
      { see: 'ВКонтакте' },
      { type: 'Пять перевалов', into: 'Наименование тура *' },
      { press: 'Назад' },
      { press: /^Эндуро тур\. / },
      { press: 'Очистить' },
      { see: 'Кавказ: пять дней в горах' },
    ],
  },
  '/organizer/create-training': {
    as: 2,
    steps: [
      { press: 'Показать дополнительные поля' },
      { see: 'Обложка' },
      { type: 'Песок и корни', into: 'Пункт 1: текст' },
      () => screen.getByDisplayValue('Площадка'), // typed, and not the example
    ],
  },
  '/organizer/create-friendly': { steps: [{ press: 'Пригласить друзей или клуб' }, { see: 'Друзья' }] },
});

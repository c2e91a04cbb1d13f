/*
 * Covers the start list, the results and the overall standing of a race, all as account 2. Race
 * 204 is walked through the making of a start list up to its draft, while race 201 has one to show
 * already.
 */
import { screen } from '@testing-library/react-native';

import { openRoutes } from '../openRoutes';

// The count of unaccepted marks is read before and after 'Убрать', so falling from 2 to 1 proves
// that one press removes a single mark. The field labelled 13:55:47 must have an empty value: the
// time is its label and not something already entered.
openRoutes({
  '/organizer/start-list': [
    {
      url: '/organizer/start-list?id=204',
      as: 2,
      steps: [
        { press: 'Создать ведомость' },
        { press: /По линиям/ },
        { press: 'Серебро: выше' },
        { press: 'Сформировать ведомость' },
        { see: 'Черновик' },
      ],
    },
    {
      url: '/organizer/start-list?id=201',
      as: 2,
      steps: [{ see: 'СТАРТОВАЯ ВЕДОМОСТЬ — ДЕНЬ 1' }],
    },
  ],
  '/organizer/race-results': {
    url: '/organizer/race-results?id=201&day=1',
    as: 2,
    steps: [
      { see: 'Непринятые отметки маршалов · 2' },
      { press: 'Убрать' },
      { see: 'Непринятые отметки маршалов · 1' },
      { type: 'Морозов', into: 'Фамилия…' },
      { press: 'Сергей Морозов' },
      { press: 'пропущен' },
      { press: 'Изменить время' },
      { see: 'Новое время проезда' },
      () => expect(screen.getByLabelText('13:55:47').props.value).toBe(''),
    ],
  },
  '/organizer/race-overall': { url: '/organizer/race-overall?id=201', as: 2, steps: [{ see: 'Бронза' }] },
});

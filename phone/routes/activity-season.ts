import { screen } from '@testing-library/react-native';

import type * as HandedFilm from '@/activity/film/handedFilm';
import type * as Player from '@/media/VideoPlayer';
import { RIDE } from '@server/world/rides/season';

import { openRoutes } from '../openRoutes';

const FILM = 'https://cdn.ostra.example/film.mp4?key=a%2Fb%20c';
const played = () =>
  screen.UNSAFE_getAllByType((require('@/media/VideoPlayer') as typeof Player).VideoPlayer).at(-1)!.props.uri;

openRoutes({
  '/activity': [
    {
      steps: [
        { press: 'Всё время' },
        { press: /^Показать ещё/ },
        { press: /^Выезды за / },
        { press: 'Сбросить фильтр по дате' },
        { press: 'Значок Первый след' },
        { see: /^Получен / },
      ],
    },
    { as: 40, steps: [{ see: /^Первый значок/ }] },
    {
      prepare: ({ awards }) => void awards.set(1, new Map()),
      steps: [{ see: /^Новые достижения/ }, { press: 'Понятно' }],
    },
  ],
  '/fly': [
    { url: `/fly?rideId=${RIDE.full}&mode=view`, steps: [{ see: '3D-полёт' }] },
    { steps: [{ see: 'В этой поездке нет GPS-трека' }] },
  ],
  '/movie': [
    {
      url: `/movie?url=${encodeURIComponent(FILM)}`,
      steps: [
        () => expect(played()).toBeNull(), // a link's
        () => (require('@/activity/film/handedFilm') as typeof HandedFilm).openFilm(FILM),
        () => expect(played()).toBe(FILM),
      ],
    },
    {},
  ],
  '/passport/[id]': [
    {
      url: '/passport/me',
      steps: [{ press: 'Выезды' }, { press: 'Мотопарк' }, { see: 'Наработка и обслуживание' }],
    },
    {
      url: '/passport/7?add=1',
      steps: [{ see: /^Добавить Руслан/ }, { press: 'В друзья' }, { see: 'Заявка' }],
    },
    { url: '/passport/2', steps: [{ press: /^Ещё: пожаловаться/ }, { see: 'Заблокировать' }] },
    { url: '/passport/9', steps: [{ see: 'Профиль скрыт настройками приватности' }] },
  ],
  '/pro-achievements': { as: 2, steps: [{ press: 'Добавить достижение' }, { see: 'Достижение 3' }] },
  '/rating': { steps: [{ see: 'МОЙ РЕЙТИНГ' }, { press: 'Зачёт: Команды' }, { see: /^Таганай Эндуро, / }] },
});

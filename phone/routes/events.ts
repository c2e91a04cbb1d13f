import { screen } from '@testing-library/react-native';

import { EVENT } from '../../server/world/events';
import { openRoutes } from '../openRoutes';

const url = (id: string) => `/event/${id}`;

openRoutes({
  '/event/[id]': [
    {
      url: url(EVENT.race.ahead),
      steps: [
        { press: 'Поиск по участникам' },
        { press: 'Все цены по датам' },
        { press: 'Золото' },
        { press: 'Зарегистрироваться · Золото' },
        { press: 'Принимаю' },
        { press: 'Пропустить' },
        { see: 'МОЯ РЕГИСТРАЦИЯ' },
      ],
    },
    { url: url(EVENT.race.today), as: 5, steps: [{ see: /^Ваш старт в/ }] },
    { url: url('220'), as: 20, steps: [{ press: 'Изменить класс' }, { see: /^Выберите новый класс/ }] },
    {
      url: url('220'),
      as: 20,
      prepare: ({ events }) => {
        events.rows.find(({ id }) => id === '220')!.status = 'CANCELLED';
        events.registrations.find(
          ({ eventId, userId }) => eventId === '220' && userId === 20,
        )!.paymentStatus = null;
      },
      steps: [
        { see: 'Гонка отменена организатором' },
        () => expect(screen.queryByText(/Не оплачено|Оплатить|Оплатите|Изменить класс|^через /)).toBeNull(),
      ],
    },
    {
      url: url('220'),
      as: 20,
      steps: [
        { press: 'Отменить регистрацию' },
        { press: 'Отменить регистрацию' },
        { see: /^ЗАРЕГИСТРИРОВАТЬСЯ/ },
      ],
    },
    {
      url: url(EVENT.race.past),
      steps: [{ press: /^\d+ ч$/ }, { press: 'Зафиксировать моточасы' }, { see: 'Записать в гараж' }],
    },
    {
      url: url('240'),
      steps: [{ press: 'Напомнить о гонке' }, { press: 'Это моё соревнование' }, { see: 'Отправить заявку' }],
    },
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

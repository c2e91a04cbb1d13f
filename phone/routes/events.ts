import { screen } from '@testing-library/react-native';

import { type World } from '@server/world';
import { EVENT } from '@server/world/events';

import { openRoutes } from '../openRoutes';

const url = (id: string) => `/event/${id}`;

const gone = (text: RegExp) => () => expect(screen.queryByText(text)).toBeNull();

/** Changes a rider's entry. */
const entered =
  (event: string, rider: number, change: object) =>
  ({ events }: World): void =>
    void Object.assign(
      events.registrations.find(({ eventId, userId }) => eventId === event && userId === rider)!,
      change,
    );

/** An address is a name and a point: riders read the name. */
const atBase =
  (event: string) =>
  ({ events }: World): void => {
    const row = events.rows.find(({ id }) => id === event)!;
    Object.assign(row, { address: 'База Лесная | 55.170000,59.670000', tourInfo: null });
  };

const rideAlone = () => (require('@/recording') as typeof import('@/recording')).startTrackRecording({});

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
    {
      url: url(EVENT.race.today),
      as: 5,
      steps: [
        { see: 'Начать запись трека' },
        rideAlone,
        { wait: 3000 },
        { press: 'Запись идёт не для этого события · переключить' },
        { press: 'Переключить' },
        { press: 'Разрешить и начать' },
        () => require('expo-router').router.back(),
        { wait: 3000 },
        { see: 'Открыть запись · идёт трансляция' },
      ],
    },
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
      prepare: entered('220', 20, { status: 'REJECTED', paymentStatus: 'UNPAID' }),
      steps: [{ see: 'Заявка отклонена' }, gone(/Не оплачено|^Оплати/)],
    },
    {
      url: url('220'),
      as: 20,
      prepare(world) {
        const payment = { paymentMethod: 'CASH', paymentCard: '2200 0000 0000 0002' };
        Object.assign(
          world.events.rows.find(({ id }) => id === '220')!,
          payment,
        );
        entered('220', 20, { paymentStatus: 'UNPAID', paidAmount: 0 })(world);
      },
      steps: [{ press: /^Оплатить/ }, { see: 'Оплата на месте, у организатора' }, gone(/^Карта: /)],
    },
    {
      url: url('220'),
      as: 20,
      steps: [
        { press: 'Отменить регистрацию' },
        { press: 'Отменить регистрацию' },
        { press: /^ЗАРЕГИСТРИРОВАТЬСЯ/ },
        { press: 'Серебро' },
        { press: 'Принимаю' },
        { press: 'Пропустить' },
        { see: '4 / 60' },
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
    {
      url: url(EVENT.tour.today),
      as: 15,
      prepare: entered(EVENT.tour.today, 15, { status: 'PENDING', paidAmount: 0, paymentStatus: 'UNPAID' }),
      steps: [{ see: 'На рассмотрении' }, gone(/^К оплате/)],
    },
    {
      url: url(EVENT.tour.past),
      prepare: atBase(EVENT.tour.past),
      steps: [{ see: 'Тур завершён' }, { see: 'База Лесная' }],
    },
    { url: url(EVENT.training.ahead), steps: [{ press: /прогноз по часам$/ }, { see: 'ПО ЧАСАМ' }] },
    { url: url(EVENT.training.past), steps: [{ see: /^Были на тренировке/ }] },
    {
      url: url(EVENT.friendly.ahead),
      prepare: atBase(EVENT.friendly.ahead),
      steps: [
        { see: 'База Лесная' },
        { press: 'Возможно' },
        { press: 'Пригласить друзей или клуб' },
        { see: 'Клубы и команды' },
      ],
    },
    { url: url(EVENT.friendly.past), as: 8, steps: [{ press: 'Не поехал' }] },
  ],
});

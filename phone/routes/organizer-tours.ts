/*
 * Walks the management screens of tours, trainings and friendly rides, and checks on the server's
 * side what publishing has stored. An entry that needs a draft passes inState as its prepare,
 * which keeps the world in a variable of the module and changes the event's status. The steps then
 * edit and publish, and published looks the event up in that same world. An entry that ends with
 * published therefore has to begin with inState. Simple runs of presses are shortened by a helper.
 */
import { screen } from '@testing-library/react-native';

import { type EventStatus } from '@/events/records/event';
import { type World } from '@server/world';
import { EVENT } from '@server/world/events';

import { openRoutes } from '../openRoutes';

/**
 * Turns names into steps in the same order: presses('Обзор', 'Опубликовать') gives [{ press:
 * 'Обзор' }, { press: 'Опубликовать' }]. The result is a list, so it has to be spread among the
 * other steps.
 */
const presses = (...names: (string | RegExp)[]) => names.map((press) => ({ press }));

/**
 * Set by inState and read through eventOf. Each prepared entry replaces it, so a check sees the
 * world of its own run and not that of an earlier one.
 */
let world: World;
/** Before the app starts, the event is in this state. */
const inState = (id: string, status: EventStatus) => (now: World) => {
  // The world is stored before the status is set, because eventOf on the next line already reads
  // it.
  world = now;
  eventOf(id).status = status;
};
/**
 * Looks the row up anew at each call, so a row that was replaced in the list is still found. It is
 * declared below inState, which is fine because the inner function there runs after the module has
 * loaded. An unknown id gives undefined, and the caller fails on it.
 */
const eventOf = (id: string) => world.events.rows.find((row) => row.id === id)!;
/**
 * Returns a step, so the row is read when the walk gets there and not when the table is built.
 * toMatchObject ignores fields that are not named but compares arrays by length too: priceTiers
 * must hold exactly one tier, with the number 35,000 and not the typed text. The status comes last
 * in the spread, so the event argument cannot override it.
 */
const published = (id: string, event: object) => () =>
  expect(eventOf(id)).toMatchObject({ ...event, status: 'PUBLISHED' });

// In the draft entries the address spells the id out while inState and published take it from
// EVENT; both must mean the same event, or the steps would edit one and check another. The
// training with '3' places must be refused, since there may not be fewer places than applications.
openRoutes({
  '/organizer/manage-tour': [
    {
      url: '/organizer/manage-tour?id=211',
      as: 2,
      steps: [
        ...presses(
          /^Есть место/,
          /^Участники: /,
          'Дарья Мельникова, открыть карточку',
          'Изменить доп. услуги и скидку',
        ),
        { see: 'Итого' },
        ...presses('Сумма и внесённое', '50%', 'Сохранить'),
        ...presses(
          'Тур',
          'Цены и услуги',
          /^Аренда мотоцикла, /,
          'Готово',
          'Витрина',
          'Основное',
          'Расселение',
        ),
        ...presses('Поселить Юлия Фёдорова', 'Номер 2 · 1/2', 'Условия', 'Сохранить изменения'),
        ...presses('Команда', 'Замыкающий'),
        { see: 'Что сможет' },
      ],
    },
    {
      url: '/organizer/manage-tour?id=211',
      as: 2,
      prepare: inState(EVENT.tour.ahead, 'DRAFT'),
      steps: [
        () => expect(screen.queryByText('Анонс в ленте')).toBeNull(),
        ...presses('Тур', 'Цены и услуги'),
        { type: '35000', into: 'Базовая цена, ₽' },
        ...presses('Обзор', 'Опубликовать событие', 'Опубликовать'),
        published(EVENT.tour.ahead, { priceTiers: [{ price: 35_000 }] }),
      ],
    },
  ],
  '/organizer/manage-training': [
    {
      url: '/organizer/manage-training?id=203',
      as: 2,
      steps: [
        { see: 'Опубликовать анонс' },
        { type: 'Камни и брёвна', into: 'Название' },
        ...presses('Сохранить изменения'),
        { type: '3', into: 'Число мест' },
        ...presses('Сохранить изменения'),
        { see: /^Мест не может быть меньше, чем заявок/ },
        ...presses('Добавить в команду'),
        { see: 'Назначить: инструктор' },
      ],
    },
    {
      url: '/organizer/manage-training?id=203',
      as: 2,
      prepare: inState(EVENT.training.ahead, 'DRAFT'),
      steps: [
        { type: 'Камни и брёвна', into: 'Название' },
        ...presses('Опубликовать тренировку', 'Опубликовать'),
        published(EVENT.training.ahead, { title: 'Камни и брёвна' }),
      ],
    },
  ],
  '/organizer/manage-friendly': [
    {
      url: '/organizer/manage-friendly?id=206',
      as: 6,
      steps: [
        { see: 'Денис Волков · вы' },
        ...presses('Убрать участника: Игорь Лапин', 'Убрать', 'Пригласить друзей или клуб'),
      ],
    },
    {
      url: '/organizer/manage-friendly?id=206',
      as: 2,
      // Makes account 2 an organizer of ride 206, so the same screen can be opened by someone
      // other than account 6. The key in staff is the number given under as. void keeps the
      // assigned text from becoming the return value of prepare.
      prepare: ({ events }) => void (events.rows.find(({ id }) => id === '206')!.staff[2] = 'organizer'),
      steps: [{ see: 'Денис Волков' }],
    },
    {
      url: '/organizer/manage-friendly?id=206',
      as: 6,
      // The step 'Опубликовать выезд' needs a ride that is not published, so the status is set
      // before the screen opens.
      prepare: ({ events }) => void (events.rows.find(({ id }) => id === '206')!.status = 'DRAFT'),
      steps: [...presses('Опубликовать выезд'), { see: 'Выезд опубликован' }],
    },
  ],
  '/organizer/tour-crew': {
    url: '/organizer/tour-crew?id=211',
    as: 6,
    steps: [
      ...presses('Расселение', 'Команда', 'Участники', 'Пётр Семёнов, открыть карточку'),
      { see: 'Паспорт' },
    ],
  },
});

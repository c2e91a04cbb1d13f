import { openRoutes } from '../openRoutes';

const presses = (...names: (string | RegExp)[]) => names.map((press) => ({ press }));

openRoutes({
  '/organizer/manage-tour': {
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
  '/organizer/manage-training': {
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
  '/organizer/manage-friendly': [
    {
      url: '/organizer/manage-friendly?id=206',
      as: 6,
      steps: presses('Убрать участника: Игорь Лапин', 'Убрать', 'Пригласить друзей или клуб'),
    },
    {
      url: '/organizer/manage-friendly?id=206',
      as: 6,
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

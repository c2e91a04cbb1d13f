import { fireEvent, screen, within } from '@testing-library/react-native';

import { type World } from '@server/world';
import { CHAT } from '@server/world/chats';
import { CLUB } from '@server/world/clubs';
import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';
import { startListOf } from '@server/world/timing/rows';

import { kill, launch, moveTo, onThePhone, pass, signInAs } from './app';
import { type Step, walk } from './steps';

// Two organisers have the same thing open, and save in turn.

type Editing = {
  url: string;
  as?: number;
  open?: Step[];
  /** Each time: what the other phone saves while this one is open, what is done here, and what has to be there. */
  turns: { theirs: (record: any) => void; mine: Step[]; both: object }[];
  record: (world: World) => object;
};

const eventOf = (id: string) => (world: World) => world.events.rows.find((row) => row.id === id)!;
const SAVE = { press: 'Сохранить изменения' };
const editPoint = (name: string) => () =>
  fireEvent.press(within(screen.getByLabelText(name)).getAllByLabelText('Редактировать')[0]!);
const MEASURED = { lat: 55.1234, lng: 59.5678 };

const DARYA = `${EVENT.tour.ahead}-12`;
/** The sheet of one rider in a tour's console. */
const booking = (...open: Step[]) => ({
  url: `/organizer/manage-tour?id=${EVENT.tour.ahead}&tab=people`,
  open: [{ press: 'Дарья Мельникова, открыть карточку' }, ...open],
  record: ({ events }: World) => events.registrations.find(({ id }) => id === DARYA)!,
});

const EDITINGS: Record<string, Editing> = {
  'a tour': {
    url: `/organizer/manage-tour?id=${EVENT.tour.ahead}`,
    open: [{ press: 'Тур' }],
    record: eventOf(EVENT.tour.ahead),
    turns: [
      {
        theirs(tour) {
          tour.priceTiers[0].price = 61_000;
          tour.paymentCard = 'Карта 2';
          tour.dailyProgram[1].title = 'Через перевал';
          tour.extraServices.push({ id: 'tent', label: 'Палатка', price: 500 });
          tour.tourInfo.stay.options[1].price = '+9 000 ₽';
        },
        mine: [
          { type: 'Заезд и баня', into: 'Название дня 1' },
          { press: 'Цены и услуги' },
          { press: /^Аренда мотоцикла, / },
          { type: '20000', into: 'Цена, ₽' },
          { press: 'Готово' },
          { press: 'Витрина' },
          { press: 'Удалить вариант 1' },
          SAVE,
        ],
        both: {
          priceTiers: [{ price: 61_000 }],
          paymentCard: 'Карта 2',
          dailyProgram: [{ title: 'Заезд и баня' }, { title: 'Через перевал' }, {}],
          extraServices: [
            { id: 'rent', price: 20_000 },
            { id: 'single' },
            { id: 'delivery' },
            { id: 'tent' },
          ],
          tourInfo: { stay: { options: [{ title: 'Одноместный номер', price: '+9 000 ₽' }] } },
        },
      },
      {
        theirs: (tour) => void (tour.title = 'Большой тур'),
        mine: [{ press: 'Основное' }, { type: 'Новое описание', into: 'Описание' }, SAVE],
        both: { title: 'Большой тур', description: 'Новое описание', paymentCard: 'Карта 2' },
      },
    ],
  },
  'a training': {
    url: `/organizer/manage-training?id=${EVENT.training.ahead}`,
    record: eventOf(EVENT.training.ahead),
    turns: [
      {
        theirs: (training) => void Object.assign(training, { description: 'Берите воду', isPrivate: true }),
        mine: [{ type: 'Повороты', into: 'Название' }, SAVE],
        both: { title: 'Повороты', description: 'Берите воду', isPrivate: true },
      },
    ],
  },
  'a friendly ride': {
    url: `/organizer/manage-friendly?id=${EVENT.friendly.ahead}`,
    as: 6,
    record: eventOf(EVENT.friendly.ahead),
    turns: [
      {
        theirs: (ride) => void (ride.meetingTime = '06:15'),
        mine: [{ type: 'За грибами', into: 'Название' }, SAVE],
        both: { title: 'За грибами', meetingTime: '06:15' },
      },
    ],
  },
  'a race': {
    url: `/organizer/edit-race?id=${EVENT.race.ahead}`,
    record: eventOf(EVENT.race.ahead),
    turns: [
      {
        theirs(race) {
          race.paymentCard = 'Карта 2';
          race.classes[0].laps = 7;
          race.priceTiers[1].price = 9000;
        },
        mine: [
          { type: '4000', into: 'Цена тарифа «Ранняя»' },
          { type: 'Кубок', into: 'Наименование соревнования *' },
          SAVE,
        ],
        both: {
          title: 'Кубок',
          paymentCard: 'Карта 2',
          priceTiers: [{ price: 4000 }, { price: 9000 }],
          classes: expect.arrayContaining([expect.objectContaining({ laps: 7 })]),
        },
      },
    ],
  },
  'a rooming plan': {
    url: `/organizer/manage-tour?id=${EVENT.tour.ahead}`,
    open: [{ press: 'Тур' }, { press: 'Расселение' }],
    record: ({ tourDesk }) => tourDesk.rooming.get(EVENT.tour.ahead)!,
    turns: [
      {
        theirs: ({ stays: [{ rooms }] }) => void (rooms[3].guests.push(8), (rooms[0].name = 'Люкс')),
        mine: [{ press: 'Поселить Юлия Фёдорова' }, { press: 'Номер 2 · 1/2' }],
        both: { stays: [{ rooms: [{ name: 'Люкс' }, { guests: [12, 16] }, {}, { guests: [8] }, {}, {}] }] },
      },
    ],
  },
  'a checkpoint for all classes': {
    url: `/organizer/checkpoints?eventId=${EVENT.race.today}`,
    open: [editPoint('КП-1 Брод')],
    record: ({ course }) => course.checkpoints.find(({ id }) => id === POINT.day1.cp1)!,
    turns: [
      {
        theirs: (point) => void Object.assign(point, MEASURED),
        mine: [{ type: 'Мост', into: 'Дополнительное название' }, { press: 'Сохранить' }],
        both: { name: 'КП-1 Мост', classIds: [], ...MEASURED },
      },
    ],
  },
  'a checkpoint of the qualification': {
    url: `/organizer/qualification?eventId=${EVENT.race.today}&tab=cps`,
    open: [editPoint('Брёвна')],
    record: ({ course }) => course.qualificationPoints.find(({ id }) => id === POINT.qualification.cp1)!,
    turns: [
      {
        theirs: (point) => void Object.assign(point, MEASURED),
        mine: [{ type: 'Мост', into: 'Дополнительное название' }, { press: 'Сохранить' }],
        both: { name: 'Мост', ...MEASURED },
      },
    ],
  },
  'a booking’s sums': {
    ...booking({ press: 'Сумма и внесённое' }),
    turns: [
      {
        theirs: (row) => void Object.assign(row, { paidAmount: 52_000, paymentStatus: 'PAID' }),
        mine: [{ type: '50000', into: 'Стоимость для участника, ₽' }, { press: 'Сохранить' }],
        both: { paymentAmount: 50_000, paidAmount: 52_000, paymentStatus: 'PAID' },
      },
    ],
  },
  'a booking’s extras and discount': {
    ...booking({ press: 'Изменить доп. услуги и скидку' }),
    turns: [
      {
        theirs(row) {
          row.tourExtras.push({ id: 'delivery', label: 'Доставка техники', price: 4500 });
          row.personalDiscount = { kind: 'PCT', value: 10, note: 'Третий тур' };
        },
        mine: [{ press: /^Одноместный номер, / }, { press: 'Сохранить' }],
        both: {
          tourExtras: [{ id: 'rent' }, { id: 'delivery' }],
          personalDiscount: { kind: 'PCT', value: 10, note: 'Третий тур' },
          paymentAmount: 45_450,
        },
      },
    ],
  },
  'a note on a rider': {
    ...booking(),
    turns: [
      {
        theirs: (row) => void (row.staffNote = 'Аллергия на орехи. Без машины'),
        mine: [{ type: 'Приедет ночью', into: 'Заметка команды' }, { press: 'Сохранить заметку' }],
        both: { staffNote: 'Аллергия на орехи. Без машины\nПриедет ночью' },
      },
    ],
  },
  'a club': {
    url: `/team/manage?id=${CLUB.venue}`,
    open: [{ press: 'Профиль' }],
    record: ({ clubs }) => clubs.find(({ id }) => id === CLUB.venue)!,
    turns: [
      {
        theirs: (club) => void Object.assign(club, { visibility: 'open', city: 'Миасс' }),
        mine: [{ type: 'Катаем', into: 'Описание — кто вы и что катаете' }, { press: 'Сохранить' }],
        both: { visibility: 'open', city: 'Миасс', description: 'Катаем' },
      },
      {
        theirs: (club) => void (club.name = 'Таганай'),
        mine: [{ type: 'Златоуст', into: 'Населённый пункт (необязательно)' }, { press: 'Сохранить' }],
        both: { name: 'Таганай', city: 'Златоуст', description: 'Катаем', visibility: 'open' },
      },
    ],
  },
};

const server = onThePhone();

test.each(Object.entries(EDITINGS))(
  'of %s nothing is lost',
  async (_, { url, as = 2, open = [], turns, record }) => {
    signInAs(server(), as);
    await launch(url);
    await walk(...open);
    for (const { theirs, mine, both } of turns) {
      theirs(record(server().world));
      await walk(...mine);
      await pass(3000, 500);
      expect(record(server().world)).toMatchObject(both);
    }
  },
);

test.each(['a tour', 'a race', 'a club'])(
  'of %s an untouched form shows what others have saved when the app comes back',
  async (what) => {
    const { url, as = 2, open = [], record } = EDITINGS[what]!;
    signInAs(server(), as);
    await launch(url);
    await walk(...open, ...(what === 'a tour' ? [{ press: 'Основное' }] : []));
    await moveTo('background');
    Object.assign(record(server().world), { description: 'Встречаемся у моста' });
    await moveTo('active');
    await pass(1000);
    expect(screen.getByDisplayValue('Встречаемся у моста')).toBeTruthy();
  },
);

test('a start list that another organiser has published is replaced only after a question', async () => {
  const { today } = EVENT.race;
  const list = startListOf(server().world, today, 1)!;
  list.status = 'DRAFT';
  signInAs(server(), 2);
  await launch(`/organizer/start-list?id=${today}`);
  await walk({ see: 'Черновик' });
  list.status = 'PUBLISHED';
  await walk({ press: 'Настройки' }, { press: 'Сформировать ведомость' }, { wait: 2000 });
  expect(startListOf(server().world, today, 1)!.status).toBe('PUBLISHED');
  await walk({ see: 'Опубликована' }, { press: 'Заменить' }, { wait: 2000 }, { see: 'Черновик' });
  expect(startListOf(server().world, today, 1)!.format).toBe('LINE');
});

test.each([
  ['tour', EVENT.tour.ahead, 'Опубликовать событие'],
  ['training', EVENT.training.ahead, 'Опубликовать тренировку'],
])('the draft of a %s that another organiser has called off is not published', async (kind, id, label) => {
  const draft = server().world.events.rows.find((one) => one.id === id)!;
  draft.status = 'DRAFT';
  signInAs(server(), Number(Object.keys(draft.staff)[0]));
  await launch(`/organizer/manage-${kind}?id=${id}`);
  await walk({ press: label });
  draft.status = 'CANCELLED';
  await walk({ press: 'Опубликовать' }, { wait: 2000 });
  expect(draft.status).toBe('CANCELLED');
  expect(screen.queryByText(label)).toBeNull();
});

test('a tour that is published already, as after a lost answer, counts as published', async () => {
  const draft = server().world.events.rows.find(({ id }) => id === EVENT.tour.ahead)!;
  draft.status = 'DRAFT';
  signInAs(server(), Number(Object.keys(draft.staff)[0]));
  await launch(`/organizer/manage-tour?id=${draft.id}`);
  await walk({ press: 'Опубликовать событие' });
  draft.status = 'PUBLISHED';
  await walk({ press: 'Опубликовать' }, { see: /^Тур опубликован/ });
});

/** A ride that its organiser's phone has begun: the app ended before anybody was invited. */
async function halfMadeRide(status: 'DRAFT' | 'PUBLISHED') {
  const ride = server().world.events.rows.find(({ id }) => id === EVENT.friendly.ahead)!;
  ride.status = status;
  delete ride.invites[5];
  signInAs(server(), Number(Object.keys(ride.staff)[0]));
  await launch(`/organizer/manage-friendly?id=${ride.id}`);
  const { keptTexts } = require('@/core/state/kept') as typeof import('@/core/state/kept');
  const { ostraId } = server().world.accounts.find(({ id }) => id === 5)!;
  keptTexts('events')('create-friendly').write({
    form: { date: '2099-05-01', people: [{ key: '5', name: 'Вера', invite: { ostraId } }], clubIds: [] },
    progress: { state: { rid: '1', event: { id: ride.id }, done: {} }, sent: {}, steps: {} },
  });
  await pass(1000);
  return ride;
}

test('guests whom the app’s end has left uninvited are asked about by the next form, and invited', async () => {
  const ride = await halfMadeRide('PUBLISHED');
  await kill();
  await launch('/organizer/create-friendly');
  await walk(
    { see: 'Выезд создан не полностью' },
    { press: 'Отправить' },
    { see: /Приглашений отправлено: 1/ },
  );
  expect(ride.invites[5]).toBe('PENDING');
});

test('who publishes a ride from its console is asked there for its guests, and not by the form in which it was begun', async () => {
  const ride = await halfMadeRide('DRAFT');
  await walk({ type: 'Круг', into: 'Название' }, { press: 'Сохранить изменения' }, { wait: 1000 });
  await kill();
  await launch(`/organizer/manage-friendly?id=${ride.id}`);
  await walk({ press: 'Опубликовать выезд' }, { see: /не отправлено: приглашения \(Вера\)/ });
  await kill();
  await launch('/organizer/create-friendly');
  await pass(2000);
  expect(screen.queryByText('Выезд создан не полностью')).toBeNull();
  await kill();
  await launch(`/organizer/manage-friendly?id=${ride.id}`);
  await walk({ press: 'Отправить' }, { see: /Приглашений отправлено: 1/ }, { see: /^Вера/ });
  expect([ride.status, ride.invites[5]]).toEqual(['PUBLISHED', 'PENDING']);
});

test.each([
  ['its console', 'DRAFT'],
  ['the next form', 'PUBLISHED'],
] as const)(
  'guests whom %s cannot invite in a dead spot are asked about again in the console',
  async (_, status) => {
    const ride = await halfMadeRide(status);
    if (status === 'DRAFT') {
      server().trouble({ method: 'POST', path: /publish$/, cut: 'after', times: 1 });
      await walk({ press: 'Опубликовать выезд' });
    } else {
      await kill();
      await launch('/organizer/create-friendly');
    }
    await walk({ see: /не отправлено: приглашения \(Вера\)/ });
    const mend = server().trouble({ cut: 'before' });
    await walk({ press: 'Отправить' }, { wait: 8000 });
    mend();
    await kill();
    await launch(`/organizer/manage-friendly?id=${ride.id}`);
    await walk({ press: 'Отправить' }, { see: /Приглашений отправлено: 1/ });
    expect(ride.invites[5]).toBe('PENDING');
  },
);

test('a ride proposed in a chat is for all who have answered by then, but for whom its organiser takes off', async () => {
  const guests = () => screen.queryAllByLabelText(/^Не приглашать/).length;
  signInAs(server(), 6);
  await launch(`/chat/${CHAT.club}`);
  await walk({ press: 'Участники' }, { see: /Участвуют: / }, { press: 'Понятно' });
  const messages = server().world.chats.rows.flatMap((chat) => chat.messages);
  const { answers } = messages.find(({ ride }) => ride)!.ride!;
  answers[13] = 'GOING';
  await walk({ press: 'Создать выезд и пригласить участников' }, { see: /^Не приглашать/ }, { wait: 2000 });
  expect(guests()).toBe(3);
  const { router } = require('expo-router') as typeof import('expo-router');
  await walk(
    { press: /^Не приглашать/ },
    () => router.push('/labs'),
    () => router.back(),
    { wait: 2000 },
  );
  expect(guests()).toBe(2);
  for (const id of Object.keys(answers)) answers[Number(id)] = 'MAYBE';
  await walk(
    () => router.push('/labs'),
    () => router.back(),
    { wait: 2000 },
  );
  expect(guests()).toBe(0);
});

test('a race that another organiser has called off is not published again', async () => {
  const race = server().world.events.rows.find(({ id }) => id === EVENT.race.ahead)!;
  race.status = 'REG_CLOSED';
  signInAs(server(), 2);
  await launch(`/organizer/manage-race?id=${race.id}`);
  await walk({ see: 'Возобновить регистрацию' });
  race.status = 'CANCELLED';
  await walk({ press: 'Возобновить регистрацию' }, { press: 'Возобновить' }, { wait: 2000 });
  expect(race.status).toBe('CANCELLED');
  await walk({ see: /^Удалить событие/ });

  // Its deletion was lost on the way back: pressed again, it counts as done.
  server().world.events.rows = server().world.events.rows.filter((one) => one !== race);
  await walk({ press: /^Удалить событие/ }, { press: 'Удалить' }, { wait: 2000 });
  expect(screen.queryByText('УПРАВЛЕНИЕ СТАТУСОМ')).toBeNull();
});

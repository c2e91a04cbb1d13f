import { type EventRecord, type EventStatus } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { createDesk } from '@/organizer/create/desk/desk';

import { ago, filterCounts } from './bookings/filters';
import { joinedNote } from './bookings/note';
import { payInfo } from './bookings/states';
import { discountOff, figuresOf, paymentLine, serviceState } from './bookings/terms';
import { participantList, seatsLine, todosOf, type TourData, tourFigures } from './console/standing';
import {
  editsOf,
  programOf,
  seatsProblem,
  startTime,
  type TourEdits,
  tourUpdate as updateOf,
  withDay,
  withStart,
} from './editors/form';
import { withHighlight, withNewOption, withOption, withoutOption } from './editors/showcaseEdits';
import { roleFields, staffLabel } from './staff/roles';

const NOW = Date.parse('2027-06-20T12:00:00Z');
const hoursAgo = (hours: number) => new Date(NOW - hours * 3_600_000).toISOString();
const plain = (text: unknown) => String(text).replace(/\s/g, ' ');
const wire = (body: object) => JSON.parse(JSON.stringify(body));

const TOUR: EventRecord = {
  id: '1',
  title: 'Тропа',
  city: 'Иркутская область',
  timezone: 'Asia/Irkutsk',
  totalSlots: 5,
  startDate: '2027-06-29T16:00:00.000Z',
  durationDays: 3,
  dailyProgram: [{ title: 'Заезд' }],
  priceTiers: [{ price: 10_000 }],
  paymentCard: 'СБП',
  paymentDue: '2027-06-25',
  requiredDocs: ['INSURANCE'],
};
const tourUpdate = (form: TourEdits) => updateOf(form, TOUR);
const booking = (name: string, rest: Partial<Booking> = {}): Booking => ({
  id: name,
  user: { id: name, name },
  status: 'ADMITTED',
  paymentAmount: 10_000,
  ...rest,
});

describe('the form of a tour', () => {
  const form = (change: Partial<TourEdits> = {}) => ({ ...editsOf(TOUR), ...change });

  test('is saved on the calendar of its own zone, with a day of the programme for each day', () => {
    expect(wire(tourUpdate(form({ title: ' ' })))).toMatchObject({
      title: 'Тур 2027-06-30',
      startDate: '2027-06-29T16:00:00.000Z',
      endDate: '2027-07-01T16:00:00.000Z',
      dailyProgram: [{ title: 'Заезд' }, { title: '' }, { title: '' }],
      classes: [{ name: 'NOVICE', numberTo: 999, maxRiders: 999 }],
      priceTiers: [{ price: 10_000, until: '2027-07-02' }],
      regulationUrl: null,
    });
    expect(tourUpdate(form({ days: '' }))).toMatchObject({ durationDays: 1, endDate: TOUR.startDate });
  });

  test('tells its riders of a new start, and leaves the words of the old one alone', () => {
    const stored = { ...TOUR, locationLat: 52.5, locationLng: 104.25, address: 'База | 52.5,104.25' };
    const untouched = editsOf(stored);
    const moved = { ...untouched, location: { lat: 53, lng: 104.25, name: 'Кордон' } };
    expect([untouched, moved].map((edits) => wire(updateOf(edits, stored)).address)).toEqual([
      undefined,
      'Кордон',
    ]);
  });

  test.each([
    ['База | 52.500000,104.250000', undefined, 'База | 52.500900,104.250000'],
    ['База | Брод', undefined, 'База | 52.500900,104.250000'],
    ['База | Брод', 'Кордон', 'База | Кордон'],
    ['Брод | Брод', undefined, 'Брод'],
    ['Брод | Брод', 'Кордон', 'Кордон'],
    ['Брод', undefined, 'Брод'],
    ['Брод', 'Кордон', 'Кордон'],
    ['52.500000,104.250000', undefined, '52.500900,104.250000'],
  ])(
    'whose start "%s" is put right by 100 m keeps its name, unless both were tapped',
    (address, name, next) => {
      const stored = { ...TOUR, locationLat: 52.5, locationLng: 104.25, address };
      const location = { lat: 52.5009, lng: 104.25, name };
      expect(updateOf({ ...editsOf(stored), location }, stored).address).toBe(next);
    },
  );

  test('whose place had no point yet keeps its name beside it', () => {
    const stored = { ...TOUR, address: 'База' };
    const location = { lat: 52.5, lng: 104.25 };
    expect(updateOf({ ...editsOf(stored), location }, stored).address).toBe('База | 52.500000,104.250000');
  });

  test('sends no payment terms without a price, no blank extras, and no link beside a file', () => {
    const extra = { id: 'a', label: ' Баня ', price: '', cap: '0', note: 'я'.repeat(100), hidden: false };
    const regulation = { kind: 'FILE' as const, url: 'https://files.example/1.pdf' };
    const body = wire(
      tourUpdate(form({ basePrice: '', regulation, extras: [extra, { ...extra, label: ' ' }] })),
    );
    expect(body).toMatchObject({ priceTiers: [], paymentMethod: null, paymentCard: null, paymentDue: null });
    expect(body.extraServices).toEqual([{ id: 'a', label: 'Баня', price: 0, note: 'я'.repeat(80) }]);
    expect(body).not.toHaveProperty('regulationUrl');
  });

  test('keeps the days that it has lost until they are wanted again', () => {
    const third = form(withDay(form(), 2, { title: 'Перевал' }));
    const short = { ...third, days: '1' };
    const edited = { ...short, ...withDay(short, 0, { km: '20' }) };
    expect(programOf(edited)).toEqual([{ title: 'Заезд', km: '20' }]);
    expect(programOf({ ...edited, days: '3' })[2]!.title).toBe('Перевал');
    expect(['9.30', '09.30.15', 'в 1230'].map(startTime)).toEqual(['9:30', '09:30', '1230']);
  });

  test('has a place for each of its riders, unless there were too few already', () => {
    const refused = (event: EventRecord) =>
      ['4', '5', '6', '', '0'].filter((seats) => seatsProblem(form({ seats }), event, 6));
    expect(refused(TOUR)).toEqual(['4', '5']);
    expect(refused({ ...TOUR, classes: [{ id: 'a', name: 'NOVICE', maxRiders: 5 }] })).toEqual(['4']);
  });

  test('takes the term of payment along when its start is moved', () => {
    const moved = (date: string, change = {}) => withStart(form(change), date).paymentDue;
    expect([moved('2027-07-07'), moved('2027-06-29'), moved('2027-07-07', { paymentDue: '' })]).toEqual([
      '2027-07-02',
      '2027-06-24',
      '',
    ]);
    expect(moved('2027-07-07', { date: '' })).toBe('2027-06-25');
  });

  test('a late photo finds its room option, after a deletion and a reload too, or is dropped with it', () => {
    const withRooms = (...titles: string[]) => ({
      ...TOUR,
      tourInfo: { stay: { options: titles.map((title) => ({ title })) } },
    });
    const before = editsOf(withRooms('А', 'Б', 'В'));
    const [first, second] = before.options.map(({ id }) => id) as [string, string];
    const saved = editsOf(withRooms('Б', 'В'), { ...before, ...withoutOption(first)(before) });
    expect(
      tourUpdate({ ...saved, ...withOption(second, { photo: 'б.jpg' })(saved) }).tourInfo.stay?.options,
    ).toEqual([{ title: 'Б', photo: 'б.jpg' }, { title: 'В' }]);
    expect(withOption(first, { photo: 'а.jpg' })(saved).options).toEqual(saved.options);
    expect(withHighlight(1, { title: 'Баня' })(before).info?.highlights?.map(({ title }) => title)).toEqual([
      '',
      'Баня',
      '',
    ]);
  });
});

describe('two saves of a tour in a row', () => {
  async function openTour() {
    const server = { tour: { ...TOUR, tourInfo: { stay: { options: [{ title: 'Двухместный' }] } } } };
    const desk = createDesk<EventRecord, TourEdits>({ load: async () => server.tour, formOf: editsOf });
    await desk.load();
    const send = async (form: TourEdits) => void Object.assign(server.tour, wire(tourUpdate(form)));
    const options = () => server.tour.tourInfo.stay.options.map(({ title }) => title);
    desk.edit(withNewOption);
    desk.edit(withOption(desk.state.get().form!.options[1]!.id, { title: 'Палатка' }));
    return { server, desk, send, options };
  }

  test('make a room option once, though the answer to the first was lost', async () => {
    const { desk, send, options } = await openTour();
    const lost = desk.save((form) => send(form).then(() => Promise.reject(new Error('Нет связи'))));
    await expect(lost).rejects.toThrow('Нет связи');
    desk.edit(withOption(desk.state.get().form!.options[1]!.id, { title: 'Большая палатка' }));
    desk.edit(withoutOption(desk.state.get().form!.options[0]!.id));
    await desk.save(send);
    expect(options()).toEqual(['Большая палатка']);
  });

  test('leave what a co-organiser has changed between them, though typing went on during the first', async () => {
    const { server, desk, send, options } = await openTour();
    desk.edit({ title: 'Тур' });
    await desk.save(async (form) => {
      await send(form);
      desk.edit({ description: 'Берите воду' });
    });
    await desk.load();
    server.tour.title = 'Большой тур';
    await desk.save(send);
    expect(server.tour).toMatchObject({ title: 'Большой тур', description: 'Берите воду' });
    expect(options()).toEqual(['Двухместный', 'Палатка']);
  });
});

describe('a booking', () => {
  test.each<[Partial<Booking>, string, number]>([
    [{ paymentAmount: 0, paidAmount: 500 }, 'Бесплатно', 1],
    [{ paymentStatus: 'PAID' }, 'Оплачено 10 000 ₽', 1],
    [{ paidAmount: 12_000 }, 'Оплачено 10 000 ₽', 1],
    [{ paymentDocStatus: 'PENDING' }, 'Чек на проверке', 0.04],
    [{ paidAmount: 2500 }, '2 500 ₽ из 10 000 ₽', 0.25],
    [{}, 'Не оплачено · 10 000 ₽', 0.03],
  ])('with %j reads "%s"', (fields, label, pct) => {
    const info = payInfo(booking('Иван', fields));
    expect([plain(info.label), info.pct]).toEqual([label, pct]);
  });

  test.each([
    [10_000, 'PCT', 15, 1500],
    [999, 'PCT', 50, 500],
    [2000, 'PCT', 150, 2000],
    [5000, 'RUB', 7000, 5000],
    [0, 'RUB', 100, 0],
  ])('of %d with a discount of %s %d costs %d less', (base, kind, value, off) =>
    expect(discountOff(base, { kind, value })).toBe(off),
  );

  test('is reckoned anew with its extras, of which a full or a removed one can only be given up', () => {
    const rent = { id: 'rent', label: 'Аренда', price: 2000, cap: 3, left: 3 };
    const { total, due, tooHigh } = figuresOf({ fee: 10_000, paid: 12_000, services: [rent] }, ['rent'], {
      kind: 'RUB',
      value: 2000,
    });
    expect([total, tooHigh, plain(paymentLine(12_000, due))]).toEqual([
      10_000,
      false,
      'Внесено: 12 000 ₽ · Оплачено полностью · переплата 2 000 ₽',
    ]);
    expect([
      serviceState({ ...rent, hidden: true }, true),
      serviceState({ ...rent, left: 0 }, false),
      serviceState({ ...rent, gone: true, picked: true }, true),
      serviceState({ ...rent, gone: true, picked: true }, false),
    ]).toEqual([
      { caption: 'Остаток мест: 2 из 3 · скрыта от участников', disabled: false },
      { caption: 'Лимит исчерпан', disabled: true },
      { caption: 'Исключена из тура', disabled: false },
      { caption: 'Исключена из тура', disabled: true },
    ]);
  });

  test('has waited so long', () =>
    expect([0.5, 5, 49, 120].map((hours) => ago(hoursAgo(hours), NOW))).toEqual([
      'только что',
      '5 ч',
      '2 дня',
      '5 дней',
    ]));
});

describe('how a tour stands', () => {
  const sauna = [{ id: 'a', label: 'Баня', price: 0 }];
  const data: TourData = {
    event: TOUR,
    waitlist: { waitlist: [{ user: { id: 9 } }], canPromote: false },
    bookings: [
      booking('Иван Петров', { paymentStatus: 'PAID', user: { id: 1, name: 'Иван Петров', bike: 'Beta' } }),
      booking('Анна', { paidAmount: 15_000, tourExtras: sauna }),
      booking('Олег', { docs: [{ document: { type: 'INSURANCE' } }] }),
      booking('Пётр Сидоров', { status: 'PENDING', createdAt: hoursAgo(25), paymentDocStatus: 'PENDING' }),
      booking('Яна', { status: 'PENDING', createdAt: hoursAgo(200), reappliedAt: hoursAgo(2) }),
      booking('Глеб', { status: 'REJECTED', paymentDocStatus: 'PENDING', tourExtras: sauna }),
    ],
  };

  test('a rejected booking counts for nothing, and one that waits takes a seat', () => {
    expect(filterCounts(data.bookings, false)).toEqual({
      all: 3,
      pending: 2,
      unpaid: 1,
      check: 1,
      docs: 0,
      rejected: 1,
    });
    expect(tourFigures(data).map(({ value, sub }) => plain(`${value}, ${sub}`))).toEqual([
      '20 000 ₽, из 50 000 ₽ по заявкам',
      '5 / 5, мест нет · ждут 1',
      '2 / 3, не готовы у 1',
      '1, чаще всего — Баня',
    ]);
    expect(seatsLine({ ...data, event: { ...TOUR, totalSlots: 999 } }, NOW)).toEqual({
      text: '5 заявок',
      share: null,
      countdown: 'через 10 дн.',
    });
    expect(participantList(data)).toBe('«Тропа» — участники (3)\n\n1. Иван Петров · Beta\n2. Анна\n3. Олег');
  });

  const todosIn = (status: EventStatus) =>
    todosOf(
      { ...data, event: { ...TOUR, status }, waitlist: { ...data.waitlist, canPromote: true } },
      { canManage: true },
      [{ title: ' ' }],
      NOW,
    );

  test('what waits for the organiser is listed in its order', () => {
    const todos = todosIn('PUBLISHED');
    expect(todos.map(({ title }) => title)).toEqual([
      'Есть место, в очереди 1',
      '2 новые заявки',
      '1 чек на проверке',
      '1 без полной оплаты',
      '1 без документов',
      'Не назначен ведущий гид',
      'Программа: 1 день без названия',
    ]);
    expect(todos.slice(1, 3).map(({ caption }) => caption)).toEqual(['ждут больше суток: 1', 'Пётр']);
    expect(todosOf({ ...data, bookings: [] }, undefined, [], NOW)).toEqual([]);
  });

  test.each<[EventStatus, string[]]>([
    ['CANCELLED', ['1 чек на проверке']],
    ['FINISHED', ['Тур прошёл — повторить?', '1 чек на проверке', '1 без полной оплаты']],
  ])('a tour that is %s asks only for %j', (status, titles) =>
    expect(todosIn(status).map(({ title }) => title)).toEqual(titles),
  );
});

test.each([
  ['', 'Орехи', '', 'Орехи'],
  ['Орехи', 'Орехи, баня', 'Орехи', 'Орехи, баня'],
  ['', 'Баня', 'Орехи', 'Орехи\nБаня'],
  ['', 'Баня', 'Орехи\nБаня', 'Орехи\nБаня'],
  ['Орехи', '', 'Орехи и мёд', 'Орехи и мёд'],
  ['Орехи', 'Баня', '', 'Баня'],
])('over "%s" is written "%s", and another has left "%s" there: "%s"', (over, mine, newest, note) =>
  expect(joinedNote(over, mine, newest)).toBe(note),
);

test('the staff is named by role and kind, and only a guide is a mechanic besides', () => {
  const members = [
    { role: 'GUIDE' },
    { role: 'GUIDE', kind: 'TAIL_TECH' },
    { role: 'TECH', kind: 'TECH' },
    { role: 'НОВАЯ' },
  ];
  expect(members.map(staffLabel)).toEqual([
    'гид-ведущий',
    'замыкающий гид · техпомощь',
    'техпомощь',
    'со-организатор',
  ]);
  expect([roleFields('TAIL', true), roleFields('TECH', true)]).toEqual([
    { role: 'GUIDE', kind: 'TAIL', tech: true },
    { role: 'TECH', tech: false },
  ]);
});

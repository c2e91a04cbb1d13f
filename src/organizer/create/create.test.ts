import { rebased } from '@/core/state/rebased';
import { type EventRecord } from '@/events/records/event';

import { emptyOuting, isAutoTitle } from './outing/form';
import { NO_TRACK, routeOfGpx } from './outing/picking';
import { withPlace } from './place/address';
import { badgesOf, readCoordinates, spotNameAt } from './place/places';
import {
  afterRemovals,
  type ClassRow,
  enteredSince,
  RACE_CLASS_DEFAULTS,
  validateClasses,
  withClass,
  withoutClass,
} from './race/classes';
import {
  autoFillTierDates,
  buildPayload,
  emptyRace,
  movedAlong,
  readBack,
  removedPayment,
  withStart,
  withTier,
} from './race/form';
import { emptyTour, tourPayload } from './tour/form';
import { emptyTraining, formFromEvent, trainingPayload } from './training/form';

const wire = (body: object) => JSON.parse(JSON.stringify(body));
const [novice, bronze] = RACE_CLASS_DEFAULTS as [ClassRow, ClassRow];

describe('a race', () => {
  test('goes out on the clock of its own zone, with only the tiers that have a price', () => {
    const v = { ...emptyRace(), timezone: 'Asia/Irkutsk', date: '2027-03-01', time: '09:30', duration: '2' };
    const tiers = autoFillTierDates(v.tiers, v.date).map((tier, i) => ({ ...tier, price: i ? '' : '3500' }));
    const body = wire(
      buildPayload({ ...v, tiers, closesBefore: '48', location: { lat: 52.3, lng: 104.3 } }, false),
    );
    expect(body).toMatchObject({
      startDate: '2027-03-01T01:30:00.000Z',
      endDate: '2027-03-01T16:00:00.000Z',
      registrationDeadline: '2027-02-27T01:30:00.000Z',
      address: '52.300000,104.300000',
      priceTiers: [{ name: 'Предварительная регистрация', price: 3500, until: '2027-02-15' }],
    });
    expect(body).not.toHaveProperty('description');
  });

  test('loses nothing when only its title is changed', () => {
    const stored = {
      city: 'Иркутская область',
      timezone: 'Asia/Irkutsk',
      address: 'Полигон | База «Кедр»',
      locationLat: 52.3,
      locationLng: 104.3,
      durationDays: 5,
      startDate: '2027-03-01T01:30:00.000Z',
      registrationDeadline: '2027-02-28T13:30:00.000Z',
      priceTiers: [1, 2, 3, 4].map((n) => ({
        name: `Тариф ${n}`,
        price: n * 1000,
        until: n < 4 ? `2027-02-0${n}` : null,
      })),
      classes: [{ name: 'Ветераны', numberFrom: null, numberTo: null, maxRiders: null, laps: 2 }],
    };
    const v = readBack({
      id: '1',
      ...stored,
      regulation: { kind: 'FILE', url: '/r.pdf' },
    } as unknown as EventRecord);
    const body = wire(buildPayload({ ...v, title: 'Новое' }, true));
    expect(body).toMatchObject({ ...stored, title: 'Новое', description: null, classResolutions: {} });
    expect(body).not.toHaveProperty('regulationUrl');
    expect(buildPayload({ ...v, free: true }, true).priceTiers).toEqual([]);
    const paid = { id: '1', paymentCard: '2200', paymentNote: 'Фамилия' } as EventRecord;
    expect(removedPayment(paid, { ...readBack(paid), free: false, paymentCard: ' ' })).toEqual({
      paymentCard: null,
    });
  });

  test('keeps both prices when two organisers have each set one, and its date can still be moved', () => {
    const stored = (...priceTiers: object[]) => readBack({ id: '1', priceTiers } as unknown as EventRecord);
    const [before, theirs] = [stored(), stored({ name: 'Основной тариф', price: 5000 })];
    const mine = { ...before, tiers: before.tiers.map((tier, i) => (i ? tier : { ...tier, price: '3000' })) };
    const { tiers } = rebased(before, mine, theirs);
    expect(autoFillTierDates(tiers, '2027-03-01')).toMatchObject([
      { name: 'Предварительная регистрация', price: '3000', until: '2027-02-15' },
      { name: 'Основной тариф', price: '5000', until: '2027-02-28' },
      { name: 'Оплата в день соревнования', price: '', until: '2027-03-01' },
    ]);
  });

  test('that is put off takes along what was set by hand, and a price in an empty row gets its term', () => {
    const typed = { ...emptyRace(), hasQualification: true, qualDate: '2027-02-28' };
    const priced = { ...typed, tiers: withTier(typed, 0, { price: '3000' }) };
    const dated = { ...priced, ...withStart(priced, '2027-03-01') };
    expect(dated.tiers.map(({ until }) => until)).toEqual(['2027-02-15', '2027-02-28', '2027-03-01']);
    expect(movedAlong({ ...dated, qualDate: '' }, '2027-03-08')).toBe('');

    const own = { ...dated, tiers: withTier(dated, 0, { until: '2027-02-20' }) };
    expect(movedAlong(own, '2027-03-08')).toMatch(/на 7 дней: квалификация, сроки тарифов/);
    const furtherTiers = [{ name: 'Тариф 4', price: 9000, until: '2027-03-01' }];
    const later = { ...own, ...withStart({ ...own, furtherTiers }, '2027-03-08') };
    expect(later).toMatchObject({
      date: '2027-03-08',
      qualDate: '2027-03-07',
      furtherTiers: [{ price: 9000, until: '2027-03-08' }],
    });
    expect(later.tiers.map(({ until }) => until)).toEqual(['2027-02-27', '2027-03-07', '2027-03-08']);

    const emptied = { ...later, tiers: withTier(later, 1, { price: '', until: '' }) };
    expect(withTier(emptied, 1, { price: '4' })[1]).toMatchObject({ price: '4', until: '2027-03-07' });
  });

  test.each<[Partial<ClassRow>, boolean, string | RegExp | undefined]>([
    [{ numberFrom: '200' }, false, undefined],
    [{ numberFrom: '199' }, false, /^Пересечение номеров.*«Новичок» и «Бронза»/],
    [{ numberTo: '210' }, false, 'Номеров 201–210 меньше, чем мест (25). Нужно не менее 25'],
    [{ maxRiders: 'много' }, true, /^Заполните номера и число мест$/],
    [{ maxRiders: '' }, true, 'либо очистите все три поля'],
    [{ numberFrom: '', numberTo: '', maxRiders: '' }, true, undefined],
    [
      { maxRiders: '6', registered: 7, placesBefore: 25 },
      true,
      'Мест не может быть меньше, чем заявок: уже 7',
    ],
    [{ maxRiders: '6', registered: 7, placesBefore: 6 }, true, undefined],
    [{ numberFrom: '', numberTo: '', maxRiders: '' }, false, /^Заполните номера и число мест$/],
  ])('its classes: %j, editing %s', (patch, editing, message) => {
    const problem = validateClasses({ classes: [novice, { ...bronze, ...patch }], removals: [] }, editing);
    expect(problem?.[1]).toEqual(
      message &&
        (typeof message === 'string' ? expect.stringContaining(message) : expect.stringMatching(message)),
    );
  });

  test('a class that was entered while it was removed is noticed', () => {
    const stored = [novice, bronze].map(({ name }) => ({ id: name, name, registeredCount: 1 }));
    const removed = withoutClass({ classes: [novice, bronze], removals: [] }, novice);
    expect(enteredSince(stored, removed)).toMatchObject({ name: 'NOVICE', registered: 1 });
    const asked = withoutClass({ classes: [novice, bronze], removals: [] }, novice, { action: 'CANCEL' });
    expect(enteredSince(stored, asked)).toBeUndefined();
  });

  test('a removed class returns as it was, and riders are not moved into one that is gone', () => {
    const ridden = { ...novice, maxRiders: '7', registered: 5 };
    const gold = RACE_CLASS_DEFAULTS[3]!;
    const moved = withoutClass({ classes: [ridden, bronze, gold], removals: [] }, ridden, {
      action: 'MOVE',
      toClass: 'BRONZE',
    });
    expect(withClass(moved, 'NOVICE')).toEqual({ classes: [bronze, gold, ridden], removals: [] });
    expect(validateClasses(withoutClass(moved, bronze), true)?.[1]).toMatch(/^Класс «Бронза» убран/);
    const tight = { ...moved, classes: [{ ...bronze, maxRiders: '4', placesBefore: 25 }, gold] };
    expect(validateClasses(tight, true)?.[1]).toMatch(/уже 5/);
    expect(afterRemovals(moved, moved.removals)).toEqual({
      classes: [{ ...bronze, registered: 5 }, gold],
      removals: [],
    });
  });
});

test('a tour sends the days that it has, and its choices in the order of the lists', () => {
  const program = { 0: { title: 'Перевал', description: '' }, 4: { title: 'Лишний', description: '' } };
  const form = { ...emptyTour(), date: '2027-02-28', days: '2', price: '0', program, guides: '' };
  expect(wire(tourPayload({ ...form, included: ['guide', 'stay'], ownIncluded: ['Фото'] }))).toMatchObject({
    startDate: '2027-02-27T19:00:00.000Z',
    dailyProgram: [{ title: 'Перевал' }, { title: '' }],
    includedServices: [{ id: 'stay' }, { id: 'guide', count: 1 }, { id: 'custom_inc_0', label: 'Фото' }],
    priceTiers: [{ price: 0, until: '2027-03-01' }],
    extraServices: [],
    classes: [{ maxRiders: 999 }],
  });
});

test('a training comes back into its form as it was typed', () => {
  const form = { ...emptyTraining(), date: '2027-05-01', meetingTime: '02:00', price: '2500', tzAuto: false };
  const body = trainingPayload(form, '2027-04-30T21:00:00.000Z');
  expect(body.title).toBe('Тренировка 1 мая');
  expect(formFromEvent({ id: '1', ...wire(body) })).toEqual(form);
  expect(isAutoTitle('Выезд', 'Выезд', emptyOuting().date)).toBe(false);
});

test('a route skips what is no number, and a file without a track is refused', () => {
  const point = (lat: string) => `<trkpt lat="${lat}" lon="60"/>`;
  expect(routeOfGpx(['55', 'x', '55.1'].map(point).join(''), 'Лог')).toMatchObject({
    km: 11.1,
    points: { length: 2 },
  });
  expect(() => routeOfGpx(`<wpt lat="55" lon="60"/>${point('x')}`, 'Лог')).toThrow(NO_TRACK);
});

test.each([
  ['', undefined, 'Брод'],
  ['Хребтовое', 'Хребтовое', 'Брод'],
  ['Хребтовое', 'Хребтовое', undefined],
  ['База «Кедр»', 'Хребтовое', 'Брод'],
])('the venue "%s" at the point "%s", when that is moved to "%s"', (venue, before, name) => {
  const at = { lat: 55, lng: 60 };
  const moved = withPlace({ ...at, name }, { venue, location: { ...at, lat: 54, name: before } });
  expect(moved.venue).toBe(venue.startsWith('База') ? venue : (name ?? ''));
});

test('a point that is only put right keeps the name that was tapped, until it is moved away', () => {
  const location = { lat: 55, lng: 60, name: 'Кедр' };
  const near = { lat: 55.0006, lng: 60 };
  const right = withPlace(near, { venue: 'Кедр', location });
  expect(right).toEqual({ location: { ...near, name: 'Кедр' }, venue: 'Кедр' });
  expect(withPlace({ lat: 55.1, lng: 60 }, right).venue).toBe('');
  expect(withPlace(near, { venue: '', location })).toEqual({ location: near, venue: '' }); // it was deleted
});

describe('the picker of a place', () => {
  test.each([
    ['44.58, 39.13', { lat: 44.58, lng: 39.13 }],
    [' 44,58 -139,13 ', { lat: 44.58, lng: -139.13 }],
    ['44;39', { lat: 44, lng: 39 }],
    ['94.5, 39', null],
    ['Ленина 44, 39', null],
  ])('reads %j', (text, point) => expect(readCoordinates(text)).toEqual(point));

  test('names a tap after the smallest spot, also one whose badge gave way to a base', () => {
    const spots = [
      { id: '1', name: 'Долина', tracks: 0, lat: 55.5, lng: 60.5, bbox: [60, 55, 61, 56] },
      { id: '2', name: 'Брод', tracks: 3, lat: 55.1, lng: 60.1, bbox: [60, 55, 60.2, 55.2] },
    ] as Parameters<typeof spotNameAt>[0];
    expect(badgesOf([{ id: 7, lat: 55.105, lng: 60.1, name: 'Кедр (прокат)' }], spots)).toMatchObject([
      { id: 'sp_1', count: 1 },
      { id: 7, kind: 'base', name: 'Кедр' },
    ]);
    expect([55.2, 55.3, 57].map((lat) => spotNameAt(spots, { lat, lng: 60.1 }))).toEqual([
      'Брод',
      'Долина',
      undefined,
    ]);
  });
});

import { dayKey } from '@/core/time/civilDay';

import { classLabel, sortClasses } from './classes';
import { eventOccurrences, formatDate, formatRange, isTwoDay, startDay, tzOfPlace } from './dates';
import { capOf, priceOf } from './entry';
import { type EventBrief } from './records/event';
import { statusOf } from './status';
import { eventMeta } from './vocabulary';

type Fields = Partial<EventBrief>;
const event = (fields: Fields): EventBrief => ({ id: '1', startDate: '2025-06-04T21:30:00Z', ...fields });

test('own classes follow the usual ones, and unknown codes break no table', () => {
  const classes = ['Ветераны', 'PRO', 'NOVICE', 'constructor'].map((name) => ({ name }));
  expect(sortClasses(classes).map(({ name }) => classLabel(name))).toEqual([
    'Новичок',
    'Профи',
    'Ветераны',
    'constructor',
  ]);
  expect(eventMeta('toString').label).toBe('Событие');
});

test.each<[Fields, string]>([
  [{ timezone: 'Europe/Kaliningrad' }, '4 июня'],
  [{ timezone: 'Mars/Base', durationDays: 3 }, '5–7 июня'],
  [{ startDate: '2025-06-30T05:00:00Z', durationDays: 3 }, '30 июня – 2 июля'],
  [{ startDate: null }, ''],
])('an event with %j takes place "%s"', (fields, text) => expect(formatRange(event(fields))).toBe(text));

test('the first day is that of the event’s own zone, or of the place that is told in its stead', () => {
  const places = [{ city: 'Калининградская область' }, { lat: 55, lng: 60 }, {}];
  const days = places.map((place) => startDay({ ...event({}), timezone: tzOfPlace(place) }));
  expect([startDay(event({ timezone: 'Europe/Kaliningrad' })), ...days]).toEqual([
    '4 июн',
    '4 июн',
    '5 июн',
    '5 июн',
  ]);
  expect(startDay({})).toBe('');
});

test('a long date is that of the given zone', () => {
  expect(formatDate('2026-05-07T20:30:00Z', 'Mars/Base')).toMatch(/^8 мая 2026/);
  expect(formatDate('2026-05-07T20:30:00Z', 'Europe/Moscow')).toMatch(/^7 мая 2026/);
});

test.each<[Fields, boolean]>([
  [{ durationDays: 2 }, true],
  [{ endDate: '2025-06-05T19:30:00Z' }, true],
  [{ startDate: '2025-06-04T23:00Z', endDate: '2025-06-05T08:00Z', timezone: 'Asia/Vladivostok' }, false],
  [{ durationDays: 1, endDate: '2025-06-04T23:00:00Z' }, false],
])('a race with %j has a second day: %s', (fields, has) => expect(isTwoDay(event(fields))).toBe(has));

test('a race stands on each of its days, a tour on today while it runs', () => {
  const lines = (fields: Fields, day: number) =>
    eventOccurrences(event({ durationDays: 3, ...fields }), new Date(2025, 5, day, 15)).map(
      ({ date, label, primary }) => `${dayKey(date).slice(8)} ${label}${primary ? '!' : ''}`,
    );
  const qualificationDate = '2025-06-04';
  expect(lines({ type: 'RACE', hasQualification: true, qualificationDate }, 1)).toEqual([
    '04 Квалификация',
    '05 Основной гоночный день!',
    '06 Второй гоночный день',
    '07 День 3',
  ]);
  expect(lines({ type: 'RACE', durationDays: 0, qualificationDate }, 1)).toEqual(['05 null!']);
  expect([4, 7, 8].flatMap((day) => lines({ type: 'TOUR' }, day))).toEqual([
    '05 5–7 июня!',
    '07 5–7 июня!',
    '05 5–7 июня!',
  ]);
});

test('the price is that of the tier which ends next, and places are counted from the classes', () => {
  const priceTiers = [
    { price: 1000, until: '2025-05-01' },
    { price: 2000, until: '2025-06-01' },
    { price: 1500, until: '2025-05-15' },
  ];
  const prices = ['2025-05-01T12:00Z', '2025-05-02', '2025-05-20', '2025-07-01'].map((day) =>
    priceOf({ priceTiers }, Date.parse(day)),
  );
  expect(prices).toEqual([1000, 1500, 2000, 1500]);
  expect(priceOf({ priceTiers, priceNow: 0 })).toBe(0);

  const classes = [20, 30, null].map((maxRiders) => ({ id: '1', name: 'PRO', maxRiders }));
  expect([{ classes }, { classes, totalSlots: 0 }, { classes: [], maxRiders: 40 }].map(capOf)).toEqual([
    50, 0, 40,
  ]);
});

const ride: Fields = { type: 'FRIENDLY', isPrivate: true };
const admitted = { id: '1', status: 'ADMITTED', paymentAmount: 3000 };
type Rider = Omit<Parameters<typeof statusOf>[0], 'event'>;

test.each<[string, Fields, Rider]>([
  ['Вы ездили · 42,5 км', ride, { archived: true, role: 'organizer', att: { kind: 'rode', km: 42.5 } }],
  ['Ваш выезд · вы не ездили', ride, { archived: true, invite: 'GOING', role: 'organizer' }],
  ['Добавьте трек выезда', { ...ride, status: 'FINISHED' }, { invite: 'GOING' }],
  ['Завершено', { type: 'RACE' }, { reg: admitted, archived: true, invite: 'GOING' }],
  ['Отменено', { status: 'CANCELLED' }, { reg: admitted }],
  ['Оплатить', {}, { reg: admitted }],
  ['Допущен', { type: 'RACE', priceTiers: [] }, { reg: admitted }],
  ['Ожидает', { type: 'TOUR' }, { reg: { ...admitted, status: 'PENDING' } }],
  ['Допущен', {}, { reg: { ...admitted, paymentStatus: 'PAID' }, invite: 'DECLINED' }],
  ['Ждёт ответа', ride, { invite: 'PENDING' }],
  ['Ваш выезд', ride, { role: 'guide' }],
  ['Вы приглашены', ride, { role: 'participant' }],
  ['Анонс', { origin: 'IMPORT', registrationAvailable: false }, {}],
  ['Закрыта', { origin: 'IMPORT', claimStatus: 'VERIFIED', registrationAvailable: false }, {}],
  ['Регистрация', {}, {}],
])('a card says "%s"', (label, fields, rider) =>
  expect(statusOf({ event: event(fields), ...rider }).label).toBe(label),
);

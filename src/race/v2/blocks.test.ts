/*
 * Checks the rules behind the race screen without drawing it: the steps to admission, the choice
 * of layout, the class chips and rider search, and the weather cell. The cases share one race and
 * three riders, and each changes only the fields it is about. Expected texts are the Russian words
 * a rider reads, so a change of wording fails here too.
 */
import { type EventRecord } from '@/events/records/event';
import { type Registration } from '@/events/records/registration';
import { type WeatherDay } from '@/events/weather/day';

import { admissionOf } from './admission';
import { layoutOf } from './layout';
import { classFilter, findRiders } from './people';
import { weatherCell } from './weatherCell';

/**
 * The numbers 12, 120 and 312 tell a match at the beginning from one further in. SILVER has no
 * rider, so it must get no chip.
 */
const RIDERS = [
  { userId: 1, name: 'Пётр Семёнов', startNumber: 12, className: 'GOLD' },
  { userId: 2, name: 'Артем Кедров', startNumber: 120, className: 'BRONZE' },
  { userId: 3, name: 'Вера Громова', startNumber: 312, className: 'BRONZE' },
];
const RACE: EventRecord = {
  id: '1',
  status: 'PUBLISHED',
  priceTiers: [{ price: 900 }],
  raceParticipants: RIDERS,
  requiredDocs: [{ type: 'MEDICAL' }, { type: 'INSURANCE' }],
  classes: ['GOLD', 'SILVER', 'BRONZE'].map((name) => ({ id: name, name })),
};
const reg = (rest: Partial<Registration>): Registration => ({ id: 'r', paymentAmount: 900, ...rest });
/**
 * The insurance stays PENDING in each case, which shows that a document under review already
 * counts as uploaded.
 */
const docs = (medical: string) => [
  { document: { type: 'MEDICAL' }, status: medical },
  { document: { type: 'INSURANCE' }, status: 'PENDING' },
];

// The states stand in the order application, payment, documents, verdict. In the second case the
// receipt waits, the medical paper is rejected and the verdict is open: three are not done, hence
// 3 шага.
test.each<[Partial<Registration>, string, string]>([
  [{}, 'До допуска 3 шага', 'done todo todo wait'],
  [{ paymentDocStatus: 'PENDING', docs: docs('REJECTED') }, 'До допуска 3 шага', 'done wait bad wait'],
  [{ paymentAmount: 0, docs: docs('PENDING') }, 'До допуска 1 шаг', 'done done done wait'],
  [{ status: 'ADMITTED', paymentDocStatus: 'REJECTED' }, 'Допущен · осталась оплата', 'done bad todo done'],
  [{ status: 'ADMITTED', paymentStatus: 'PAID' }, 'Допущен · нужны документы', 'done done todo done'],
  [
    { status: 'ADMITTED', paymentStatus: 'PAID', docs: docs('APPROVED') },
    'Готов к старту',
    'done done done done',
  ],
])('the way to the start, case %#', (registration, status, states) => {
  const admission = admissionOf(RACE, reg(registration));
  expect([admission.status, admission.steps.map(({ state }) => state).join(' ')]).toEqual([status, states]);
});

// The pattern leaves open what follows 900, so the way money is written may change without failing
// this test.
test('a fee that is paid on the spot asks for no transfer', () =>
  expect(admissionOf({ ...RACE, paymentMethod: 'CASH' }, reg({})).steps[1]).toMatchObject({
    title: expect.stringMatching(/^Оплата · 900/),
    sub: 'Оплата на месте, у организатора',
  }));

// The medical paper is missing and comes first in `requiredDocs`, yet the rejected insurance must
// be the one named for upload.
test('a rejected document is uploaded before a missing one', () => {
  const insurance = { document: { type: 'INSURANCE' }, status: 'REJECTED' };
  expect(admissionOf(RACE, reg({ docs: [insurance] })).steps[2]).toMatchObject({
    title: 'Документы · 1 из 2',
    sub: 'Отклонён: Страховка',
    upload: 'INSURANCE',
  });
});

// `onDay` is true throughout, so these cases show what outranks the day of the race: a
// cancellation, then an import, then the finish, and lastly a rejected registration.
test.each<[Partial<EventRecord>, string, string]>([
  [{ status: 'CANCELLED', origin: 'IMPORT' }, 'ADMITTED', 'cancelled'],
  [{ status: 'FINISHED', origin: 'IMPORT' }, 'ADMITTED', 'announcement'],
  [{ status: 'FINISHED' }, 'ADMITTED', 'finished'],
  [{}, 'PENDING', 'raceDay'],
  [{}, 'REJECTED', 'registered'],
])('on its day, %j is shown to a rider who is %s as "%s"', (changed, status, layout) => {
  expect(layoutOf({ ...RACE, ...changed }, { onDay: true, reg: { status } })).toBe(layout);
});

test('the list begins with the rider’s own class, unless they were rejected', () => {
  const mine = reg({ class: { name: 'BRONZE' } });
  const { chips, filter } = classFilter(RACE, mine, null);
  expect([filter, ...chips.map(({ label }) => label)]).toEqual([
    'BRONZE',
    'Все 3',
    'Мой класс · Бронза 2',
    'Золото 1',
  ]);
  // A rejected rider falls back to the whole list, and so does one who pressed ALL, although their
  // own class has riders.
  expect(classFilter(RACE, { ...mine, status: 'REJECTED' }, null).filter).toBe('ALL');
  expect(classFilter(RACE, mine, 'ALL').filter).toBe('ALL');
});

// 12 finds the numbers 12 and 120 but not 312. The names are found in spite of a leading space,
// capitals, and е written for ё or the other way round. An empty query keeps the whole class.
test.each([
  ['ALL', '12', [1, 2]],
  ['ALL', ' семенов', [1]],
  ['ALL', 'АРТЁМ', [2]],
  ['BRONZE', '', [2, 3]],
])('in %s, "%s" finds %j', (filter, query, found) => {
  expect(findRiders(RIDERS, filter, query).map(({ userId }) => userId)).toEqual(found);
});

test('a day’s weather is the hour’s today and where two items share it, else the whole day’s', () => {
  // The hours are padded to two digits, as in 09:00, while the item says 9:30: they must match by
  // the number of the hour, not as text.
  const hourly = [9, 14].map((hour) => ({ h: `${String(hour).padStart(2, '0')}:00`, temp: hour, code: 0 }));
  const weather = { tempMax: 20, tempMin: 5, wind: 3, precipProb: 39, code: 2, hourly } as WeatherDay;
  const days = { now: Date.parse('2026-06-13T14:30Z'), zone: 'UTC', today: '2026-06-13' };
  const cell = (date: string, shares: boolean, changed = {}) => {
    const { main, under } = weatherCell({ date, at: '9:30' }, { ...weather, ...changed }, days, shares);
    return `${main} ${under}`;
  };
  expect(cell('2026-06-13', true)).toBe('14° сейчас');
  expect(cell('2026-06-14', true)).toBe('9° в 9:30');
  expect(cell('2026-06-14', false)).toBe('20° ветер 3 м/с');
  // 40 is the lowest chance that replaces the wind with rain; the 39 of the shared weather still
  // shows wind.
  expect(cell('2026-06-14', false, { precipProb: 40 })).toBe('20° осадки 40 %');
  expect(cell('2026-07-03', false, { far: true })).toBe('прогноз с 17 июня');
});

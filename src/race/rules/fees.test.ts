/*
 * Pins down pricing and discounts by feeding fixed moments, tiers and riders to the rules of
 * fees.ts. Most tier cases go through viewAt, which turns a UTC moment into a tier view in
 * Yekaterinburg, five hours ahead, so the last minute of 1 May there is 18:59Z. The discount cases
 * share one start moment and one pair of discounts.
 */
import { ageOnDate, bestDiscountFor, isSettled, riderDiscount, tierView } from './fees';

const TIERS = [
  { name: 'Ранняя', price: 2000, until: '2026-05-01' },
  { name: 'Обычная', price: 3000, until: '2026-05-15' },
  { name: 'На месте', price: 2500, until: null },
];
/**
 * The assertion drops null, so the tier lists passed here must not be empty.
 */
const viewAt = (moment: string, priceTiers = TIERS, timezone = 'Asia/Yekaterinburg') =>
  tierView({ priceTiers, timezone }, Date.parse(moment))!;

// At 20:00Z on 29 April the first tier has just under 47 hours left, which rounds up to 2 days;
// one minute before its end still counts as 1. At 19:00Z it is 2 May in the race's zone, so the
// next price holds, and a cheaper tier ahead gives a saving of 0.
test.each([
  ['2026-04-29T20:00Z', { price: 2000, nextPrice: 3000, saving: 1000, daysLeft: 2 }],
  ['2026-05-01T18:59Z', { price: 2000, daysLeft: 1, line: 'Ранняя · при оплате до 1 мая 2026 г.' }],
  ['2026-05-01T19:00Z', { price: 3000, nextPrice: 2500, saving: 0, daysLeft: 14 }],
  ['2026-06-01T00:00Z', { price: 2500, nextPrice: null, saving: 0, daysLeft: null }],
])('the price at %s', (moment, view) => {
  expect(viewAt(moment)).toMatchObject(view);
});

// Moscow is three hours ahead: 20:30Z is 23:30 on 1 May, and 21:00Z is already 2 May. An end at
// midnight UTC is read as a whole day, while one with hours ends at that instant.
test('a price holds to the end of its last day where the race is, however the server writes that day', () => {
  const instants = TIERS.map((tier) => ({ ...tier, until: tier.until && `${tier.until}T00:00:00.000Z` }));
  const hours = { ...TIERS[0]!, until: '2026-05-01T09:00:00Z' };
  expect([
    viewAt('2026-05-01T20:30Z', instants, 'Europe/Moscow').price,
    viewAt('2026-05-01T21:00Z', instants, 'Europe/Moscow').price,
    viewAt('2026-05-01T09:01Z', [hours, TIERS[1]!]).price,
  ]).toEqual([2000, 3000, 3000]);
  const { others } = viewAt('2026-04-29T20:00Z', instants);
  expect(others.map(({ when }) => when)).toEqual(['с 2 мая 2026 г.', 'с 16 мая 2026 г.']);
});

test('the other tiers say when they hold, and those that have passed are marked', () => {
  const rows = (moment: string, tiers?: typeof TIERS) =>
    viewAt(moment, tiers).others.map(({ name, when, passed }) => [name, when.split(' ')[0], passed]);
  expect(rows('2026-05-02T00:00Z')).toEqual([
    ['Ранняя', 'до', true],
    ['На месте', 'с', false],
  ]);
  // With both tiers passed none is in force, so both are listed among the others, and the line
  // keeps the last name without a date.
  expect(rows('2026-06-01T00:00Z', TIERS.slice(0, 2))).toEqual([
    ['Ранняя', 'до', true],
    ['Обычная', 'до', true],
  ]);
  expect(viewAt('2026-06-01T00:00Z', TIERS.slice(0, 2)).line).toBe('Обычная');
  // Without any dates the first tier holds and the second has no "when" to show.
  const undated = TIERS.slice(0, 2).map((tier) => ({ ...tier, until: null }));
  expect(viewAt('2026-06-01T00:00Z', undated)).toMatchObject({ line: 'Ранняя', daysLeft: null });
  expect(rows('2026-06-01T00:00Z', undated)).toEqual([['Обычная', '', false]]);
});

/**
 * Built from local parts because ageOnDate reads the local calendar: it is 14 June in whatever
 * zone the tests run.
 */
const START = new Date(2026, 5, 14, 10).toISOString();
const discounts = (forChildren: number) => ({
  female: { enabled: true, percent: 20 },
  child: { enabled: true, maxAge: 14, percent: forChildren },
});

// The girl is 12 at the start, so both discounts apply and a tie goes to the women's. The limit
// itself is excluded: a rider who turns 14 on 14 June gets nothing, one who turns 14 on the 15th
// is still 13.
test.each([
  ['a girl, both equal', { gender: 'F', birthDate: '2014-01-01' }, 20, 'девушкам'],
  ['a girl, more for children', { gender: 'F', birthDate: '2014-01-01' }, 30, 'детям до 14'],
  ['14 on the day after the start', { gender: 'M', birthDate: '2012-06-15' }, 30, 'детям до 14'],
  ['14 on the day of the start', { gender: 'M', birthDate: '2012-06-14' }, 30, undefined],
  ['no birthday', { gender: 'M' }, 30, undefined],
])('the discount of %s', (_, rider, forChildren, label) => {
  expect(bestDiscountFor(rider, discounts(forChildren), START)?.label).toBe(label);
});

// For 31 May the month alone decides; that 14 is less than 31 must not take a year off.
test('a birthday in a later month has not come yet', () => {
  expect([ageOnDate('2000-07-01', START), ageOnDate('2000-05-31', START)]).toEqual([25, 26]);
});

// 2250 × 85 / 100 is 1912.5 and becomes 1913. A missing price counts as 0.
test.each([
  [2250, 15, 1913],
  [1050, 55, 473],
  [null, 10, 0],
])('%s less %s % is %s: halves go up', (priceNow, percent, price) => {
  const event = { priceNow, discounts: { female: { enabled: true, percent } } };
  expect(riderDiscount(event, { gender: 'F' })?.price).toBe(price);
});

test.each([
  [TIERS, { paymentAmount: 2000 }, false],
  [TIERS, {}, false],
  [TIERS, { paymentStatus: 'PAID' }, true],
  [TIERS, { paymentAmount: 0 }, true],
  [TIERS, { paymentAmount: 2000, discountPercent: 100 }, true],
  [[], { paymentAmount: 2000 }, true],
])('whether a fee is settled, case %#', (priceTiers, registration, settled) => {
  expect(isSettled({ priceTiers }, { id: '1', ...registration })).toBe(settled);
});

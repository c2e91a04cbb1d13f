import { type MaintenanceReminder } from '@/garage/records';

import { kitQuery } from './catalogue';
import { kitKinds } from './kitKinds';
import { frameOf } from './parts/diagram';
import { brandOf, modelRows } from './pick/models';
import { fits } from './products/fitment';
import { offerLine, stale } from './vocabulary';

const work = (planKey: string, dueInHours?: number): MaintenanceReminder => ({
  id: planKey,
  title: '',
  planKey,
  dueInHours,
});
const PLAN = [work('plug'), work('clutch', 40), work('constructor', 1), work('air', 20)];

test.each([
  ['two oil works that are due', PLAN, [work('oil'), work('oil')], { kinds: ['oil_filter'], due: true }],
  [
    'a due work that needs no parts',
    PLAN,
    [work('chain')],
    { kinds: ['air_filter', 'clutch_friction'], due: false },
  ],
  ['no plan', null, null, { kinds: [], due: false }],
])('the kit for %s', (_case, works, due, kit) => {
  expect(kitKinds(works, due)).toEqual(kit);
});

test('a kit’s query keeps its commas and nothing else that has a meaning in an address', () => {
  expect(kitQuery('a&b', ['oil_filter', 'x#y'])).toBe('?model=a%26b&kinds=oil_filter,x%23y');
});

test.each([
  [{ status: 'stock', qty: 3 }, 'В наличии, 3 шт.'],
  [{ status: 'stock', qty: 0, lead_text: 'неделя' }, 'В наличии'],
  [{ status: 'order', qty: 3, lead_text: 'неделя' }, 'Под заказ, неделя'],
  [{ status: 'toString' }, 'Наличие уточняйте'],
])('the offer %j reads "%s"', (offer, line) => {
  expect(offerLine({ shop: 'a', ...offer })).toBe(line);
});

test('a price is stale after more than a week, and never without its date', () => {
  const week = 604_800_000;
  const offer = { shop: 'a', checked_at: new Date(0).toISOString() };
  expect([stale(offer, week), stale(offer, week + 1), stale({ shop: 'a', checked_at: 'вчера' })]).toEqual([
    false,
    true,
    false,
  ]);
});

test('the markets of a model are one row, which stands for the European one', () => {
  const models = [
    ['a', '300', 'US'],
    ['b', '300', 'EU'],
    ['c', '350', null],
    ['d', '300', 'AU'],
    ['e', '350', null],
  ] as const;
  expect(modelRows(models.map(([slug, name, market]) => ({ slug, name, market })))).toMatchObject([
    { slug: 'b', markets: ['US', 'EU', 'AU'] },
    { slug: 'c', markets: [] },
  ]);
  expect(['gas gas', 'Husqvarna', undefined].map(brandOf)).toEqual(['gasgas', 'ktm', 'ktm']);
});

test.each([
  ['350 EXC-F', [2020, 2021], true],
  ['350 EXC-F', [2019, 2020], false],
  ['EXC-F 350', [2021], false],
  ['50 EXC', [2021], false],
  ['Эндуро', [2021], false],
])('what is made for %s of %j fits a 350 EXC-F of 2021: %s', (name, years, isFitting) => {
  expect(fits([{ brand: 'ktm', brand_title: 'KTM', name, years }], 'ktm-2021-350-exc-f')).toBe(isFitting);
});

test('a part’s frame is counted from the top, its place from the bottom', () => {
  const frame = frameOf({ part_no: '1', x0: 0.1, x1: 0.3, y0: 0.6, y1: 0.8 }, 300, 200);
  expect(Object.values(frame).map(Math.round)).toEqual([26, 36, 68, 48]);
});

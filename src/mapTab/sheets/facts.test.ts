/*
 * Holds `facts` to its wording and its choices: which price is shown, what is left out, when the
 * press stands in for the record, and who counts as near. Metrics are compared as plain strings of
 * value and label.
 */
import { type MapProvider } from '../records';
import { amenitiesOf, chipsOf, placeFacts, teasersOf, trailFacts, trailHead } from './facts';

/**
 * The other points differ from it in latitude alone, where 0.1 degree is about 11.1 km, so
 * distances can be checked by hand.
 */
const HERE = { lat: 55, lng: 60 };
/**
 * Formatted numbers may hold non-breaking spaces; they are made plain so that the expected texts
 * can be typed.
 */
const plain = (text: string) => text.replace(/\s/g, ' ');
const read = (facts: { value: unknown; label: string }[]) => facts.map((f) => plain(`${f.value} ${f.label}`));

// The night price of 900 loses to 3000 because that place is no lodging; in the next row 4800 wins
// because it is one.
test.each<[Partial<MapProvider>, string[]]>([
  [{}, []],
  [{ rating: 4.6, priceFrom: 3000, nightPriceFrom: 900 }, ['★ 4.6 рейтинг', 'от 3 000 ₽ услуги']],
  [
    { rating: 5, reviews: 22, lodging: true, priceFrom: 3000, nightPriceFrom: 4800 },
    ['★ 5.0 22 отзыва', 'от 4 800 ₽ за ночь'],
  ],
  [{ lat: 55.1, lng: 60 }, ['11,1 км от вас']],
  [{ lat: 65, lng: 60 }, ['1 112 км от вас']],
])('the facts of the place %j', (place, expected) => {
  expect(read(placeFacts({ id: 1, ...place }, HERE))).toEqual(expected);
});

test('chips tell more than the subtitle does; amenities are a lodging’s, and known', () => {
  const labels = (list: { label: string }[]) => list.map(({ label }) => label);
  // `constructor` is inherited by plain objects, so a bare lookup would find something under it;
  // `pool` is simply not in the table.
  const place = { id: 1, role: 'TRAINER', amenities: ['wash', 'pool', 'constructor'] };
  expect([chipsOf(place), amenitiesOf(place)]).toEqual([[], []]);
  expect(labels(chipsOf({ ...place, lodging: true }))).toEqual(['Обучение', 'Проживание']);
  expect(labels(amenitiesOf({ ...place, lodging: true }))).toEqual(['Мойка техники']);
});

test('a trail’s sheet shows what the press knew, until its record comes', () => {
  const tp = { id: 1, diff: 2, vt: 'ATV' };
  expect(trailHead(tp, null)).toEqual({ title: 'Тропа', sub: 'Сложность: средний · Квадроцикл' });
  expect(read(trailFacts(null, HERE))).toEqual(['— протяжённость', '— проездов']);
  // No start is given, so the first point serves: 0.01 degree is 1.1 km. The missing rides read 0,
  // not a dash, since the record is there.
  const data = { track: { id: 1, distanceM: 12_440, points: [{ lat: 55.01, lng: 60 }] } };
  expect(read(trailFacts(data, HERE))).toEqual(['12,4 км протяжённость', '0 проездов', '1,1 км до старта']);
});

test('a trail offers the guides of its location and beds within 15 km, from the lowest price', () => {
  // Spot ids `'9'` and 9 match, which leaves one guide. Latitude 55.13 is about 14.5 km away and
  // counts, 55.14 about 15.6 and does not. The beds' prices are 2000, for want of a night price,
  // and 3000; the 500 is passed over.
  const providers = [
    { id: 1, guide: true, spots: [{ id: '9' }] },
    { id: 2, guide: true, spots: [{ id: 8 }], priceFrom: 100 },
    { id: 3, lodging: true, lat: 55.13, lng: 60, priceFrom: 2000 },
    { id: 4, lodging: true, ...HERE, priceFrom: 500, nightPriceFrom: 3000 },
    { id: 5, lodging: true, lat: 55.14, lng: 60, nightPriceFrom: 100 },
  ];
  const teasers = teasersOf({ track: { id: 1, start: HERE }, spot: { id: 9 } }, providers);
  expect(teasers.map(({ sub }) => plain(sub))).toEqual(['1 гид', '2 места · от 2 000 ₽ за ночь']);
  expect(teasersOf(null, providers)).toEqual([]);
});

/*
 * Checks the words and numbers a map shows: riders' tags and cards, spoken badge labels, marker
 * cards, the scale and the difficulty colours. It also checks which pins are left out. The
 * functions are called directly with small literal objects, and nothing is rendered.
 */
import { diffColorOf, DIFFS } from '../difficulty';
import { diamondLabel } from './badges/diamond';
import { badgePins, markerCard, markerPins } from './pins';
import { riderCard, riderTag } from './riders';
import { scaleOf } from './scale';
import { type LivePosition, type MapSpotBadge } from './types';

/**
 * The name starts with a space on purpose: the expected tag and title have none, so these cases
 * also cover trimming.
 */
const rider = (rest: Partial<LivePosition>): LivePosition => ({
  subject_id: 1,
  rider_name: ' Анна Котова',
  ...rest,
});

// Speeds come in metres a second: 9.4 × 3.6 = 33.84 reads 34 km/h. At 0.5 the card still says 2
// km/h, but the tag drops it. Offline, `speed` and `app_state` no longer show, and an age of 20
// seconds makes a whole minute in the tag while the card keeps the seconds.
test.each<[Partial<LivePosition>, string, string, string | undefined]>([
  [{ mv: 1, speed: 9.4, age_sec: 59 }, 'Анна · 34 км/ч', 'Едет  ·  34 км/ч', '59 с назад'],
  [{ mv: 1, speed: 0.5 }, 'Анна', 'Едет  ·  2 км/ч', undefined],
  [
    { mv: 0, stop_min: 7, app_state: 'active' },
    'Анна · 7 мин',
    'Стоит 7 мин  ·  смотрит в приложение',
    undefined,
  ],
  [{}, 'Анна', 'В эфире', undefined],
  [
    { online: false, mv: 1, speed: 9, age_sec: 20, app_state: 'active' },
    'Анна · 1 мин',
    'Нет связи',
    '20 с назад',
  ],
  [{ online: false, mv: 0 }, 'Анна', 'Стоял · связь потеряна', undefined],
])('a rider %j reads "%s" and "%s"', (state, tag, sub, coords) => {
  expect(riderTag(rider(state))).toBe(tag);
  expect(riderCard(rider(state), false)).toEqual({ title: 'Анна Котова', sub, coords });
});

// The second argument of `riderCard` chooses the wording: the same stop reads "Стоит" with false
// and "Остановка" with true.
test('a rider with a start number, in the words of the unified map', () => {
  expect(riderCard(rider({ start_number: 12, mv: 0, stop_min: 3 }), true)).toMatchObject({
    title: '№12  Анна Котова',
    sub: 'Остановка 3 мин',
  });
  expect(riderTag({ subject_id: 2 })).toBe('Райдер');
});

// A count badge with a `group` gets the number of trails after its name; without one the name is
// read alone, as it already holds the count.
test.each<[Partial<MapSpotBadge>, string]>([
  [{ sq: 'count', name: 'Увалы', count: 24, group: [{}] }, 'Увалы: троп 24'],
  [{ sq: 'count', name: '3 гида', count: 3 }, '3 гида'],
  [
    {
      sq: 'icon',
      name: 'Кедр',
      date: '5 окт',
      corners: [
        { key: 'lodging', color: '' },
        { key: 'base', color: '' },
      ],
    },
    'Кедр, 5 окт, есть проживание, есть прокат или обучение',
  ],
])('a badge %j is read out as "%s"', (badge, label) => {
  expect(diamondLabel({ id: 1, ...badge })).toBe(label);
});

// Latitude and longitude both 0 count as no place, just like null.
test('pins without a place are left out, and the own one while the map follows', () => {
  const markers = [
    { id: 'me', type: 'POS', lat: 55, lng: 60 },
    { id: 1, type: 'CP', lat: 55, lng: 60 },
    { id: 2, type: 'CP', lat: 0, lng: 0 },
    { id: 3, type: 'CP', lat: null, lng: 60 },
  ];
  const shown = (follows: boolean) =>
    markerPins(markers, { follows, heading: null }, () => {}).map(({ id }) => id);
  expect(shown(false)).toEqual(['cp-me', 'cp-1']);
  expect(shown(true)).toEqual(['cp-1']);
  expect(badgePins([{ id: 1, name: 'Увалы' }], () => {})).toEqual([]);
});

test("a pin's card names it, its marshal and its place", () => {
  expect(markerCard({ id: 1, type: 'CP', marshalName: 'Игорь', lat: 55.1234567, lng: 60 })).toEqual({
    title: 'CP',
    sub: '👤 Игорь',
    coords: '55.12346, 60.00000',
  });
});

// The centre is longitude first. On the equator at zoom 15 a pixel is about 2.39 m, so 250 m takes
// 105 pixels; at latitude 55 a pixel covers less ground than at the equator.
test.each([
  [0, 15, '250 м', 105],
  [55, 10, '2.5 км', 57],
  [0, 22, '20 м', 110],
])('at latitude %d and zoom %d the scale says %s', (lat, zoom, label, width) => {
  expect(scaleOf({ center: [60, lat], zoom })).toEqual({ label, width });
});

// Levels outside the table, fractions and missing values share one colour; level 3 proves that a
// known level still gets its own.
test.each([0, 5, 2.5, undefined, null])('a difficulty of %p has the quiet colour', (level) => {
  expect(diffColorOf(level)).toBe('#8b939e');
  expect(diffColorOf(3)).toBe(DIFFS[3].color);
});

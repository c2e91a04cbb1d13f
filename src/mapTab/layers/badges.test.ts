/*
 * Tests how map items become badges and how the peek bar words what is in view. Positions are
 * given as pixel offsets from one point and turned into coordinates, so distances can be read
 * against the clustering reach. The cases go from bare clusters to guides, places, events and
 * riding locations, and end with the text for whole views.
 */
import { type EventRecord } from '@/events/records/event';
import { fromPixel, toPixel } from '@/geo/pixels';

import { type MapLayers } from '../choice';
import { badgesOf, type Pinned } from './badges';
import { clusters } from './clusters';
import { inViewLists, peekText } from './inView';

const ALL: MapLayers = {
  trails: true,
  bases: true,
  lodging: true,
  service: true,
  guides: true,
  events: true,
};
const HERE = { lat: 55, lng: 60 };
const ZOOM = 9;

/** So many pixels east and south of HERE. */
function at(east: number, south = 0, zoom = ZOOM) {
  const { x, y } = toPixel(HERE, zoom);
  return fromPixel({ x: x + east, y: y + south }, zoom);
}

/**
 * A partial record cast to EventRecord, holding the fields these cases need. It shares HERE's
 * latitude, so east alone sets the distance between events.
 */
const eventAt = (id: number, type: string, east: number, startDate?: string) =>
  ({
    id: String(id),
    type,
    startDate,
    title: `Событие ${id}`,
    locationLat: 55,
    locationLng: at(east).lng,
  }) as EventRecord;

/**
 * Starts from no pins and all layers on, so each case names only what differs.
 */
const drawn = (pinned: Partial<Pinned>, layers: Partial<MapLayers> = {}, zoom = ZOOM) =>
  badgesOf({ spots: [], providers: [], events: [], ...pinned }, { ...ALL, ...layers }, zoom);

// The reach is 56 pixels, measured from a cluster's first member. So 60 stays out although it is
// 10 from the member at 50, and 50 joins the cluster at 0, formed earlier, although the one at 70
// is nearer.
test.each([
  ['within reach', [0, 55.9], [[0, 55.9]]],
  ['just out of reach', [0, 56.1], [[0], [56.1]]],
  ['near a member, but not near the first', [0, 50, 60], [[0, 50], [60]]],
  ['nearer to the later of two clusters', [0, 70, 50], [[0, 50], [70]]],
])('pins %s', (_, offsets, expected) => {
  const pins = offsets.map((item) => ({ ...at(item), item }));
  expect(clusters(pins, ZOOM).map(({ members }) => members)).toEqual(expected);
});

test('the grid finds the clusters that a search through all of them finds', () => {
  // The fractional parts scatter 1500 pins over a square of 1500 pixels, the same way in each run.
  // Alternating classes check that neighbours of different classes stay apart.
  const pins = Array.from({ length: 1500 }, (_, item) => ({
    ...at(((item * item * 0.7548) % 1) * 1500, ((item * item * 0.5699) % 1) * 1500),
    class: 'ab'[item % 2],
    item,
  }));
  const expected: number[][] = [];
  for (const pin of pins) {
    const { x, y } = toPixel(pin, ZOOM);
    // The plain reference search: find returns the earliest cluster whose first pin has the same
    // class and lies within reach, the rule that clusters has to reproduce.
    const near = expected.find(([first]) => {
      const anchor = toPixel(pins[first!]!, ZOOM);
      return pins[first!]!.class === pin.class && Math.hypot(anchor.x - x, anchor.y - y) < 56;
    });
    if (near) near.push(pin.item);
    else expected.push([pin.item]);
  }
  expect(clusters(pins, ZOOM).map(({ members }) => members)).toEqual(expected);
});

// With both layers on, the house is drawn as lodging with a guide corner; without lodging it falls
// back to the guide's initials, and without both it vanishes. The second place, at longitude 0, is
// expected to give no badge in any case.
test.each([
  [{}, [{ id: 'pb:1', sq: 'icon', icon: 'bed', corners: [{ key: 'guide' }] }]],
  [{ lodging: false }, [{ id: 'pg:1', sq: 'initials', text: 'РГ', corners: [] }]],
  [{ lodging: false, guides: false }, []],
])('a guide with a guest house, with the layers %j', (layers, expected) => {
  const place = { id: 1, name: 'Руслан Галеев', lodging: true, guide: true, ...HERE };
  expect(drawn({ providers: [place, { ...place, id: 2, lng: 0 }] }, layers)).toMatchObject(expected);
});

// Places 1 and 3 merge as bases although the service at 5 pixels stands between them. Event 5 has
// no date and comes before the dated 4, so the group is named evg:5. The type 'constructor' is
// also an inherited property name of plain objects, and must still get the default flag.
test('places gather by kind and events by type, the earliest first', () => {
  const providers = [
    { id: 1, serviceTypes: ['RENTAL'], ...at(0) },
    { id: 2, role: 'SERVICE', name: 'Колено', ...at(5) },
    { id: 3, role: 'TRAINER', lodging: true, ...at(10) },
  ];
  const events = [
    eventAt(4, 'RACE', 0, '2026-05-12T12:00'),
    eventAt(5, 'RACE', 9),
    eventAt(6, 'constructor', 0, '2026-05-12T12:00'),
  ];
  expect(drawn({ providers, events })).toMatchObject([
    { id: 'pgr:base:1:2@9', sq: 'num', name: '2 базы', corners: [{ key: 'lodging' }] },
    { id: 'pb:2', icon: 'wrench', name: 'Колено' },
    { id: 'evg:5:2@9', name: '2 гонки', date: '2 гонки' },
    { id: 'ev:6@9', date: '12 мая', icon: 'flag' },
  ]);
});

// Sorted by trails, location 1 with 7 leads location 0 with 2, which gives cl:1:2 and a count of
// 9; location 2 has none and drops out. The place at the same point pushes the badge 48 pixels
// north. At zoom 10, or with the trails layer off, no badge is left.
test('riding locations count their trails, step north of a place, and give way to the trails', () => {
  const spots = [2, 7, 0].map((tracks, id) => ({ id, tracks, center: HERE }));
  const [badge] = drawn({ spots, providers: [{ id: 1, ...HERE }] });
  expect(badge).toMatchObject({ id: 'cl:1:2', name: '2 места', count: 9 });
  expect(badge!.lat).toBeCloseTo(at(0, -48).lat, 8);
  expect([drawn({ spots }, {}, 10), drawn({ spots }, { trails: false })]).toEqual([[], []]);
});

// The same surroundings are read at different zooms, so the change in wording comes from the zoom
// and centre alone. Trails are counted at 10 but not at 9.5.
test.each([
  [7.5, HERE, 'Тропы райдеров: 5 · 1 место. Приблизьте карту'],
  [9.5, HERE, 'В области карты: 2 базы · 1 гостиница · 1 гид · 1 событие'],
  [10, HERE, 'В области карты: 1 тропа · 1 база · 1 гостиница · 1 гид · 1 событие'],
  [9.5, { lat: 40, lng: 40 }, 'Приблизьте карту, чтобы увидеть тропы'],
  [10, { lat: 40, lng: 40 }, 'В области карты ничего нет'],
])('at zoom %s around %j the peek bar says "%s"', (zoom, centre, text) => {
  // At zoom 10 the view ends between 195 and 205 pixels east, so only the first base is inside; at
  // 9.5 the offset of 205 shrinks to about 145 and both are. The guide lives far away and counts
  // through the riding location at HERE.
  const providers = [
    { id: 1, serviceTypes: ['RENTAL'], lodging: true, ...at(195, 295, 10) },
    { id: 2, ...at(205, 0, 10) },
    { id: 3, guide: true, lat: 50, lng: 50, spots: [{ id: 9, ...HERE }] },
  ];
  // Its icon and both of its points lie out of sight, and the way between them leads through the view.
  const through = { id: 1, icon: at(0, 900, 10), lines: [[at(-900, 900, 10), at(900, -900, 10)]] };
  // The line between these points comes no closer to the centre than 450 pixels east and 450
  // south, outside the view, so this trail must not be counted.
  const past = { id: 2, icon: at(0, 900, 10), preview: [at(0, 900, 10), at(900, 0, 10)] };
  const around = { providers, trails: [through, past], events: [eventAt(1, 'RACE', 0)] };
  expect(peekText(inViewLists(around, ALL, centre, zoom), [{ id: 9, tracks: 5 }], zoom)).toBe(text);
});

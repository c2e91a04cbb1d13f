import { type RaceCheckpoint } from '@/race/course/records';

import { type Race } from './readRace';
import { dayOf, raceDayTitle, readinessOf } from './setup';
import { marshalsOf, staffStateOf } from './staff';

const point = (id: number, type: RaceCheckpoint['type'], lat = 55, phone = '+7900'): RaceCheckpoint => ({
  id,
  type,
  lat,
  lng: 59,
  marshals: phone ? [{ marshal: { name: 'Тимур', phone } }] : [],
});
const ENDS = [point(1, 'START'), point(2, 'FINISH')];
const route = (checkpoints: RaceCheckpoint[], ...ids: string[]) => ({
  id: 1,
  gpxUrl: 'track.gpx',
  checkpoints,
  classes: ids.map((id) => ({ id })),
});

const race = (event: Partial<Race['event']> = {}, rest: Partial<Race> = {}): Race => ({
  event: {
    id: '1',
    status: 'PUBLISHED',
    classes: ['a', 'b'].map((id) => ({ id, name: id })),
    routes: [{}],
    ...event,
  },
  readAt: 0,
  me: null,
  staff: [],
  days: [{}, {}],
  results: [],
  startLists: [],
  qualification: { config: null, points: [], hasResults: false },
  ...rest,
});

test.each([
  [{ globalCps: ENDS, routes: [route([], 'a', 'b')] }, { status: 'ok' }],
  [{}, { track: 'partial', points: 'none', status: 'attention' }],
  [
    { globalCps: [ENDS[0]!], routes: [route([ENDS[1]!], 'a', 'b')] },
    { points: 'partial', marshals: 'ok', posts: 'partial' },
  ],
  [
    {
      globalCps: ENDS,
      routes: [route([point(3, 'CP', 55, '')], 'a'), route([point(3, 'CP', 55, '')], 'gone')],
    },
    { track: 'partial', covered: 1, unmanned: 1 },
  ],
  // Made to hold a checkpoint, before any track.
  [{ routes: [{ ...route([], 'a', 'b'), gpxUrl: null }] }, { track: 'partial', covered: 0 }],
])('the day %# stands as it should', (day, stage) =>
  expect(dayOf(race({}, { days: [day, {}] }), 1)).toMatchObject(stage),
);

test.each([
  [
    { status: 'DRAFT' as const, routes: [] },
    0,
    5,
    ['Событие ещё не опубликовано', 'Контрольные пункты гонки не установлены'],
  ],
  [{ routes: [], hasQualification: true }, 13, 8, ['Контрольные пункты гонки не установлены']],
  [
    {
      hasQualification: true,
      requiredDocs: ['MEDICAL'],
      paymentStats: { total: 3 },
      regByStatus: { PENDING: 21 },
      docStats: { missing: 2 },
    },
    20,
    10,
    [
      '21 заявка ждёт допуска',
      '2 участника без документов',
      'Треки загружены не для всех классов',
      'Контрольные пункты гонки не установлены',
    ],
  ],
])('the race %j is %s%% ready, of %s items', (event, percent, items, warnings) => {
  expect(readinessOf(race(event))).toMatchObject({ percent, items, warnings });
});

test.each([
  [-30, null],
  [-20, 'Завтра старт'],
  [2, 'Сегодня — гоночный день'],
  [30, 'Гонка идёт'],
  [50, null],
])('%s hours from the start the bar says %j', (hours, title) => {
  const startDate = new Date(0).toISOString();
  expect(raceDayTitle(race({ startDate }), hours * 3_600_000)).toBe(title);
  expect(raceDayTitle(race({ startDate, status: 'FINISHED' }), hours * 3_600_000)).toBeNull();
});

test('a marshal is overbooked by two places on one day, not by a start and a finish under one arch', () => {
  const calm = race(
    {},
    { days: [{ globalCps: ENDS }, { globalCps: [point(4, 'START', 56), point(5, 'CP', 57)] }] },
  );
  expect([marshalsOf(calm)[0]!.posts.length, staffStateOf(calm)]).toEqual([2, { status: 'wait', hints: [] }]);
  const spelled = { ...ENDS[0]!, lat: '55.00001' as unknown as number };
  expect(staffStateOf(race({}, { days: [{ globalCps: [spelled, ENDS[1]!] }, {}] })).hints).toEqual([]);
  expect(staffStateOf({ ...calm, event: { ...calm.event, durationDays: 2 } }).hints).toEqual([
    'Тимур назначен на несколько КП в одном дне (день 2: 2 КП) — везде успеть будет сложно',
  ]);
});

test.each([
  [{ regByStatus: { PENDING: 1 } }, [], 'attention'],
  [{ docStats: { missing: 1 } }, [], 'wait'],
  [{ regByStatus: { PENDING: 1 } }, [{ id: 1, userId: 1, role: 'BOTH' }], 'ok'],
])('with %j and the staff %j, the staff stands as "%s"', (event, staff, status) => {
  expect(staffStateOf(race(event, { staff })).status).toBe(status);
});

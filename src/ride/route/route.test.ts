/*
 * Tests a route's way through the ride screen: from a track or a reply to the line shown, then to
 * the guide along it and to the next screen. The rides are real ones made by createRide, while the
 * API replies, the toasts and the recording flag are mocked. Several tests compare with toBe,
 * because the guide's progress hangs on the points being the same object. The guide and the kept
 * route are shared by the whole module, so the tests that start a guide also end it.
 */
import { AppState } from 'react-native';

import { api, ApiError } from '@/core/api/client';
import { planeAround } from '@/geo/place';
import { feedGuideFromBackground, getActiveGuide } from '@/recording/guide/voice';
import { showToast } from '@/ui/sheets';

import { readLaunch } from '../launch';
import { createRide, type Ride } from '../ride';
import { feedGuide, keepGuide } from './guidance';
import { favouriteEntry, rideEntries } from './loadLists';
import { type RideRoute, routeToOverlay } from './route';
import { dropRoute, showEventRoute } from './sources';

/**
 * Jest hoists the mock factories above the declarations and lets them refer to outer variables
 * whose names begin with mock. The flag is read at each call, so a test can switch the recording
 * on and off midway.
 */
let mockRecords = true;
jest.mock('@/recording', () => ({
  ...jest.requireActual<object>('@/recording'),
  isLiveActive: () => mockRecords,
}));
jest.mock('@/ui/sheets', () => ({ showToast: jest.fn() }));

/**
 * A point the given number of metres north of a fixed origin, so the positions below read as
 * distances along the line.
 */
const at = (north: number) => planeAround({ lat: 55, lng: 60 }).from({ x: 0, y: north });
beforeAll(() => void (AppState.currentState = 'active'));

const [A, B, C] = [at(0), at(100), at(200)];
const LINE = [A, B, C];

// The first point of every later piece carries the break, even if the piece has just that point.
// The points field counts only when there are no pieces, and a single point makes no line.
test.each([
  [{ route: [[A, B], [C], [A]], points: [B, C] }, [A, B, { ...C, brk: 'pause' }, { ...A, brk: 'pause' }]],
  [{ route: [], points: [B, C] }, [B, C]],
  [{ route: [[A]], points: [B, C] }, null],
  [null, null],
])('the track %j is followed as %j', (track, points) => expect(routeToOverlay(track)).toEqual(points));

// The 299 m ride is dropped and the 46 others are cut to 40. The second ride shows the camelCase
// spelling, and its day moves to the subtitle because the note takes the title.
test('the lists hold what is worth riding again', () => {
  const startedAt = new Date(2024, 6, 5, 12).toISOString();
  const rides = [
    { id: 1, distance_m: 299 },
    { id: 2, distanceM: 12_340, startedAt, note: 'На озеро', duration_s: 3700 },
    ...Array.from({ length: 45 }, (_, id) => ({ id, distance_m: 300 })),
  ];
  const entries = rideEntries(rides, true);
  expect(entries).toHaveLength(40);
  expect(entries.slice(0, 2)).toMatchObject([
    { title: 'На озеро', sub: 'пт, 5 июля · 12,3 км · 1:01:40' },
    { title: 'Поездка', sub: '0,3 км' },
  ]);
  expect(favouriteEntry({ id: 1, vehicleType: 'atv' }, false)).toMatchObject({
    title: 'Трек',
    sub: 'мотоцикл',
  });
});

const open = (params = {}) => createRide(readLaunch(params), () => {});
const choose = (ride: Ride, src: RideRoute['src']) => ride.change({ route: { pts: LINE, cps: [], src } });
const moveTo = (ride: Ride, north: number) =>
  ride.change({ reading: { ...ride.state.get().reading, position: at(north) } });

// Read in order: an event's line fills an empty screen, leaves a chosen GPX alone, and goes when
// its reply has too few points. A race's course replaces the GPX even with checkpoints alone, but
// not when it is disabled.
test.each([
  ['FRIENDLY', null, { points: [A, B] }, { src: 'event', pts: [A, B] }],
  ['FRIENDLY', 'gpx', { points: [A, B] }, { src: 'gpx', pts: LINE }],
  ['FRIENDLY', 'event', { points: [A] }, { src: null, pts: [] }],
  ['RACE', 'gpx', { enabled: true, checkpoints: [{ id: 1 }] }, { src: 'event', pts: [], cps: [{ id: 1 }] }],
  ['RACE', 'gpx', { enabled: false, points: [A, B] }, { src: 'gpx', pts: LINE }],
] as const)('a %s with a route from %s that answers %j shows %j', async (eventType, src, reply, route) => {
  jest.spyOn(api, 'get').mockResolvedValue(reply);
  const ride = open();
  if (src) choose(ride, src);
  showEventRoute(ride, { eventId: '1', eventType, classId: null });
  // The reply arrives through promises, so the check waits for one timer turn.
  await new Promise((answered) => setTimeout(answered));
  expect(ride.state.get().route).toMatchObject(route);
});

test('an event’s route stays with whoever returns without a network, and comes by itself when there was none', async () => {
  jest.useFakeTimers();
  const answer = async (reply: unknown) => {
    if (reply) jest.spyOn(api, 'get').mockResolvedValue(reply);
    else jest.spyOn(api, 'get').mockRejectedValue(new Error('нет связи'));
    // One minute is the pause between two polls, so each answer is met by the next request.
    await jest.advanceTimersByTimeAsync(60_000);
  };
  const show = (ride: Ride) => showEventRoute(ride, { eventId: '2', eventType: 'TOUR', classId: null });
  const first = open();
  await answer(null);
  const leave = show(first);
  await answer(null);
  expect(first.state.get().route.pts).toEqual([]);
  await answer({ points: LINE });
  const { pts } = first.state.get().route;
  expect(pts).toEqual(LINE);
  leave();

  await answer(null);
  const second = open();
  const end = show(second);
  // The second screen gets the course remembered from the first before any request succeeds, and
  // as the very same array.
  expect(second.state.get().route.pts).toBe(pts);
  // Only a 404 means that the event has no route. A 403 counts as a failed try, so the line stays
  // and the polling goes on.
  jest.spyOn(api, 'get').mockRejectedValue(new ApiError('Войдите в сеть', 403)); // a public Wi-Fi on the way
  await jest.advanceTimersByTimeAsync(60_000);
  expect(second.state.get().route.pts).toBe(pts);
  // The copy is a new array with equal coordinates. The earlier array must win, or keepGuide would
  // build a new guide and the progress would be lost.
  await answer({ points: [...LINE] });
  expect(second.state.get().route.pts).toBe(pts); // and the guide with its progress
  end();
  jest.useRealTimers();
});

// The route is put on the ride in all three cases; what differs is whether guidedPoints lets it
// have a guide.
test.each([
  [{}, true],
  [{ eventId: '1', type: 'RACE' }, false],
  [{ eventId: '1', target: 'route' }, false],
])('a ride for %j is guided: %s', (params, isGuided) => {
  const ride = open(params);
  const end = keepGuide(ride, false);
  choose(ride, 'event');
  expect(getActiveGuide() !== null).toBe(isGuided);
  end();
  expect(getActiveGuide()).toBeNull();
});

// The screen feeds the guide up to 100 m, then the background feeds it to 190 m of 200, which
// completes the route.
test('what the guide has said from the pocket is shown on return, and not said again', () => {
  const ride = open();
  const end = keepGuide(ride, false);
  choose(ride, 'gpx');
  let blur = feedGuide(ride);
  for (const north of [0, 50, 100]) moveTo(ride, north);
  blur();
  for (const { lat, lng } of [at(150), at(190)]) feedGuideFromBackground(lat, lng, Date.now());
  // Taking over again copies the last update with its event cleared. The screen's old position is
  // marked as already fed, so the guide does not hear 100 m after 190 m.
  blur = feedGuide(ride);
  expect(ride.state.get().update).toMatchObject({ phase: 'done', event: null });
  expect(jest.mocked(showToast).mock.calls).toEqual([['Вы на маршруте — ведём']]);
  blur();
  end();
});

// Each case opens a screen, chooses a route, lets something happen and leaves. A second screen
// then shows what was handed over.
test.each<[string, RideRoute['src'], (ride: Ride) => void, boolean]>([
  ['a chosen route waits with its guide', 'gpx', () => {}, true],
  ['an event’s is asked for anew', 'event', () => {}, false],
  ['one that was removed stays away', 'gpx', dropRoute, false],
  ['none outlives its recording', 'gpx', () => (mockRecords = false), false],
])('between two screens %s', (_, src, meanwhile, isKept) => {
  mockRecords = true;
  const first = open();
  const leave = keepGuide(first, true);
  choose(first, src);
  const { guide } = first.state.get();
  meanwhile(first);
  leave();

  // The last case has switched the recording off. It is on again here, so an empty second screen
  // is due to the route having been cleared on leaving.
  mockRecords = true;
  const second = open();
  const end = keepGuide(second, true);
  expect(second.state.get().route.pts).toEqual(isKept ? LINE : []);
  // The same guide object has to come back, not just an equal line, since it holds the progress.
  expect(getActiveGuide()).toBe(isKept ? guide : null);
  // With the recording off, ending the screen clears the kept route and the guide, so the next
  // case starts empty.
  mockRecords = false;
  end();
});

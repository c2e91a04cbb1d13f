/*
 * Looks at what the screens hand to the map's native side. Two tests plant a place off the Earth
 * in the server's world before the launch, then search the props of the `MLRN` elements for its
 * traces. The third walks from a track to the ride inside the map and on to the garage, checking
 * the path on the way.
 */
import { screen } from '@testing-library/react-native';

import { EVENT } from '@server/world/events';
import { TRACK } from '@server/world/trails';

import { launch, onThePhone, signInAs, whereNow } from './app';
import { walk } from './steps';

const server = onThePhone();

/**
 * The middle between this latitude and one of about 55 is some 45 644, which is why the pattern
 * below also looks for 456 with two more digits.
 */
const OFF_EARTH = { lat: 91_234, lng: 60.25 };
/** Itself, and the middle between it and the valley. The local server's port may look like that. */
const ITS_TRACE = /(?<![.\d]|127\.0\.0\.1:)(91234|456\d\d)/;

/** Everything that the map's native side is handed, which a single place off the Earth would end. */
const handed = () =>
  JSON.stringify(
    screen.UNSAFE_root.findAll(({ type }) => typeof type === 'string' && type.startsWith('MLRN')).map(
      ({ props: { children: _children, ...given } }) => given,
    ),
  );

test('a route with one broken number is drawn without it', async () => {
  const event = server().world.events.rows.find(({ id }) => id === EVENT.friendly.today)!;
  const points = event.friendlyRoute!.points!;
  const [first] = points;
  // Placed second, the broken point comes between the first good one and the rest, so the line has
  // to go on past it.
  event.friendlyRoute = { ...event.friendlyRoute!, points: [first!, OFF_EARTH, ...points.slice(1)] };
  signInAs(server(), 1);
  await launch(`/event/${EVENT.friendly.today}`);
  expect(handed()).toContain(String(first!.lat));
  expect(handed()).not.toMatch(ITS_TRACE);
});

test('a rider whose phone names a place off the Earth leaves the organiser’s live map to the others', async () => {
  const { accounts, live } = server().world;
  const heard = (id: number, place: { lat: number; lng: number }) => ({
    rider: accounts.find((account) => account.id === id)!,
    position: { ...place, t: new Date().toISOString() },
    device: {},
    heardAt: Date.now(),
  });
  const riders = [heard(5, OFF_EARTH), heard(6, { lat: 55.0123, lng: 60.25 })];
  live.positions.set(EVENT.race.today, new Map(riders.map((one) => [one.rider.id, one])));
  signInAs(server(), 2);
  await launch(`/organizer/live-map?eventId=${EVENT.race.today}`);
  // The rider with a good place must be drawn: without this check an empty map would pass the next
  // line as well.
  expect(handed()).toContain('55.0123');
  expect(handed()).not.toMatch(ITS_TRACE);
});

test('the dock leads to the ride inside the map, and that to the garage, also over the page of a link', async () => {
  // Set before the launch, so that the app finds both flags on from its first request.
  Object.assign(server().world.config, { unifiedMap: true, rideInMap: true });
  signInAs(server(), 1);
  await launch(`/track/${TRACK.favourite}`);
  await walk({ press: 'Ехать по тропе' }, { press: 'Закрыть' }, { press: 'На главную' });
  expect(whereNow().path).toBe('/');
  await walk({ press: /Открыть экран записи$/ }, { see: 'Завершить запись' });
  expect(whereNow().path).toBe('/map');
  await walk({ press: /^Техника: / }, { press: 'Добавить технику в гараж' });
  expect(whereNow().path).toBe('/garage');
});

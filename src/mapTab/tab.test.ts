/*
 * Checks the map tab's state without drawing anything: each test creates a tab, calls its
 * functions as the map and the sheets would, and reads the store. Stored choices, camera steps,
 * late answers, rides and presses on clusters are covered. Storage is shared between tests, so the
 * saved layers are removed before each one.
 */
import { api } from '@/core/api/client';
import { secureStore } from '@/platform/storage/secureStore';
import { type RideMapOverlay } from '@/ride/map/overlay';

import { readChoice } from './choice';
import { type Badge } from './layers/badges';
import { onBadge } from './layers/onBadge';
import { createTab } from './tab';

const HERE = { lat: 55, lng: 60 };
/**
 * A timer runs after the promise callbacks already queued, so awaiting it lets them finish.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
/**
 * A degree of latitude is about 111,195 metres, so `north(310)` lies roughly 0.0028 degrees above
 * 55.
 */
const north = (metres: number) => ({ id: metres, lat: 55 + metres / 111_195, lng: 60 });

beforeEach(() => secureStore.remove('map_layers'));

test('the rider’s switches are kept; a layer that a link has shown is not', async () => {
  const tab = createTab();
  tab.toggleLayer('trails');
  tab.chooseVehicle('quad');
  tab.showLayer('trails');
  await settled();
  expect(tab.state.get().layers.trails).toBe(true);
  // A second tab reads what was stored: trails are off from the toggle, although `showLayer` has
  // turned them on in the first tab.
  expect(createTab().state.get()).toMatchObject({ layers: { trails: false, bases: true }, vehicle: 'quad' });
});

test.each(['{', 'null', '{"layers":{"bases":"no"},"vehicle":"tank"}'])(
  'a stored %s changes nothing',
  async (text) => {
    // Read before the write, while storage is still empty, so these are the true defaults.
    const defaults = readChoice();
    await secureStore.write('map_layers', text);
    expect(readChoice()).toEqual(defaults);
  },
);

test('a camera that moves within a step changes nothing, and the same place can be flown to twice', () => {
  const tab = createTab();
  tab.onZoomChange(10.1, [60.001, 55.001]);
  const before = tab.state.get();
  tab.onZoomChange(9.9, [59.999, 55.002]);
  // `toBe` compares identity. Each change builds a new state object, so the same object proves
  // that nothing was set, though 10.1 and 9.9 differ.
  expect(tab.state.get()).toBe(before);

  tab.fly(55, 60);
  const first = tab.state.get().target;
  tab.fly(55, 60);
  // The second target has a zoom of 12.000001 instead of 12, which is enough for the map to see a
  // new one.
  expect(tab.state.get().target).not.toEqual(first);
});

test('a late answer reaches only the sheet of its own trail', async () => {
  // Holds the resolvers in the order of the requests, so that the test can answer the second trail
  // before the first.
  const answers: ((reply: unknown) => void)[] = [];
  const get = jest
    .spyOn(api, 'get')
    .mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const tab = createTab();
  tab.openTrail({ id: 1 });
  tab.openTrail({ id: 2 });
  answers[1]!({ track: { id: 2 } });
  answers[0]!({ track: { id: 1 } });
  await settled();
  expect(tab.state.get().sheet).toMatchObject({ tp: { id: 2 }, data: { track: { id: 2 } } });
  get.mockRestore();
});

test('a ride keeps the tab and the camera, and leaves the map where it has ended', () => {
  const tab = createTab();
  tab.onZoomChange(8.3, [60, 55]);
  tab.embed({ _k: 1 });
  tab.overlay.set({} as RideMapOverlay);
  tab.embed({ _k: 2 });
  tab.fly(50, 50);
  tab.onZoomChange(15.8, [60.1234, 55.1234]);
  // The second request is ignored, and the flight to 50, 50 leaves the target alone because an
  // overlay is set. What remains is the camera saved by `embed`.
  expect(tab.state.get()).toMatchObject({ request: { _k: 1 }, target: { ...HERE, zoom: 8.3 } });
  tab.exitRide();
  // The target keeps the exact 15.8 where the rider was looking, while `zoom` takes the step, 16.
  expect(tab.state.get()).toMatchObject({
    request: null,
    zoom: 16,
    target: { lat: 55.1234, lng: 60.1234, zoom: 15.8, animate: false },
  });
});

// The pairs sit on both sides of the limits: 290 metres apart still counts as one yard and 310
// doesn't; at zoom 12.5 the map comes nearer and at 13 it lists.
describe('a press on a cluster', () => {
  const spot = { id: 1, center: HERE };
  const asList = { sheet: { kind: 'list' }, target: null };
  test.each<[string, Partial<Badge>, number, boolean, object]>([
    ['of one yard lists it', { pGroup: [north(0), north(290)] }, 5, false, asList],
    [
      'of places apart comes nearer',
      { pGroup: [north(0), north(310)] },
      12.5,
      false,
      { sheet: null, zoom: 14 },
    ],
    ['of places apart, from near, lists them', { pGroup: [north(0), north(310)] }, 13, false, asList],
    ['of places, in a ride, lists them', { pGroup: [north(0), north(9000)] }, 5, true, asList],
    ['of one location shows its trails', { group: [spot] }, 5, false, { zoom: 11 }],
    [
      'of locations, from afar, stops short of the trails',
      { group: [spot, spot] },
      8.5,
      false,
      { zoom: 9.5 },
    ],
    [
      'of locations, from near, frames them',
      { group: [spot, { id: 2, center: north(60_000) }] },
      9,
      false,
      { zoom: 10 },
    ],
    ['of locations, in a ride, moves nothing', { group: [spot] }, 5, true, { target: null }],
  ])('%s', (_, payload, zoom, riding, expected) => {
    const tab = createTab();
    tab.change({ zoom });
    // An empty object will do, as `moveTo` only asks whether an overlay is there.
    if (riding) tab.overlay.set({} as RideMapOverlay);
    onBadge(tab, { id: 'b', ...HERE, ...payload });
    expect(tab.state.get()).toMatchObject(expected);
  });
});

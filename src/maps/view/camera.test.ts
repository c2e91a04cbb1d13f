/*
 * Checks the camera's rules as plain functions, without a map: states are built by the same
 * transitions that the app uses, then compared with the expected camera or state. A table covers
 * declaredCamera, one wish changed at a time or a few together; the tests after it play whole
 * gestures through moveBegan and moveEnded.
 */
import { type MapView, NO_PADDING } from '@/platform/map/surface.types';

import {
  armed,
  type CameraState,
  type CameraWish,
  declaredCamera,
  driftEnded,
  FIRST_CAMERA,
  fitted,
  followedAnew,
  moveBegan,
  moveEnded,
  tilted,
  toggled,
} from './camera';

const RIDER = { lat: 55, lng: 60 };
/**
 * Shifts the view only in latitude, so one number tells how far the map has moved from the rider.
 * The default zoom equals the one following starts with.
 */
const view = (dLat = 0, zoom = 16, bearing = 0): MapView => ({
  center: [RIDER.lng, RIDER.lat + dLat],
  zoom,
  bearing,
  padding: NO_PADDING,
});
/**
 * The course of 90 has no effect until a case sets headingUp. The heights give the paddings
 * expected below: (800 - 200) * 0.3 = 180 above the rider, and 200 + 24 = 224 under the overview.
 */
const wish: CameraWish = {
  follows: true,
  target: RIDER,
  overview: null,
  start: { center: [37, 55], zoom: 9 },
  animated: false,
  headingUp: false,
  bearing: 90,
  covered: 200,
  height: 800,
};
const around = { follows: true, target: RIDER, inOverview: false, hasArrow: false, hasTrails: false };
/**
 * A whole gesture by hand: the beginning sets held and stops a pending return, the end clears held
 * and decides about the drift.
 */
const pan = (state: CameraState, to: MapView) => moveEnded(moveBegan(state, true), to, true, around);
/**
 * Already armed, so its moves take 300 ms and a pinch can change its zoom; FIRST_CAMERA does
 * neither.
 */
const following = armed(FIRST_CAMERA);

// Each row holds a name, a state, the changes to the common wish, and the fields expected of the
// camera, or null where the map must be left alone.
test.each<[string, CameraState, Partial<CameraWish>, object | null]>([
  [
    'the first moves go to zoom 16, unhurried',
    FIRST_CAMERA,
    {},
    { center: [60, 55], zoom: 16, bearing: 0, duration: 700 },
  ],
  ['then at the chosen zoom', { ...following, followZoom: 13 }, {}, { zoom: 13, duration: 300 }],
  [
    'by the course: turned, the rider lower',
    following,
    { headingUp: true },
    { bearing: 90, padding: { top: 180, bottom: 200, left: 0, right: 0 } },
  ],
  ['by the course, unknown', following, { headingUp: true, bearing: NaN }, { bearing: 0 }],
  ['without a position', following, { target: null }, { center: [37, 55], zoom: 9, duration: 300 }],
  ['over the relief: no move ends the tilt', tilted(following, 55), {}, { zoom: 16, pitch: 55 }],
  ['taken away', { ...following, drift: true }, {}, null],
  ['under a finger', moveBegan(following, true), {}, null],
  [
    'the overview wins over a drift',
    { ...following, drift: true },
    { overview: [1, 2, 3, 4] },
    { box: [1, 2, 3, 4], bearing: 0, padding: { top: 80, bottom: 224, left: 40, right: 40 }, duration: 700 },
  ],
  ['free', FIRST_CAMERA, { follows: false }, { center: [37, 55], zoom: 9, pitch: 0, duration: 300 }],
  ['free, with a visible move', FIRST_CAMERA, { follows: false, animated: true }, { duration: 650 }],
  [
    'held while the relief comes',
    toggled({ ...FIRST_CAMERA, last: view(0.1, 12) }, 'relief'),
    { follows: false },
    { center: [60, 55.1], zoom: 12, pitch: 55, duration: 0 },
  ],
])('the camera %s', (_, state, wishes, camera) => {
  // Only the fields named in a row are compared, so a row says nothing about the others. null
  // needs its own check, since toMatchObject takes objects.
  const declared = declaredCamera(state, { ...wish, ...wishes });
  if (camera) expect(declared).toMatchObject(camera);
  else expect(declared).toBeNull();
});

test('a pan that ends at the rider is no wish to look elsewhere, a longer one is', () => {
  // The two offsets lie on either side of the limit: 0.0004 degrees still counts as at the rider,
  // 0.0005 does not.
  expect(pan(following, view(0.0004))).toMatchObject({ drift: false, held: false, gestures: 0 });
  expect(pan(following, view(0.0005))).toMatchObject({ drift: true, returning: true, gestures: 1 });
});

test("the map's own moves never count as the rider's", () => {
  // The reported 14.3 becomes the stepped zoom, as there was none before, but must not become
  // followZoom: otherwise a move cut short would leave the map at a zoom that nobody chose.
  const moved = moveEnded(moveBegan(following, false), view(0.01, 14.3), false, around);
  expect(moved).toMatchObject({ drift: false, held: false, followZoom: 16, zoom: 14.3 });
});

test('following returns after the last gesture, also when that one ends at the rider', () => {
  const away = pan(following, view(0.01));
  expect(moveBegan(away, true).returning).toBe(false);
  // The second pan ends exactly at the rider, yet gestures goes from 1 to 2. Without that new
  // number the wait would not start again, and the drift would stay.
  expect(pan(away, view(0))).toMatchObject({ drift: true, returning: true, gestures: 2 });
  expect(driftEnded(away)).toMatchObject({ drift: false, returning: false });
});

test('what a button has shown stays in view', () => {
  expect(fitted(pan(following, view(0.01)))).toMatchObject({ drift: true, returning: false });
});

test('the pinched zoom is kept until following starts anew', () => {
  // The pan ends at the rider, so there is no drift and declaredCamera still returns a camera, now
  // with the pinched zoom.
  const pinched = pan(following, view(0, 13.5));
  expect(declaredCamera(pinched, wish)).toMatchObject({ zoom: 13.5 });
  expect(declaredCamera(followedAnew(pinched), wish)).toMatchObject({ zoom: 16 });
  // Before following is armed, a pinch leaves followZoom alone.
  expect(pan(FIRST_CAMERA, view(0, 13.5)).followZoom).toBe(16);
});

test('small changes of zoom, bearing and place are not passed on', () => {
  const trails = { ...around, hasTrails: true };
  // Sets the values to compare with: zoom 15, bearing 10 and the anchor at the rider.
  const first = moveEnded(following, view(0, 15, 10), false, trails);
  // All three changes stay below their steps: 0.2 of zoom, 0.9 degrees of bearing, and 0.001
  // degrees of latitude, about 111 m against a step of 150 m.
  expect(moveEnded(first, view(0.001, 15.2, 10.9), false, trails)).toMatchObject({
    zoom: 15,
    bearing: 10,
    anchor: RIDER,
  });
  // Measured from the first values again: a zoom change of exactly 0.25 is passed on, 1.1 degrees
  // exceeds 1, and 0.002 degrees is about 222 m.
  expect(moveEnded(first, view(0.002, 15.25, 11.1), false, trails)).toMatchObject({
    zoom: 15.25,
    bearing: 11.1,
    anchor: { lat: 55.002, lng: 60 },
  });
});

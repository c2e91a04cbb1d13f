/*
 * Tests which trails get an icon and where it stands, with straight trails laid at known distances
 * north of a fixed rider.
 */
import { haversineM } from '@/geo/distance';

import { trailGroups, trailIcons } from './trails';
import { type MapLine } from './types';

const RIDER = { lat: 55, lng: 60 };
/**
 * A degree of latitude is taken as 111,320 m.
 */
const north = (metres: number) => ({ lat: RIDER.lat + metres / 111_320, lng: RIDER.lng });
/** A trail to the east, so many metres north of the rider. */
const trail = (id: string, metres: number, rest: Partial<MapLine> = {}): MapLine => ({
  id,
  trail: 'thin',
  points: [-0.02, 0, 0.02].map((lng) => ({ lat: north(metres).lat, lng: RIDER.lng + lng })),
  ...rest,
});
const iconsOf = (lines: MapLine[], zoom = 15) => trailIcons(trailGroups(lines), RIDER, zoom);
const ids = (lines: MapLine[]) => iconsOf(lines).map(({ trail: { id } }) => id);

// At zoom 15 a pixel is 1.37 m: the reach is 712 m, and icons stand 60 m apart.
test('icons stand on the trails around, the nearest first, none on another', () => {
  // "far" lies beyond the reach, and "on b" is 30 m from the nearer "b", so it gives way.
  expect(ids([trail('far', 800), trail('b', 400), trail('on b', 430), trail('a', 200)])).toEqual(['a', 'b']);
});

test('the pieces of one trail share an icon', () => {
  expect(ids([trail('1', 300, { trailId: 7 }), trail('2', 100, { trailId: 7 })])).toEqual(['7']);
});

test('the icon of a trail under the rider moves on along it', () => {
  const [icon] = iconsOf([trail('a', 10)]);
  // At 10 m the trail counts as under the rider, so its icon goes 150 m on in the order of the
  // points, here eastwards.
  expect(haversineM(icon!.at, north(10))).toBeCloseTo(150, 0);
  expect(icon!.at.lng).toBeGreaterThan(RIDER.lng);
});

// The two places lie on either side of the 712 m reach.
test('a trail without lines shows its icon only where its own place is near', () => {
  expect(
    ids([
      trail('a', 0, { points: [], iconAt: north(700) }),
      trail('b', 0, { points: [], iconAt: north(730) }),
    ]),
  ).toEqual(['a']);
});

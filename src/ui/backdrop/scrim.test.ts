/*
 * Checks the colours of `scrimStops` for its three shapes.
 */
import { scrimStops } from './scrim';

/**
 * With the default alpha and curve, a quarter of the way gives 0.6 * 0.75 ** 1.7, about 0.368.
 */
const faded = [
  'rgba(0,0,0,0.6)',
  'rgba(0,0,0,0.368)',
  'rgba(0,0,0,0.185)',
  'rgba(0,0,0,0.057)',
  'rgba(0,0,0,0)',
];

test.each([
  ['from the top', {}, faded],
  ['from the bottom', { from: 'bottom' } as const, [...faded].reverse()],
  ['in the middle', { symmetric: true, curve: 9 }, [faded[4], faded[0], faded[4]]],
])('a scrim that is dark %s', (_, scrim, colors) => {
  expect(scrimStops(scrim).colors).toEqual(colors);
});

/*
 * Checks the crop geometry without touch events: `frameOf` sizes the frame, `centred` places the
 * photo, `moved` applies a gesture, and `cropAreaOf` turns the placing into photo pixels. Results
 * are compared through `Object.values`, so the expected arrays depend on the key order x, y,
 * width, height.
 */
import { type Aspect, atRest, centred, cropAreaOf, frameOf, moved } from './framing';

/**
 * The 400 x 800 window leaves 368 points of width and 470 of height. A 4:5 frame is bound by width
 * (368 / 0.8 = 460), a 9:16 one by height (470 * 9 / 16, rounded to 264).
 */
const stageOf = (aspect: Aspect, width: number, height: number) => ({
  frame: frameOf(aspect, { width: 400, height: 800 }),
  photo: { width, height },
});

test.each([
  ['4:5', 3000, 4000, [368, 460], [0, 125, 3000, 3750]],
  ['1.91:1', 4000, 3000, [368, 193], [0, 451, 4000, 2098]],
  ['9:16', 4000, 3000, [264, 470], [1157, 0, 1685, 3000]],
] as const)('an untouched photo is cut to %s from its middle', (aspect, width, height, frame, area) => {
  const stage = stageOf(aspect, width, height);
  expect(Object.values(stage.frame)).toEqual(frame);
  expect(Object.values(cropAreaOf(stage, centred(stage).now))).toEqual(area);
});

test.each([
  ['a zoom keeps the centre', 0, 0, 2, [750, 1250, 1500, 1500]],
  ['it stops at four', 0, 0, 9, [1125, 1625, 750, 750]],
  ['and at one', 0, 0, 0.2, [0, 500, 3000, 3000]],
  ['a drag never uncovers the frame', 900, -900, 1, [0, 1000, 3000, 3000]],
])('%s', (_, dx, dy, factor, area) => {
  const stage = stageOf('1:1', 3000, 4000);
  // A drag of 900 is held to `tx` 0 in `now`, while `panX` keeps the full 900 until `atRest`
  // starts a new base.
  const held = moved(centred(stage), stage, dx, dy, factor);
  expect(Object.values(cropAreaOf(stage, held.now))).toEqual(area);
  // The next touch goes on from there.
  expect(moved(atRest(held.now), stage, 0, 0, 1).now.ty).toBeCloseTo(held.now.ty);
});

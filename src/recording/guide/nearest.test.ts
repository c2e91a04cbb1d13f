/*
 * Checks the tree search against a plain look at every segment, and which of two equally near
 * points it returns.
 */
import { boxesAround, nearestPoint, type Segment } from './nearest';

const lineOf = (segs: Segment[]) => ({ segs, boxes: boxesAround(segs) });

test('on a tangled line the tree finds the point that a look at every segment finds', () => {
  let seed = 7;
  const random = () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;
  const segs: Segment[] = [];
  let [x, y, s0] = [0, 0, 0];
  for (let i = 0; i < 700; i++) {
    const [bx, by] = [x + random() * 90 - 45, y + random() * 90 - 45];
    const len = Math.hypot(bx - x, by - y);
    segs.push({ ax: x, ay: y, bx, by, s0, len });
    [x, y, s0] = [bx, by, s0 + len];
  }
  const line = lineOf(segs);
  // A segment alone makes a tree of one leaf, where no box can be passed over: that is the
  // yardstick for the big tree.
  const lines = segs.map((seg) => lineOf([seg]));

  for (let i = 0; i < 300; i++) {
    const [atX, atY] = [random() * 2000 - 1000, random() * 2000 - 1000];
    const from = random() * s0;
    const windowed = (fromS: number, toS: number) => toS >= from && fromS <= from + 800;
    for (const near of [undefined, windowed]) {
      const each = lines.flatMap((one) => nearestPoint(one, atX, atY, near) ?? []);
      // On a tie `<` keeps the earlier segment, the same rule as in `nearestPoint`.
      expect(nearestPoint(line, atX, atY, near)).toEqual(
        each.reduce((best, one) => (one.d < best.d ? one : best)),
      );
    }
  }
});

test('there and back on the same line, the way there comes first', () => {
  const there = Array.from({ length: 40 }, (_, i) => ({ ax: i, ay: 0, bx: i + 1, by: 0, s0: i, len: 1 }));
  const back = there.map((_, i) => ({ ax: 40 - i, ay: 0, bx: 39 - i, by: 0, s0: 40 + i, len: 1 }));
  // The way back passes the same spot at s = 72.5, also 3 m away; the lower segment index decides
  // for 7.5.
  expect(nearestPoint(lineOf([...there, ...back]), 7.5, 3)).toEqual({ d: 3, s: 7.5, x: 7.5, y: 0 });
});

/*
 * Checks the thinning of long lines from both sides: that enough points go, and that those which
 * matter stay. One test grows a track in portions, the others straighten a finished route. The
 * tracks are computed, so each expected point can be named by its index.
 */
import { planeAround } from './place';
import { growingLine, type LinePoint, straightened } from './track';

test('a track that grows all day stays short enough to draw, with its start, its breaks and its last stretch', () => {
  const track: LinePoint[] = Array.from({ length: 50_000 }, (_, i) => ({
    lat: i,
    lng: 0,
    ...(i === 777 && { brk: 'pause' }),
  }));
  const grow = growingLine();
  // 800 points have passed and 200 are recent; that is below the limit, so none is dropped yet.
  expect(grow(track.slice(0, 1000))).toEqual(track.slice(0, 1000));
  let line: readonly LinePoint[] = [];
  for (let from = 1000; from < track.length; from += 490) line = grow(track.slice(from, from + 490));

  expect(line.length).toBeGreaterThan(1500);
  expect(line.length).toBeLessThanOrEqual(3000);
  expect(line).toEqual(expect.arrayContaining([track[0], track[777]]));
  expect(line.slice(-200)).toEqual(track.slice(-200));
  // What stays depends on a point's index, not on the size of the portions, so one call must give
  // the same line as many.
  expect(growingLine()(track)).toEqual(line); // as after a return to the screen
});

test('one broken number leaves the line to follow as it was', () => {
  const [from, to] = [
    { lat: 55.1, lng: 60 },
    { lat: 55.2, lng: 60 },
  ];
  // Such a short line is only filtered, so its two good points come back unchanged.
  expect(straightened([from, { lat: 5512, lng: 60 }, to])).toEqual([from, to]);
});

test('a route of 100 000 points loses those that hardly bend it, and neither a hairpin nor a break', () => {
  const { from, to } = planeAround({ lat: 55, lng: 60 });
  // Winding there, the same way back, and on behind a pause.
  const place = (i: number) =>
    from({ x: i < 50_000 ? i : 100_000 - i, y: 40 * Math.sin(Math.min(i, 100_000 - i) / 60) });
  const route: LinePoint[] = Array.from({ length: 100_000 }, (_, i) => ({
    ...place(i),
    ...(i === 70_001 && { brk: 'pause' }),
  }));
  const line = straightened(route);
  expect(line.length).toBeLessThan(10_000);
  expect(line).toEqual(expect.arrayContaining([route[70_000], route[70_001], route.at(-1)]));

  // Works by identity: straightened returns the very objects it was given, so each finds its place
  // in the route.
  const rank = new Map(route.map((point, i) => [point, i]));
  let worst = 0;
  for (let n = 1; n < line.length; n++) {
    const [a, b] = [to(line[n - 1]!), to(line[n]!)];
    const [dx, dy] = [b.x - a.x, b.y - a.y];
    // Every seventh point of the route is measured against the chord that replaced its stretch.
    for (let i = rank.get(line[n - 1]!)!; i <= rank.get(line[n]!)!; i += 7) {
      const p = to(route[i]!);
      const along = ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy);
      // Held to the chord's ends. Against an endless line, a hairpin that was cut off would seem
      // to lie close by.
      const near = Math.min(1, Math.max(0, along));
      worst = Math.max(worst, Math.hypot(p.x - a.x - near * dx, p.y - a.y - near * dy));
    }
  }
  expect(worst).toBeLessThan(3);
});

// The valley as a whole: everything that the maps show of it.
import { type Field, fieldOver, type Line, type Point, VALLEY } from './field';
import { cover, type Ground } from './ground';
import { LAKES, PEAKS, PLACES, TRAILS } from './names';
import { findPeaks, type Peak } from './peaks';
import { build, type House, type Place, settle } from './places';
import { connect, type Road } from './roads';
import { apart, type Area, areasAbove, lengthOf, rounded, simplify } from './trace';
import { letWaterRun, VALLEY_DAMS, VALLEY_LAKES, type Water } from './water';

export type Valley = {
  land: Field;
  water: Water;
  places: Place[];
  peaks: Peak[];
  roads: Road[];
  ground: Ground;
  built: Built[];
  spots: Spot[];
};
/** Streets, houses, and the ground that they cover. */
export type Built = { streets: Line[]; houses: House[]; area: Area[] };

/**
 * The order of the steps matters: the water digs lakes and flattens plains in `land` itself, so
 * towns, peaks, roads and ground cover all have to be worked out on the changed heights.
 */
export function drawValley(land: Field): Valley {
  const water = letWaterRun(land, { basins: VALLEY_LAKES, dams: VALLEY_DAMS, spring: 0.7 });
  // Sorted in a copy, so `water.lakes` keeps its order. The largest lake without a name gets the
  // first one; ponds already named after their dam are passed over.
  const nameless = [...water.lakes].sort((a, b) => b.size - a.size).filter((lake) => !lake.name);
  nameless.forEach((lake, i) => (lake.name = LAKES[i]));
  const places = settle(land, water, PLACES);
  const peaks = findPeaks(land);
  peaks.forEach((peak, i) => (peak.name = PEAKS[i]));
  const roads = connect(land, water, places, peaks).all;
  // The filter makes a new list, so sorting leaves `roads` in order, yet the entries are shared
  // and the names show up there too. There must be at least as many trails as names, or the next
  // line throws.
  const trails = roads
    .filter(({ kind }) => kind === 'trail')
    .sort((a, b) => lengthOf(b.line) - lengthOf(a.line));
  TRAILS.forEach((name, i) => (trails[i].name = name));
  const ground = cover(land, fieldOver(VALLEY, 2, 8), places, water);
  const drivable = roads.filter(({ kind }) => kind === 'highway' || kind === 'road' || kind === 'lane');
  const built = places.map((place) => {
    const { streets, houses } = build(
      place,
      drivable.map(({ line }) => line),
      land,
      water,
    );
    return { streets, houses, area: builtArea(place, streets) };
  });
  return { land, water, places, peaks, roads, ground, built, spots: findSpots(roads, water) };
}

/** The ground within 70 m of a street. */
function builtArea({ at, reach }: Place, streets: Line[]): Area[] {
  const cell = 20;
  // The square is 3.4 times `reach` wide, with the place in its middle: a reach of 500 m gives 85
  // cells a side.
  const cells = Math.ceil((reach * 3.4) / cell);
  const near: Field = {
    x: at[0] - (cells * cell) / 2,
    y: at[1] - (cells * cell) / 2,
    cell,
    width: cells,
    height: cells,
    at: new Float32Array(cells * cells),
  };
  for (const [x, y] of streets.flat()) {
    const column = Math.round((x - near.x) / cell - 0.5);
    const row = Math.round((y - near.y) / cell - 0.5);
    // Four cells each way are enough: the centre of a fifth is at least 90 m off, where the value
    // below would be 0 or less.
    for (let r = Math.max(0, row - 4); r <= Math.min(cells - 1, row + 4); r++) {
      for (let c = Math.max(0, column - 4); c <= Math.min(cells - 1, column + 4); c++) {
        const off = Math.hypot(near.x + (c + 0.5) * cell - x, near.y + (r + 0.5) * cell - y);
        const i = r * cells + c;
        near.at[i] = Math.max(near.at[i], 1 - off / 90);
      }
    }
  }
  // 1 - off / 90 is above 0.2 up to 72 m from a street point. Patches and holes under 8000 square
  // metres are dropped.
  return areasAbove(near, 0.2, 8000).map((rings) => rings.map((ring) => simplify(rounded(ring, 1), 5)));
}

/** What a rider wants to know of: where a track fords a river, and where a spring is by the way. */
export type Spot = { kind: 'ford' | 'spring'; at: Point };

function findSpots(roads: Road[], water: Water): Spot[] {
  const spots: Spot[] = [];
  const add = (kind: Spot['kind'], at: Point, room: number) => {
    // The first spot found keeps its place, and a spot of either kind holds off a newcomer within
    // `room` metres.
    if (!spots.some((spot) => apart(spot.at, at) < room)) spots.push({ kind, at });
  };
  const cell = 200;
  // One number for each 200 m square: (46200, 36300) gives 231 and 181, so 2310181.
  const keyOf = ([x, y]: Point) => Math.floor(x / cell) * 10_000 + Math.floor(y / cell);
  const ways = new Map<number, [Point, Point][]>();
  for (const { kind, line } of roads) {
    if (kind !== 'track' && kind !== 'trail') continue;
    for (let i = 1; i < line.length; i++) {
      const piece: [Point, Point] = [line[i - 1], line[i]];
      // The set keeps a piece with both ends in one square from being filed there twice.
      for (const key of new Set(piece.map(keyOf))) ways.set(key, [...(ways.get(key) ?? []), piece]);
    }
  }
  for (const { line, drained } of water.stretches) {
    if (drained < 1.5) {
      // Stretches run downstream, so the first point is the upper end.
      const near = ways.get(keyOf(line[0]))?.some(([at]) => apart(at, line[0]) < 150);
      if (near) add('spring', line[0], 1800);
    }
    if (drained < 8 || drained > 160) continue;
    for (let i = 1; i < line.length; i++) {
      for (const [a, b] of ways.get(keyOf(line[i])) ?? []) {
        const at = crossing(line[i - 1], line[i], a, b);
        if (at) add('ford', at, 500);
      }
    }
  }
  return spots;
}

/** Where two straight pieces cross. */
function crossing(a: Point, b: Point, c: Point, d: Point): Point | null {
  // Zero when the pieces are parallel or one has no length. With a (0, 0), b (4, 0), c (1, -1) and
  // d (1, 3) it is 16, `s` and `t` are both 0.25, and the crossing is (1, 0).
  const across = (b[0] - a[0]) * (d[1] - c[1]) - (b[1] - a[1]) * (d[0] - c[0]);
  if (!across) return null;
  const s = ((c[0] - a[0]) * (d[1] - c[1]) - (c[1] - a[1]) * (d[0] - c[0])) / across;
  const t = ((c[0] - a[0]) * (b[1] - a[1]) - (c[1] - a[1]) * (b[0] - a[0])) / across;
  return s >= 0 && s <= 1 && t >= 0 && t <= 1 ? [a[0] + s * (b[0] - a[0]), a[1] + s * (b[1] - a[1])] : null;
}

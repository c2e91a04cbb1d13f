// The valley as a whole: everything that the maps show of it.
import { type Field, fieldOver, type Line, VALLEY } from './field';
import { cover, type Ground } from './ground';
import { LAKES, PEAKS, PLACES } from './names';
import { findPeaks, type Peak } from './peaks';
import { build, type House, type Place, settle } from './places';
import { connect, type Road } from './roads';
import { type Area, areasAbove, rounded, simplify } from './trace';
import { letWaterRun, VALLEY_DAMS, VALLEY_LAKES, type Water } from './water';

export type Valley = {
  land: Field;
  water: Water;
  places: Place[];
  peaks: Peak[];
  roads: Road[];
  ground: Ground;
  built: Built[];
};
/** Streets, houses, and the ground that they cover. */
export type Built = { streets: Line[]; houses: House[]; area: Area[] };

export function drawValley(land: Field): Valley {
  const water = letWaterRun(land, { basins: VALLEY_LAKES, dams: VALLEY_DAMS, spring: 0.7 });
  const nameless = [...water.lakes].sort((a, b) => b.size - a.size).filter((lake) => !lake.name);
  nameless.forEach((lake, i) => (lake.name = LAKES[i]));
  const places = settle(land, water, PLACES);
  const peaks = findPeaks(land);
  peaks.forEach((peak, i) => (peak.name = PEAKS[i]));
  const roads = connect(land, water, places, peaks).all;
  const ground = cover(land, fieldOver(VALLEY, 2, 8), places, water);
  const drivable = roads.filter(({ kind }) => kind === 'highway' || kind === 'road' || kind === 'lane');
  const built = places.map((place) => {
    const { streets, houses } = build(place, drivable.map(({ line }) => line), land, water);
    return { streets, houses, area: builtArea(place, streets) };
  });
  return { land, water, places, peaks, roads, ground, built };
}

/** The ground within 70 m of a street. */
function builtArea({ at, reach }: Place, streets: Line[]): Area[] {
  const cell = 20;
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
    for (let r = Math.max(0, row - 4); r <= Math.min(cells - 1, row + 4); r++) {
      for (let c = Math.max(0, column - 4); c <= Math.min(cells - 1, column + 4); c++) {
        const off = Math.hypot(near.x + (c + 0.5) * cell - x, near.y + (r + 0.5) * cell - y);
        const i = r * cells + c;
        near.at[i] = Math.max(near.at[i], 1 - off / 90);
      }
    }
  }
  return areasAbove(near, 0.2, 8000).map((rings) => rings.map((ring) => simplify(rounded(ring, 1), 5)));
}

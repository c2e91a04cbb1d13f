// Where the valley lies, and fields of numbers over it.
//
// All drawing happens on a plane: metres from the north-west corner of the valley, x to the east, y to the south.
// One cell of the finest field is one pixel of a map tile of zoom 12, so that pictures need no resampling.

const PIXELS = 256 * 2 ** 12; // around the globe at zoom 12
const LATITUDE = 55.12; // where the plane's metres are true
/** A pixel of zoom 12 on the ground, in metres: 21.9. */
export const CELL = (40_075_016.68 / PIXELS) * Math.cos((LATITUDE * Math.PI) / 180);

/**
 * Parts of the map, in tiles of zoom 12: the valley, drawn in every detail, what lies around it, and the country, drawn
 * from afar only.
 */
export const VALLEY = { x: 2724, y: 1288, columns: 12, rows: 10 };
export const AROUND = { x: 2720, y: 1280, columns: 24, rows: 32 };
export const COUNTRY = { x: 168 * 16, y: 79 * 16, columns: 5 * 16, rows: 4 * 16 };

export type Point = [x: number, y: number];
export type Line = Point[];

export function toLngLat([x, y]: Point): [lng: number, lat: number] {
  const east = (VALLEY.x * 256 + x / CELL) / PIXELS;
  const south = (VALLEY.y * 256 + y / CELL) / PIXELS;
  return [east * 360 - 180, (Math.atan(Math.sinh(Math.PI * (1 - 2 * south))) * 180) / Math.PI];
}

/** What is drawn at a zoom. */
export const drawnAt = (zoom: number) => (zoom < 9 ? COUNTRY : zoom < 11 ? AROUND : VALLEY);

/** West, south, east and north of some tiles, in degrees. */
export function cornersOf(tiles: typeof VALLEY): [number, number, number, number] {
  const corner = (x: number, y: number) =>
    toLngLat([(x - VALLEY.x) * 256 * CELL, (y - VALLEY.y) * 256 * CELL]);
  const [west, north] = corner(tiles.x, tiles.y);
  const [east, south] = corner(tiles.x + tiles.columns, tiles.y + tiles.rows);
  // A hair inside: renderers take a tile that only touches the edge for one that has to be there.
  const hair = 0.00001;
  return [west + hair, south + hair, east - hair, north - hair];
}

/** Numbers on a grid. The value of cell (0, 0) stands at its middle. */
export type Field = {
  /** The corner of the grid and the size of a cell, in metres. */
  x: number;
  y: number;
  cell: number;
  width: number;
  height: number;
  at: Float32Array;
};

/** A field over tiles of zoom 12 with `margin` cells on each side. `coarse` is how many finest cells make one. */
export function fieldOver(tiles: typeof VALLEY, coarse: number, margin = 0): Field {
  const cell = CELL * coarse;
  const width = (tiles.columns * 256) / coarse + 2 * margin;
  const height = (tiles.rows * 256) / coarse + 2 * margin;
  return {
    x: (tiles.x - VALLEY.x) * 256 * CELL - margin * cell,
    y: (tiles.y - VALLEY.y) * 256 * CELL - margin * cell,
    cell,
    width,
    height,
    at: new Float32Array(width * height),
  };
}

export const like = (field: Field): Field => ({ ...field, at: new Float32Array(field.at.length) });

/** Fills a field from a function of the place. */
export function fill(field: Field, value: (x: number, y: number, index: number) => number): Field {
  for (let row = 0, i = 0; row < field.height; row++) {
    const y = field.y + (row + 0.5) * field.cell;
    for (let column = 0; column < field.width; column++, i++) {
      field.at[i] = value(field.x + (column + 0.5) * field.cell, y, i);
    }
  }
  return field;
}

export const clamp = (value: number, low: number, high: number) =>
  value < low ? low : value > high ? high : value;
export const mix = (a: number, b: number, share: number) => a + (b - a) * share;
/** 0 below `from`, 1 above `to`, smooth between. */
export function step(from: number, to: number, value: number): number {
  const t = clamp((value - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
}

/** The index of the cell that holds a place; places outside belong to the nearest cell. */
export function cellAt(field: Field, x: number, y: number): number {
  const column = clamp(Math.floor((x - field.x) / field.cell), 0, field.width - 1);
  const row = clamp(Math.floor((y - field.y) / field.cell), 0, field.height - 1);
  return row * field.width + column;
}
export const middleOf = (field: Field, index: number): Point => [
  field.x + ((index % field.width) + 0.5) * field.cell,
  field.y + (Math.floor(index / field.width) + 0.5) * field.cell,
];

/** The value at a place, straight between cells. */
export function sample(field: Field, x: number, y: number): number {
  const column = clamp((x - field.x) / field.cell - 0.5, 0, field.width - 1.001);
  const row = clamp((y - field.y) / field.cell - 0.5, 0, field.height - 1.001);
  const c = Math.floor(column);
  const r = Math.floor(row);
  const i = r * field.width + c;
  const { at, width } = field;
  return mix(mix(at[i], at[i + 1], column - c), mix(at[i + width], at[i + width + 1], column - c), row - r);
}

/** The value at a place on a smooth surface through the cells: no creases where a coarse field is refined. */
export function sampleSmooth(field: Field, x: number, y: number): number {
  const column = clamp((x - field.x) / field.cell - 0.5, 1, field.width - 2.001);
  const row = clamp((y - field.y) / field.cell - 0.5, 1, field.height - 2.001);
  const c = Math.floor(column);
  const r = Math.floor(row);
  const [a, b, d, e] = weights(column - c);
  const [f, g, h, k] = weights(row - r);
  const { at, width } = field;
  const i = r * width + c;
  const across = (j: number) => a * at[j - 1] + b * at[j] + d * at[j + 1] + e * at[j + 2];
  return f * across(i - width) + g * across(i) + h * across(i + width) + k * across(i + 2 * width);
}
const weights = (t: number) => [
  ((1 - t) * (1 - t) * (1 - t)) / 6,
  (3 * t * t * t - 6 * t * t + 4) / 6,
  (-3 * t * t * t + 3 * t * t + 3 * t + 1) / 6,
  (t * t * t) / 6,
];

/** Averages each cell with its neighbours, `times` over. */
export function blur(field: Field, times = 1): Field {
  const { at, width, height } = field;
  const next = new Float32Array(at.length);
  for (; times > 0; times--) {
    for (let i = 0; i < at.length; i++) {
      const column = i % width;
      next[i] = (at[column > 0 ? i - 1 : i] + 2 * at[i] + at[column < width - 1 ? i + 1 : i]) / 4;
    }
    for (let i = 0; i < at.length; i++) {
      const up = i >= width ? i - width : i;
      const down = i < (height - 1) * width ? i + width : i;
      at[i] = (next[up] + 2 * next[i] + next[down]) / 4;
    }
  }
  return field;
}

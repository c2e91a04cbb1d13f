// Lines and outlines drawn from fields, and their smoothing.
import { type Field, type Line, type Point } from './field';

/**
 * The lines along which the field has exactly this value, the higher ground on their right hand. A line ends at the
 * field's edge or comes back to its own beginning.
 */
export function linesAt({ at, width, height, cell, x, y }: Field, level: number): Line[] {
  // A line enters a square of four cells through one edge and leaves through another. Edge 2i joins cell i to its
  // right neighbour, edge 2i + 1 to the one below.
  const next = new Map<number, number>();
  const entered = new Set<number>();
  const join = (from: number, to: number) => {
    next.set(from, to);
    entered.add(to);
  };
  for (let row = 0; row < height - 1; row++) {
    for (let i = row * width; i < (row + 1) * width - 1; i++) {
      const a = at[i] > level;
      const b = at[i + 1] > level;
      const c = at[i + 1 + width] > level;
      const d = at[i + width] > level;
      if (a === b && b === c && c === d) continue;
      const top = 2 * i;
      const right = 2 * (i + 1) + 1;
      const bottom = 2 * (i + width);
      const left = 2 * i + 1;
      const corners = (a ? 8 : 0) + (b ? 4 : 0) + (c ? 2 : 0) + (d ? 1 : 0);
      const edges = [top, right, bottom, left];
      if (corners === 10 || corners === 5) {
        // Two corners across from each other: the middle decides whether they belong together.
        const together = at[i] + at[i + 1] + at[i + width] + at[i + 1 + width] > 4 * level;
        for (const way of SADDLES[`${corners}${together ? 'together' : 'apart'}`])
          join(edges[way[0]], edges[way[1]]);
        continue;
      }
      const way = WAYS[corners];
      join(edges[way[0]], edges[way[1]]);
    }
  }

  const place = (edge: number): Point => {
    const i = edge >> 1;
    const j = edge & 1 ? i + width : i + 1;
    const share = at[i] === at[j] ? 0.5 : (level - at[i]) / (at[j] - at[i]);
    const column = i % width;
    const row = Math.floor(i / width);
    return [
      x + (column + 0.5 + (edge & 1 ? 0 : share)) * cell,
      y + (row + 0.5 + (edge & 1 ? share : 0)) * cell,
    ];
  };
  const walk = (start: number): Line => {
    const line = [place(start)];
    for (let edge = next.get(start); edge !== undefined; edge = next.get(edge)) {
      line.push(place(edge));
      next.delete(start);
      start = edge;
    }
    return line;
  };
  const lines: Line[] = [];
  for (const edge of [...next.keys()]) if (next.has(edge) && !entered.has(edge)) lines.push(walk(edge));
  for (const edge of [...next.keys()]) if (next.has(edge)) lines.push(walk(edge));
  return lines;
}
/** By which corners are high (top left 8, top right 4, bottom right 2, bottom left 1): through which edges. */
const WAYS: Record<number, [number, number]> = {
  1: [3, 2],
  2: [2, 1],
  3: [3, 1],
  4: [1, 0],
  6: [2, 0],
  7: [3, 0],
  8: [0, 3],
  9: [0, 2],
  11: [0, 1],
  12: [1, 3],
  13: [1, 2],
  14: [2, 3],
};

const SADDLES: Record<string, [number, number][]> = {
  '10together': [
    [0, 1],
    [2, 3],
  ],
  '10apart': [
    [0, 3],
    [2, 1],
  ],
  '5together': [
    [3, 0],
    [1, 2],
  ],
  '5apart': [
    [1, 0],
    [3, 2],
  ],
};

/** The outline first, then its holes. */
export type Area = Line[];

/** The areas where the field is above the level. */
export function areasAbove(field: Field, level: number, smallest = 0): Area[] {
  // A low frame closes the areas that reach the field's edge.
  const framed: Field = {
    ...field,
    x: field.x - field.cell,
    y: field.y - field.cell,
    width: field.width + 2,
    height: field.height + 2,
    at: new Float32Array((field.width + 2) * (field.height + 2)).fill(level - 1),
  };
  for (let row = 0; row < field.height; row++) {
    framed.at.set(
      field.at.subarray(row * field.width, (row + 1) * field.width),
      (row + 1) * framed.width + 1,
    );
  }
  const rings = linesAt(framed, level).map((line) => ({ line, size: sizeOf(line), box: boxOf(line) }));
  const outlines = rings.filter(({ size }) => size > smallest).sort((a, b) => a.size - b.size);
  const areas = new Map(outlines.map((outline) => [outline, [outline.line]]));
  for (const hole of rings) {
    if (hole.size > -smallest) continue;
    const [px, py] = hole.line[0];
    const owner = outlines.find(
      ({ line, size, box }) =>
        size > -hole.size &&
        px >= box[0] &&
        px <= box[2] &&
        py >= box[1] &&
        py <= box[3] &&
        holds(line, hole.line[0]),
    );
    if (owner) areas.get(owner)!.push(hole.line);
  }
  return [...areas.values()];
}

/** The area inside a ring in square metres; negative when it runs the other way round. */
export function sizeOf(ring: Line): number {
  let sum = 0;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++) {
    sum += ring[j][0] * ring[i][1] - ring[i][0] * ring[j][1];
  }
  return sum / 2;
}

export function boxOf(line: Line): [number, number, number, number] {
  const box: [number, number, number, number] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const [x, y] of line) {
    box[0] = Math.min(box[0], x);
    box[1] = Math.min(box[1], y);
    box[2] = Math.max(box[2], x);
    box[3] = Math.max(box[3], y);
  }
  return box;
}

export function holds(ring: Line, [x, y]: Point): boolean {
  let inside = false;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++) {
    const [ax, ay] = ring[i];
    const [bx, by] = ring[j];
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) inside = !inside;
  }
  return inside;
}

export const apart = (a: Point, b: Point) => Math.hypot(a[0] - b[0], a[1] - b[1]);
export function lengthOf(line: Line): number {
  let length = 0;
  for (let i = 1; i < line.length; i++) length += apart(line[i - 1], line[i]);
  return length;
}
export const isRing = (line: Line) => line.length > 3 && apart(line[0], line[line.length - 1]) < 0.01;

/** Leaves out the points that lie within `tolerance` metres of the line without them. */
export function simplify(line: Line, tolerance: number): Line {
  if (line.length < 3) return line;
  const keep = new Uint8Array(line.length);
  keep[0] = keep[line.length - 1] = 1;
  const spans: [number, number][] = [[0, line.length - 1]];
  // A ring begins and ends in one point: its far side has to stay.
  if (isRing(line)) {
    const half = line.length >> 1;
    keep[half] = 1;
    spans.splice(0, 1, [0, half], [half, line.length - 1]);
  }
  for (let span = spans.pop(); span; span = spans.pop()) {
    const [from, to] = span;
    const [ax, ay] = line[from];
    const dx = line[to][0] - ax;
    const dy = line[to][1] - ay;
    const long = dx * dx + dy * dy || 1;
    let worst = tolerance * tolerance;
    let at = -1;
    for (let i = from + 1; i < to; i++) {
      const px = line[i][0] - ax;
      const py = line[i][1] - ay;
      const t = Math.min(1, Math.max(0, (px * dx + py * dy) / long));
      const off = (px - t * dx) ** 2 + (py - t * dy) ** 2;
      if (off > worst) {
        worst = off;
        at = i;
      }
    }
    if (at < 0) continue;
    keep[at] = 1;
    spans.push([from, at], [at, to]);
  }
  return line.filter((_, i) => keep[i]);
}

/** Cuts the corners off, `times` over. The ends stay where they are. */
export function rounded(line: Line, times = 2): Line {
  const ring = isRing(line);
  for (; times > 0 && line.length > 2; times--) {
    const next: Line = ring ? [] : [line[0]];
    for (let i = 1; i < line.length; i++) {
      const [ax, ay] = line[i - 1];
      const [bx, by] = line[i];
      next.push(
        [ax * 0.75 + bx * 0.25, ay * 0.75 + by * 0.25],
        [ax * 0.25 + bx * 0.75, ay * 0.25 + by * 0.75],
      );
    }
    next.push(ring ? next[0] : line[line.length - 1]);
    line = next;
  }
  return line;
}

/** Moves every point to the middle of its neighbours, `times` over. Their number and the ends stay. */
export function relaxed(line: Line, times: number): Line {
  for (; times > 0; times--) {
    line = line.map((point, i) =>
      i === 0 || i === line.length - 1
        ? point
        : [
            (line[i - 1][0] + 2 * point[0] + line[i + 1][0]) / 4,
            (line[i - 1][1] + 2 * point[1] + line[i + 1][1]) / 4,
          ],
    );
  }
  return line;
}

// Roads, tracks and trails: each the least trouble on the way, as those who made them found it.
import {
  blur,
  cellAt,
  type Field,
  fieldOver,
  fill,
  like,
  type Line,
  middleOf,
  type Point,
  sample,
  VALLEY,
} from './field';
import { Lowest } from './flow';
import { dice, hash, noise } from './noise';
import { type Peak } from './peaks';
import { type Place } from './places';
import { apart, relaxed, rounded, simplify } from './trace';
import { type Water } from './water';

export type RoadKind = 'rail' | 'highway' | 'road' | 'lane' | 'track' | 'trail';
export type Road = { kind: RoadKind; line: Line; name?: string };

/**
 * How steep a way may be before it is worth going round (per cent), how little it cares for the shortest line, how far
 * it sways (metres), and how evenly it is drawn.
 */
const MANNERS: Record<RoadKind, { steep: number; wander: number; sway: number; even: number }> = {
  rail: { steep: 1.6, wander: 0, sway: 0, even: 14 },
  highway: { steep: 3.5, wander: 0, sway: 0, even: 7 },
  road: { steep: 5, wander: 0.2, sway: 8, even: 4 },
  lane: { steep: 7, wander: 0.5, sway: 14, even: 3 },
  track: { steep: 10, wander: 2, sway: 24, even: 2 },
  trail: { steep: 20, wander: 3, sway: 34, even: 1 },
};

export class Roads {
  readonly all: Road[] = [];
  /** Where a road passes through a cell. */
  private passes = new Map<number, Point>();

  /** `trouble`: what a way through a cell costs besides its length; Infinity where none can lead. */
  constructor(
    private land: Field,
    private trouble: Float32Array,
  ) {}

  /** Leads a way from a place to the nearest road, or to another place along roads where they help. */
  lead(kind: RoadKind, from: Point, to?: Point): boolean {
    const { land, trouble, passes } = this;
    const { width, cell, at } = land;
    const start = cellAt(land, ...from);
    const goal = to && cellAt(land, ...to);
    if (goal === undefined && passes.has(start)) return false;
    const { steep, wander } = MANNERS[kind];
    const cost = new Map([[start, 0]]);
    const before = new Map<number, number>();
    const done = new Set<number>();
    const queue = new Lowest(1 << 21);
    queue.push(start, 0);
    let end = -1;
    while (queue.size > 0) {
      const i = queue.pop();
      if (done.has(i)) continue;
      done.add(i);
      if (goal === undefined ? passes.has(i) : i === goal) {
        end = i;
        break;
      }
      const column = i % width;
      for (const [dx, dy] of MOVES) {
        const j = i + dy * width + dx;
        if (column + dx < 0 || column + dx >= width || j < 0 || j >= at.length || trouble[j] === Infinity)
          continue;
        const run = Math.hypot(dx, dy) * cell;
        const grade = (Math.abs(at[j] - at[i]) / run) * 100;
        const known = kind !== 'rail' && passes.has(j) && passes.has(i) ? (kind === 'trail' ? 0.6 : 0.3) : 1;
        const stray = known === 1 ? 1 + wander * hash(j, kind.length, 3) : 1;
        // Snow lies long above 700 m: whoever keeps a road open avoids it.
        const high = wander < 1 ? 1 + (Math.max(0, at[j] - 700) / 110) ** 2 : 1;
        const whole = cost.get(i)! + run * known * stray * high * (1 + (grade / steep) ** 2) * trouble[j];
        if (whole >= (cost.get(j) ?? Infinity)) continue;
        cost.set(j, whole);
        before.set(j, i);
        // Towards a goal, cells on the far side of the start need not be looked at.
        const left = goal === undefined ? 0 : 0.3 * apart(middleOf(land, j), middleOf(land, goal));
        queue.push(j, whole + left);
      }
    }
    if (end < 0) return false;
    const cells = [end];
    while (cells[0] !== start) cells.unshift(before.get(cells[0])!);
    this.lay(kind, cells, from, to);
    return true;
  }

  /** Builds the parts of a way where there is no road yet. */
  private lay(kind: RoadKind, cells: number[], from: Point, to?: Point) {
    const { land, passes } = this;
    const { even, sway: size } = MANNERS[kind];
    let run: number[] = [];
    const close = () => {
      if (run.length > 1) {
        let line = run.map((i) => middleOf(land, i));
        const meet = (i: number) => (kind === 'rail' ? undefined : passes.get(i));
        line[0] = meet(run[0]) ?? (run[0] === cells[0] ? from : line[0]);
        const last = run[run.length - 1];
        line[line.length - 1] =
          meet(last) ?? (to && last === cells[cells.length - 1] ? to : line[line.length - 1]);
        line = relaxed(rounded(line, 1), even);
        line = simplify(rounded(sway(line, size, this.all.length), 2), 1.5);
        this.all.push({ kind, line });
        if (kind !== 'rail') this.remember(line);
      }
      run = [];
    };
    cells.forEach((i, n) => {
      run.push(i);
      // Two cells of a road in a row: the way goes on along it.
      if (kind !== 'rail' && n > 0 && passes.has(i)) {
        if (run.length === 2 && passes.has(run[0])) run = [];
        else close();
        run = [i];
      }
    });
    close();
  }

  private remember(line: Line) {
    for (let i = 0; i < line.length; i++) {
      const next = line[Math.min(i + 1, line.length - 1)];
      const parts = Math.ceil(apart(line[i], next) / 40) || 1;
      for (let part = 0; part < parts; part++) {
        const point: Point = [
          line[i][0] + ((next[0] - line[i][0]) * part) / parts,
          line[i][1] + ((next[1] - line[i][1]) * part) / parts,
        ];
        const cell = cellAt(this.land, ...point);
        const known = this.passes.get(cell);
        const middle = middleOf(this.land, cell);
        if (!known || apart(point, middle) < apart(known, middle)) this.passes.set(cell, point);
      }
    }
  }

  isNear(point: Point): boolean {
    return this.passes.has(cellAt(this.land, ...point));
  }
}

/** To the neighbours, and as a knight moves: roads are not bound to eight directions. */
const MOVES = [-2, -1, 0, 1, 2]
  .flatMap((dx) => [-2, -1, 0, 1, 2].map((dy) => [dx, dy]))
  .filter(([dx, dy]) => Math.max(Math.abs(dx), Math.abs(dy)) === 1 || Math.abs(dx) + Math.abs(dy) === 3);

/** Small bends to both sides, none at the ends. */
function sway(line: Line, size: number, seed: number): Line {
  if (!size) return line;
  const fine: Line = [];
  for (let i = 1; i < line.length; i++) {
    const parts = Math.max(1, Math.round(apart(line[i - 1], line[i]) / 25));
    for (let part = 0; part < parts; part++) {
      fine.push([
        line[i - 1][0] + ((line[i][0] - line[i - 1][0]) * part) / parts,
        line[i - 1][1] + ((line[i][1] - line[i - 1][1]) * part) / parts,
      ]);
    }
  }
  fine.push(line[line.length - 1]);
  return fine.map((point, i) => {
    const end = Math.min(i, fine.length - 1 - i);
    if (end === 0) return point;
    const [ax, ay] = fine[i - 1];
    const [bx, by] = fine[i + 1];
    const long = Math.hypot(bx - ax, by - ay) || 1;
    const off = size * Math.min(1, end / 6) * (noise(i / 6, seed, 95) + 0.3 * noise(i / 2.6, seed, 96));
    return [point[0] - ((by - ay) / long) * off, point[1] + ((bx - ax) / long) * off];
  });
}

/** Where the large roads leave the valley: in the west, north, east and south. */
export const EXITS: Point[] = [
  [-1000, 33_000],
  [47_500, -1000],
  [68_200, 41_000],
  [41_500, 57_000],
];

/** The whole network, from the railway down to the trails along the ridges. */
export function connect(land: Field, water: Water, places: Place[], peaks: Peak[]): Roads {
  // Cuttings and banks even out what is small.
  const coarse = blur(
    fill(fieldOver(VALLEY, 4, 16), (x, y) => sample(land, x, y)),
    3,
  );
  const trouble = fill(like(coarse), (x, y) => {
    const wet = [-30, 30].some((dx) => [-30, 30].some((dy) => water.wet[cellAt(land, x + dx, y + dy)]));
    return wet ? Infinity : sample(water.plain, x, y) < 0.7 ? 3 : 1;
  });
  const roads = new Roads(coarse, trouble.at);
  const [lowTown, highTown] = places;
  const [west, north, east, south] = EXITS;

  roads.lead('rail', south, east);
  roads.lead('highway', west, east);
  roads.lead('highway', north);
  roads.lead('highway', south);
  roads.lead('road', lowTown.at);
  roads.lead('road', highTown.at);
  roads.lead('road', highTown.at, [18_000, -1000]);
  for (const place of places.slice(2)) roads.lead(place.people > 700 ? 'road' : 'lane', place.at);

  // Forest tracks: from the network to wherever wood was cut, and over the saddles into the next valley.
  const random = dice(21);
  const clearings: Point[] = [];
  for (let y = 1500; y < 55_000; y += 2300) {
    for (let x = 1500; x < 66_000; x += 2300) {
      const at: Point = [x + 1900 * (random() - 0.5), y + 1900 * (random() - 0.5)];
      if (sample(land, ...at) > 950 || water.wet[cellAt(land, ...at)]) continue;
      clearings.push(at);
    }
  }
  for (const at of clearings) roads.lead('track', at);
  for (const at of clearings) {
    const next = clearings.filter((other) => other !== at && apart(other, at) < 4500);
    if (next.length && random() < 0.4) roads.lead('track', at, next[Math.floor(random() * next.length)]);
  }

  // Trails: up to every summit, along the ridges from summit to summit, and for the fun of it.
  for (const { at } of peaks) roads.lead('trail', at);
  for (const { at } of peaks) {
    const next = peaks.filter((other) => other.at[1] > at[1] && apart(other.at, at) < 6500);
    if (next.length) roads.lead('trail', at, next[0].at);
  }
  for (let n = 0; n < 620; n++) {
    // Most of them within an evening's ride of a town.
    const home = random() < 0.6 ? [lowTown, highTown][n % 2].at : null;
    const away = 2000 + 9000 * random();
    const way = 6.28 * random();
    const at: Point = home
      ? [home[0] + away * Math.cos(way), home[1] + away * Math.sin(way)]
      : [1000 + 65_000 * random(), 1000 + 54_000 * random()];
    const turn = 6.28 * random();
    const far = 900 + 2600 * random();
    const to: Point = [at[0] + far * Math.cos(turn), at[1] + far * Math.sin(turn)];
    // Where the ground is dull nobody makes a trail.
    if (Math.abs(sample(land, ...at) - sample(land, ...to)) < 45) continue;
    if (roads.lead('trail', at) && roads.lead('trail', to)) roads.lead('trail', at, to);
  }
  return roads;
}

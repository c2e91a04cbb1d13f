// Where people settled: on flat ground by the water, a few kilometres from each other.
import { cellAt, clamp, type Field, type Line, type Point, sample } from './field';
import { dice, hash, noise } from './noise';
import { apart } from './trace';
import { type Water } from './water';

export type Place = {
  kind: 'town' | 'village' | 'hamlet';
  name: string;
  at: Point;
  /** How far the houses reach, in metres. */
  reach: number;
  people: number;
};

/** The two towns stand below the ponds of their works. */
export const TOWNS: Omit<Place, 'name'>[] = [
  { kind: 'town', at: [45_300, 37_500], reach: 1900, people: 38_400 },
  { kind: 'town', at: [15_000, 28_500], reach: 1300, people: 16_900 },
];

/**
 * Collects possible sites along rivers and lakes, then takes them from the best down. Names go out
 * in order, the first two to the towns, and settling stops when they run out.
 */
export function settle(land: Field, water: Water, names: string[]): Place[] {
  const places: Place[] = TOWNS.map((town, i) => ({ ...town, name: names[i] }));
  // One sequence serves the sides, the worth and the sizes. An extra draw, or a changed filter
  // before one, moves or resizes what comes after.
  const random = dice(7);
  const sites: { at: Point; worth: number }[] = [];
  const consider = (x: number, y: number, bonus: number) => {
    if (x < 1500 || y < 1500 || x > 65_500 || y > 54_500) return;
    if (water.wet[cellAt(land, x, y)] || sample(water.plain, x, y) < 0.8) return;
    let low = Infinity;
    let high = -Infinity;
    // Eight directions, 45 degrees apart, on a circle of 400 m.
    for (let angle = 0; angle < 6.2; angle += 0.785) {
      const height = sample(land, x + 400 * Math.cos(angle), y + 400 * Math.sin(angle));
      low = Math.min(low, height);
      high = Math.max(high, height);
    }
    const height = sample(land, x, y);
    if (high - low > 55 || height > 720) return;
    // With a bonus of 2, 25 m between high and low and a height of 400 m, the worth is 2 - 1 - 1
    // plus a draw from 0 to 1.
    sites.push({ at: [x, y], worth: bonus - (high - low) / 25 - height / 400 + random() });
  };
  for (const { line, drained } of water.stretches) {
    if (drained < 5) continue;
    for (let i = 10; i < line.length; i += 25) {
      const side = random() < 0.5 ? 1 : -1;
      const [ax, ay] = line[i - 1];
      const [bx, by] = line[i];
      // Two equal points would give a length of 0; the 1 avoids dividing by it.
      const long = Math.hypot(bx - ax, by - ay) || 1;
      // Steps sideways from the river, further for a larger one: a drained value of 60 gives about
      // 450 m.
      const off = side * (200 + 60 * drained ** 0.35);
      consider(bx - ((by - ay) / long) * off, by + ((bx - ax) / long) * off, Math.min(2, drained / 60));
    }
  }
  for (const { area, size } of water.lakes) {
    if (size < 1e6) continue;
    for (let i = 0; i < area[0].length; i += 12) {
      const [x, y] = area[0][i];
      // Tries all four sides without knowing where the water is; consider throws out those that
      // land in it.
      for (const [dx, dy] of [
        [350, 0],
        [-350, 0],
        [0, 350],
        [0, -350],
      ])
        consider(x + dx, y + dy, 1.5);
    }
  }
  sites.sort((a, b) => b.worth - a.worth);
  for (const { at } of sites) {
    if (places.length === names.length) break;
    // Denser in the plain than in the mountains.
    const room = at[0] > 40_000 ? 5200 : 6400;
    // The reach of the settled place counts too: in the east, a town reaching 1900 m keeps others
    // 7100 m away.
    if (places.some((place) => apart(place.at, at) < room + place.reach)) continue;
    const large = random();
    // The cube favours small places: a draw of 0.5 gives 340 people, a village with a reach of 475
    // m.
    const people = Math.round(40 + 2400 * large ** 3);
    places.push({
      kind: people > 250 ? 'village' : 'hamlet',
      name: names[places.length],
      at,
      reach: clamp(16 * Math.sqrt(people) + 180, 250, 900),
      people,
    });
  }
  return places;
}

export type House = { at: Point; turn: number; long: number; wide: number; floors: number };

/** Streets beside the road that passes through a place, and houses along them. */
export function build(
  place: Place,
  roads: Line[],
  land: Field,
  water: Water,
): { streets: Line[]; houses: House[] } {
  const [cx, cy] = place.at;
  const turn = directionAt(place.at, roads);
  const town = place.kind === 'town';
  const seed = Math.round(cx + cy);
  const dry = (x: number, y: number) => {
    const i = cellAt(land, x, y);
    return !water.wet[i] && water.plain.at[i] > 0.75;
  };
  const fits = (x: number, y: number) => {
    const off = Math.hypot(x - cx, y - cy) / place.reach;
    // Noise moves the limit in and out, so the outline of the place is ragged and not a circle.
    const edge = 0.85 + 0.9 * noise(x / 700, y / 700, seed);
    const slope =
      Math.abs(sample(land, x + 60, y) - sample(land, x - 60, y)) +
      Math.abs(sample(land, x, y + 60) - sample(land, x, y - 60));
    return off < edge && slope < 26 && dry(x, y);
  };
  // Streets run along the road in rows, gently bent, with lanes across.
  const bend = (along: number, across: number): Point => {
    const off = across + 90 * noise(along / 900, across / 1500, seed + 1);
    return [
      cx + along * Math.cos(turn) - off * Math.sin(turn),
      cy + along * Math.sin(turn) + off * Math.cos(turn),
    ];
  };
  const streets: Line[] = [];
  // Walks in steps of 20 m and cuts the street wherever a point does not fit. Runs of five points
  // or fewer are dropped. The last close is needed to keep a street that fits to its end.
  const runs = (point: (step: number) => Point, from: number, to: number) => {
    let run: Line = [];
    const close = () => {
      if (run.length > 5) streets.push(run);
      run = [];
    };
    for (let at = from; at <= to; at += 20) {
      const [x, y] = point(at);
      if (fits(x, y)) run.push([x, y]);
      else close();
    }
    close();
  };
  const reach = place.reach * 1.3;
  const rows = town ? 130 : 115;
  const wide = town ? reach : Math.min(reach, 110 + place.reach * 0.35);
  // Starts at a whole multiple of rows, so one row has offset 0. A village reaching 500 m has wide
  // 285 and rows at -230, -115, 0, 115 and 230.
  for (let across = -Math.floor(wide / rows) * rows; across <= wide; across += rows) {
    runs((along) => bend(along, across), -reach, reach);
  }
  const lanes = town ? 260 : 330;
  for (let along = -Math.floor(reach / lanes) * lanes; along <= reach; along += lanes) {
    const shift = town ? 0 : 60 * noise(along, 1.5, seed);
    runs(
      (across) => bend(along + shift, across),
      -Math.floor(wide / rows) * rows,
      Math.floor(wide / rows) * rows,
    );
  }

  const houses: House[] = [];
  const taken = new Set<number>();
  for (const street of streets) {
    for (let i = 1; i < street.length; i++) {
      const [ax, ay] = street[i - 1];
      const [bx, by] = street[i];
      const way = Math.atan2(by - ay, bx - ax);
      for (const side of [-1, 1]) {
        // Depends on position and side alone, so houses come out the same on each run. The same
        // number later sets a small house's distance from the street and its length.
        const chance = hash(i, Math.round(ax + ay), side);
        const centre = town && Math.hypot(bx - cx, by - cy) < place.reach * 0.4;
        if (chance > (centre ? 0.45 : 0.8)) continue;
        const off = side * (centre ? 34 : 22 + 6 * chance);
        const x = bx - Math.sin(way) * off;
        const y = by + Math.cos(way) * off;
        // Numbers a square of 19 m, or 45 m in a town's centre. The first house to claim it wins,
        // which keeps houses from piling up where streets meet.
        const lot = Math.round(x / (centre ? 45 : 19)) * 100_003 + Math.round(y / (centre ? 45 : 19));
        if (taken.has(lot) || !dry(x, y)) continue;
        taken.add(lot);
        houses.push(
          centre
            ? { at: [x, y], turn: way, long: 48, wide: 13, floors: 5 }
            : { at: [x, y], turn: way, long: 9 + 5 * chance, wide: 8, floors: 1 },
        );
      }
    }
  }
  return { streets, houses };
}

function directionAt(at: Point, lines: Line[]): number {
  let nearest = Infinity;
  let turn = 0;
  for (const line of lines) {
    // Starts at 4 to take the direction over four segments, which evens out small kinks. Without a
    // line that long, the turn stays 0.
    for (let i = 4; i < line.length; i++) {
      const off = apart(line[i], at);
      if (off >= nearest) continue;
      nearest = off;
      turn = Math.atan2(line[i][1] - line[i - 4][1], line[i][0] - line[i - 4][0]);
    }
  }
  return turn;
}

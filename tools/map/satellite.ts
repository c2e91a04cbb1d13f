// The same land as a photograph from above.
import { type Page } from '@playwright/test';

import { type Tile } from './archive';
import { beyondValley, type Country } from './country';
import { blur, CELL, cellAt, clamp, type Field, like, type Line, mix, sample, step, VALLEY } from './field';
import { type Ground } from './ground';
import { hash, noise, rough } from './noise';
import { pack, SIDE, type Stroke } from './pictures';
import { type RoadKind } from './roads';
import { tilesOf } from './tiles';
import { boxOf } from './trace';
import { type Valley } from './valley';

type Colour = [red: number, green: number, blue: number];
const blend = (a: Colour, b: Colour, share: number): Colour => [
  mix(a[0], b[0], share),
  mix(a[1], b[1], share),
  mix(a[2], b[2], share),
];

const SPRUCE: Colour = [36, 52, 38];
const BIRCH: Colour = [74, 92, 48];
const GRASS: Colour = [118, 126, 74];
const HAY: Colour = [156, 148, 98];
const STONE: Colour = [146, 142, 134];
const TUNDRA: Colour = [112, 108, 78];
const BOG: Colour = [96, 94, 62];
const DEEP: Colour = [18, 38, 50];
const SHALLOW: Colour = [38, 62, 62];
const YARD: Colour = [142, 136, 112];
const FIELDS: Colour[] = [
  [160, 146, 98],
  [112, 130, 72],
  [178, 164, 112],
  [136, 118, 84],
  [130, 138, 78],
  [146, 152, 92],
];

/** Lasting light from the north-west, as on the map: the other way round hills look like hollows. */
function light(land: Field, x: number, y: number, reach: number): number {
  // Rise per metre, taken across twice the reach: with a reach of 25, a difference of 5 m between
  // the two samples gives 0.1.
  const east = (sample(land, x + reach, y) - sample(land, x - reach, y)) / (2 * reach);
  const south = (sample(land, x, y + reach) - sample(land, x, y - reach)) / (2 * reach);
  // Rows run southwards, so ground that climbs to the east and south faces the light. Slopes of
  // 0.1 both ways give 1.3; the limits keep steep sides from turning black or white.
  return clamp(1 + 1.5 * (east + south), 0.45, 1.45);
}

/**
 * Only the valley's scene has `yards`. `wet` is read in `shoot`, not in `colourAt`, which colours
 * dry ground alone.
 */
type Scene = { ground: Ground; land: Field; wet: Field; yards?: Field };

/** The colour of the ground at a place. `grain` is the size of a pixel in metres: finer pictures show more. */
function colourAt({ ground, land, yards }: Scene, x: number, y: number, grain: number): Colour {
  // Added to the masks of wood, bare rock and bog so that their edges fray. These patterns are 45
  // m and 14 m in scale and would be lost in pixels of 60 m.
  const ragged = grain < 60 ? 0.12 * noise(x / 45, y / 45, 601) + 0.06 * noise(x / 14, y / 14, 602) : 0;
  const speck = hash(Math.floor(x / grain), Math.floor(y / grain), 603) - 0.5;
  const wood = sample(ground.wood, x, y) + ragged;
  let colour: Colour;
  // Rock goes before farmland, and meadow takes what is left. Yards, bog and trees are then
  // blended over the result in that order, so trees cover all the others.
  if (sample(ground.bare, x, y) + ragged > 0) {
    colour = blend(TUNDRA, STONE, clamp(0.5 + 1.6 * rough(x / 260, y / 260, 611, 3) + 0.4 * speck, 0, 1));
  } else if (sample(ground.farm, x, y) > 0) {
    // Fields are long and lie side by side; each has its own crop, and the plough leaves lines.
    const along = x * 0.82 + y * 0.57 + 200 * noise(x / 3000, y / 3000, 621);
    // The two axes are turned together, and 0.82 and 0.57 make nearly a unit vector, so the sizes
    // below are still roughly metres.
    const across = y * 0.82 - x * 0.57;
    const row = Math.floor(across / 270);
    // Fields are 640 m long in strips 270 m wide. The hash of the strip shifts where they begin,
    // so their ends do not line up from strip to strip.
    const field = Math.floor(along / 640 + hash(row, 0, 622));
    const crop = FIELDS[Math.floor(hash(field, row, 623) * FIELDS.length)];
    const line = grain < 12 ? 5 * Math.sin(across / 3.5) : 0;
    colour = [crop[0] + line, crop[1] + line, crop[2] + line];
  } else colour = blend(GRASS, HAY, clamp(0.4 + rough(x / 420, y / 420, 631, 3) + 0.25 * speck, 0, 1));
  // Yards fall from 1 to 0 over 80 m, so the garden colour is at full strength up to about 40 m
  // from the street.
  const lived = yards ? step(0, 0.5, sample(yards, x, y)) : 0;
  if (lived > 0)
    colour = blend(colour, blend(YARD, GRASS, clamp(0.4 + noise(x / 40, y / 40, 635) + speck, 0, 1)), lived);
  if (sample(ground.bog, x, y) + ragged > 0) colour = blend(colour, BOG, 0.7);

  const trees = step(-0.02, 0.06, wood);
  if (trees > 0) {
    const leaves = clamp(0.35 + 1.5 * rough(x / 1100, y / 1100, 641, 4), 0, 1);
    // Single crowns show only below 12 m a pixel. In coarser pictures `speck` alone remains:
    // crowns from 0.2 to 0.8, hence a brightness from about 0.89 to 1.11.
    const crowns = grain < 12 ? 0.5 + 0.9 * noise(x / 9, y / 9, 642) + 0.5 * speck : 0.5 + 0.6 * speck;
    const tree = blend(SPRUCE, BIRCH, clamp(leaves * 0.8 + 0.25 * (crowns - 0.5), 0, 1));
    const bright = 0.82 + 0.36 * crowns;
    colour = blend(colour, [tree[0] * bright, tree[1] * bright, tree[2] * bright], trees);
  }
  // The slope is measured over at least one pixel, or coarse pictures would pick up bumps they
  // cannot show.
  const sun = light(land, x, y, Math.max(25, grain)) * (1 + 0.07 * speck);
  return [colour[0] * sun, colour[1] * sun, colour[2] * sun];
}

/**
 * Widths are in metres; `shoot` turns them into pixels.
 */
const ROADS: Record<RoadKind, { color: string; width: number }> = {
  rail: { color: '#8d867c', width: 7 },
  highway: { color: '#9a9992', width: 13 },
  road: { color: '#a39f92', width: 8 },
  lane: { color: '#b8aa88', width: 6 },
  track: { color: '#a8966c', width: 4 },
  trail: { color: '#9c8a62', width: 2 },
};

/** Everything with an edge: water, roads, roofs. */
function strokesOf(valley: Valley, country: Country) {
  // `from` is the first zoom at which a stroke is drawn.
  const all: { line: Line; color: string; width: number; from: number }[] = [];
  for (const { line, drained } of valley.water.stretches) {
    all.push({ line, color: '#2b4a50', width: 2.2 * drained ** 0.45, from: 10 });
  }
  for (const { line, drained } of country.water.stretches) {
    // A stream of the country counts only if it lies wholly outside the valley, which brings its
    // own water.
    if (line.every((at) => beyondValley(at) > 0))
      all.push({ line, color: '#2b4a50', width: 3 * drained ** 0.45, from: 6 });
  }
  for (const { streets, houses } of valley.built) {
    for (const line of streets) all.push({ line, color: '#b5ab96', width: 6, from: 11 });
    // A roof is one short, thick stroke: half the length to each side of the middle, along the
    // turn of the house, and as wide as the house.
    houses.forEach(({ at: [x, y], turn, long, wide }, i) => {
      const [dx, dy] = [(Math.cos(turn) * long) / 2, (Math.sin(turn) * long) / 2];
      const color = ['#8d8f93', '#a56a52', '#6f7f8f', '#b9b4a8', '#7d6a5c'][i % 5];
      all.push({
        line: [
          [x - dx, y - dy],
          [x + dx, y + dy],
        ],
        color,
        width: wide,
        from: 13,
      });
    });
  }
  for (const { kind, line } of valley.roads)
    all.push({ line, ...ROADS[kind], from: kind === 'highway' ? 9 : 10 });
  return all.map((stroke) => ({ ...stroke, box: boxOf(stroke.line) }));
}

/** The usual trade between looks and size. */
const QUALITY = 0.4;

/**
 * Strokes and blurred water are prepared once and shared by all tiles. What comes back is `take`
 * itself, with `woods` attached to it.
 */
export function photographer(page: Page, valley: Valley, country: Country, countryLand: Field) {
  const strokes = strokesOf(valley, country);
  // Turns the marks of wet cells into a soft field. It works on a copy, so the water's own array
  // stays as it was.
  const wetness = (land: Field, wet: Uint8Array) => blur({ ...land, at: Float32Array.from(wet) });
  const near: Scene = { ...valley, wet: wetness(valley.land, valley.water.wet), yards: yardsOf(valley) };
  const far: Scene = {
    ground: country.ground,
    land: countryLand,
    wet: wetness(countryLand, country.water.wet),
  };
  async function shoot(z: number, x: number, y: number): Promise<Tile> {
    // Metres to a pixel: CELL at zoom 12, twice that at 11, a quarter of it at 14.
    const grain = CELL * 2 ** (12 - z);
    const size = SIDE * grain;
    // Tiles are counted across the whole world, but the fields start at the valley's north-west
    // corner, so that corner is subtracted.
    const west = x * size - VALLEY.x * SIDE * CELL;
    const north = y * size - VALLEY.y * SIDE * CELL;
    const pixels = new Uint8ClampedArray(SIDE * SIDE * 4);
    for (let i = 0; i < SIDE * SIDE; i++) {
      const px = west + ((i % SIDE) + 0.5) * grain;
      const py = north + (Math.floor(i / SIDE) + 0.5) * grain;
      const scene = beyondValley([px, py]) < 0 ? near : far;
      const wet = step(0.4, 0.6, sample(scene.wet, px, py));
      // Under full water the ground would be covered anyway, so its costly colour is not worked
      // out.
      let colour: Colour = wet < 1 ? colourAt(scene, px, py, grain) : DEEP;
      if (wet > 0) {
        const shoal = clamp(0.25 + 0.5 * noise(px / 700, py / 700, 651), 0, 1);
        colour = blend(colour, blend(DEEP, SHALLOW, shoal), wet);
      }
      // Sunlit colours can pass 255, as 178 × 1.45 does; the clamped array cuts them off.
      pixels.set([...colour, 255], i * 4);
    }
    const seen: Stroke[] = strokes
      .filter(
        ({ box, from }) =>
          z >= from && box[0] < west + size && box[2] > west && box[1] < north + size && box[3] > north,
      )
      .map(({ line, color, width }) => ({
        color,
        width: width / grain,
        points: line.flatMap(([lx, ly]) => [(lx - west) / grain, (ly - north) / grain]),
      }));
    return { z, x, y, data: await pack(page, pixels, QUALITY, seen) };
  }

  async function take(area: typeof VALLEY, zooms: number[]): Promise<Tile[]> {
    const tiles: Tile[] = [];
    for (const z of zooms) for (const { x, y } of tilesOf(area, z)) tiles.push(await shoot(z, x, y));
    return tiles;
  }
  /** Nothing but trees. */
  const woods = () => {
    const pixels = new Uint8ClampedArray(SIDE * SIDE * 4);
    for (let i = 0; i < SIDE * SIDE; i++) {
      const bright = 0.85 + 0.3 * hash(i, 0, 661);
      pixels.set([...SPRUCE.map((value, n) => mix(value, BIRCH[n], 0.3) * bright), 255], i * 4);
    }
    return pack(page, pixels, QUALITY);
  };
  return Object.assign(take, { woods });
}

/** Where people have their gardens: 1 by the street, 0 from 80 m on. */
function yardsOf({ built, ground }: Valley): Field {
  const yards = like(ground.wood);
  for (const [x, y] of built.flatMap(({ streets }) => streets.flat())) {
    // Cells where streets come close keep the larger value, so the order of streets does not
    // matter. The corners of the square lie beyond 80 m and give negative values, which `max`
    // drops.
    for (let dy = -80; dy <= 80; dy += yards.cell) {
      for (let dx = -80; dx <= 80; dx += yards.cell) {
        const i = cellAt(yards, x + dx, y + dy);
        yards.at[i] = Math.max(yards.at[i], 1 - Math.hypot(dx, dy) / 80);
      }
    }
  }
  return yards;
}

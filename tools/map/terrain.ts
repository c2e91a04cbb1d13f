// The shape of the land: long ridges from north-east to south-west, a wide valley between them, lakes in the plain to
// the east. Drawn roughly by hand, then worn down by its own rivers, each time on a finer grid.
import {
  blur,
  clamp,
  COUNTRY,
  type Field,
  fieldOver,
  fill,
  like,
  mix,
  sampleSmooth,
  step,
  VALLEY,
} from './field';
import { erode } from './flow';
import { noise, rough } from './noise';

/** Distance across the ridges (km, to the east) and along them (km, to the south), from the middle of the valley. */
export function alongRidges(x: number, y: number): [across: number, along: number] {
  const east = x / 1000 - 37;
  const south = y / 1000 - 28;
  return [east * 0.93 + south * 0.37, south * 0.93 - east * 0.37];
}

/** Hard rock stands out as crests. 0 in the valleys, 1 on a crest. */
function crest(across: number, along: number): number {
  const bent = across + 6 * noise(along / 30, across / 50, 11) + 2.2 * rough(along / 9, across / 9, 12, 3);
  const wave = Math.abs(noise(bent / 15, along / 55, 13)) * 2.6;
  return Math.max(0, 1 - wave) ** 1.3;
}

/** How fast the land rises, in metres an age. */
function uplift(x: number, y: number): number {
  const [across, along] = alongRidges(x, y);
  // Mountains from 95 km west of the valley to its middle, and a last low chain before the plain.
  const mountains = step(9, -7, across) * (0.3 + 0.7 * step(-150, -45, across));
  const lastChain = Math.exp(-(((across - 13 - 2 * noise(along / 30, 3, 21)) / 2.2) ** 2));
  const gaps = clamp(0.6 + 1.3 * noise(along / 14, 7, 22), 0, 1);
  const peaks = clamp(0.75 + 1.1 * rough(along / 15, across / 12, 23, 2), 0.1, 1.5);
  const lakeland = step(8, 20, across) * 5 * Math.max(0, rough(x / 6500, y / 6500, 24, 3) + 0.1);
  return 1 + 3 * mountains + 9 * mountains * crest(across, along) * peaks + 7 * lastChain * gaps + lakeland;
}

function firstLand(x: number, y: number): number {
  const [across] = alongRidges(x, y);
  const base = mix(240, 400, step(60, -25, across)) - 130 * step(-40, -190, across);
  return base + 8 * uplift(x, y) + 25 * rough(x / 9000, y / 9000, 31, 5);
}

const softness = (land: Field) => fill(like(land), (x, y) => 1.1 - 0.5 * crest(...alongRidges(x, y))).at;

/** The same land on a finer grid, with some roughness that the coarse one could not hold. */
const refine = (from: Field, to: Field, size: number, height: number, seed: number) =>
  fill(to, (x, y) => sampleSmooth(from, x, y) + height * rough(x / size, y / size, seed, 3));

function wear(land: Field, ages: number, { rise, strength, creep }: Wear): Field {
  const soft = softness(land);
  const rising = fill(like(land), (x, y) => rise * uplift(x, y)).at;
  const { at, width } = land;
  for (let age = 0; age < ages; age++) {
    for (let i = width; i < at.length - width; i++) {
      if (i % width !== 0 && i % width !== width - 1) at[i] += rising[i];
    }
    erode(land, strength, soft);
    const soil = blur({ ...land, at: Float32Array.from(at) }).at;
    for (let i = 0; i < at.length; i++) at[i] = mix(at[i], soil[i], creep);
  }
  return land;
}
/** `rise`: how much of the uplift counts. `strength`: how fast rivers cut. `creep`: how fast soil evens out slopes. */
type Wear = { rise: number; strength: number; creep: number };

export function makeCountry(): Field {
  const sketch = wear(fill(fieldOver(COUNTRY, 32), firstLand), 60, { rise: 1, strength: 150, creep: 0.1 });
  return wear(refine(sketch, fieldOver(COUNTRY, 16), 2500, 25, 51), 12, {
    rise: 1,
    strength: 150,
    creep: 0.1,
  });
}

export function makeValley(country: Field): Field {
  let land = refine(country, fieldOver(VALLEY, 4, 16), 900, 30, 61);
  wear(land, 14, { rise: 0.2, strength: 60, creep: 0.2 });
  land = wear(refine(land, fieldOver(VALLEY, 2, 32), 350, 10, 71), 5, { rise: 0, strength: 20, creep: 0.3 });
  land = wear(refine(land, fieldOver(VALLEY, 1, 64), 140, 4, 81), 1, { rise: 0, strength: 10, creep: 0.3 });
  return bend(land);
}

/** Water that runs from cell to cell cuts valleys in eight directions only. Bending the land hides it. */
export function bend(land: Field): Field {
  const right = land.x + land.width * land.cell;
  const bottom = land.y + land.height * land.cell;
  return fill(like(land), (x, y) => {
    // At the edges the land has to meet the country around.
    const share = step(0, 4000, Math.min(x - land.x, right - x, y - land.y, bottom - y));
    const shift = (seed: number) =>
      share * (300 * noise(x / 2400, y / 2400, seed) + 75 * noise(x / 650, y / 650, seed + 1));
    return sampleSmooth(land, x + shift(501), y + shift(511));
  });
}

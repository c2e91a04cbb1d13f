// The country around the valley, as far as one sees it from afar: rivers, lakes, woods, towns and the roads between.
import {
  CELL,
  cellAt,
  clamp,
  COUNTRY,
  type Field,
  fieldOver,
  fill,
  like,
  type Point,
  sample,
  VALLEY,
} from './field';
import { cover, type Ground } from './ground';
import { CITIES } from './names';
import { dice } from './noise';
import { type Place } from './places';
import { EXITS, type Road, Roads } from './roads';
import { alongRidges } from './terrain';
import { apart } from './trace';
import { letWaterRun, type Water } from './water';

export type Country = { water: Water; places: Place[]; roads: Road[]; ground: Ground };

const SIZE: Point = [VALLEY.columns * 256 * CELL, VALLEY.rows * 256 * CELL];
/** How far a place is outside the valley, in metres; negative inside. */
export const beyondValley = ([x, y]: Point) => Math.max(-x, x - SIZE[0], -y, y - SIZE[1]);

export function drawCountry(land: Field): Country {
  const random = dice(5);
  // Lakes are thrown in kilometres over a box slightly smaller than the country (about 448 by
  // 358), then dropped within 7 km of the valley. The cube keeps most of them short: a throw of
  // 0.5 gives 2.2, the longest come near 6.6.
  const basins = Array.from({ length: 130 }, () => ({
    x: COUNTRY_BOX[0] / 1000 + random() * 440,
    y: COUNTRY_BOX[1] / 1000 + random() * 350,
    long: 1.6 + 5 * random() ** 3,
    turn: 360 * random(),
    deep: 30,
  })).filter(({ x, y }) => {
    const [across] = alongRidges(x * 1000, y * 1000);
    return across > 14 && beyondValley([x * 1000, y * 1000]) > 7000;
  });
  const water = letWaterRun(land, { basins, spring: 60 });
  const places = settleCities(land, water);

  const coarse = fill(fieldOver(COUNTRY, 32), (x, y) => sample(land, x, y));
  // Infinity bars the valley, a strip of 300 m around it and all wet cells. `wet` is indexed by
  // the cells of `land`, not by those of the coarse field.
  const trouble = fill(like(coarse), (x, y) =>
    beyondValley([x, y]) < 300 || water.wet[cellAt(land, x, y)] ? Infinity : 1,
  );
  // An exit may lie within the barred strip, so its own cell is opened again before the roads get
  // the costs.
  for (const exit of EXITS) trouble.at[cellAt(coarse, ...exit)] = 1;
  const roads = new Roads(coarse, trouble.at);
  for (const exit of EXITS) {
    // Sorts a copy: `places` has to stay in order of size for the steps below.
    const [next] = [...places].sort((a, b) => apart(a.at, exit) - apart(b.at, exit));
    roads.lead('highway', exit, next.at);
  }
  for (const { at } of places) roads.lead('highway', at);
  // The nine largest towns each get a link to the largest town, not the nearest, that lies 40 to
  // 110 km away.
  for (const { at } of places.slice(0, 9)) {
    const far = places.filter((other) => apart(other.at, at) > 40_000 && apart(other.at, at) < 110_000);
    if (far.length) roads.lead('highway', at, far[0].at);
  }

  const ground = cover(land, like(fieldOver(COUNTRY, 16)), places);
  for (const field of Object.values(ground)) {
    // The valley brings its own woods. One cell overlaps, so that no gap shows between the two.
    fill(field, (x, y, i) => (beyondValley([x, y]) < -field.cell ? -1 : field.at[i]));
  }
  return { water, places, roads: roads.all, ground };
}

/**
 * Only the corner is used, about 201 km west and 134 km north of the valley's; without a margin
 * the cell size does not change it.
 */
const { x, y } = fieldOver(COUNTRY, 16);
const COUNTRY_BOX = [x, y];

function settleCities(land: Field, water: Water): Place[] {
  const random = dice(9);
  // Takes points 6, 18, 30 and so on of each larger river, so a stretch of fewer than seven points
  // offers none. Chance adds up to 2 to the worth, as much as a hundredfold larger drained area
  // does.
  const sites = water.stretches
    .filter(({ drained }) => drained > 250)
    .flatMap(({ line, drained }) =>
      line.filter((_, i) => i % 12 === 6).map((at) => ({ at, worth: 2 * random() + Math.log10(drained) })),
    )
    .filter(({ at }) => beyondValley(at) > 14_000 && sample(land, ...at) < 600)
    .sort((a, b) => b.worth - a.worth);
  const places: Place[] = [];
  // The best site wins and shuts out others within 34 km. If the sites run out first, there are
  // fewer towns than names.
  for (const { at } of sites) {
    if (places.length === CITIES.length) break;
    if (places.some((place) => apart(place.at, at) < 34_000)) continue;
    // Size falls with rank: 420,000 for the first, 189,300 for the second, and never below 9000.
    // The towns therefore come out largest first, which drawCountry relies on.
    const people = Math.round(clamp(420_000 / (places.length + 1) ** 1.15, 9000, 420_000) / 100) * 100;
    // The town stands 900 m south of the river point it was found by. The largest reaches about
    // 9.1 km, the smallest possible 1.3 km.
    places.push({
      kind: 'town',
      name: CITIES[places.length],
      at: [at[0], at[1] + 900],
      reach: 14 * Math.sqrt(people),
      people,
    });
  }
  return places;
}

// What the vector archives hold: layers and properties as the styles know them.
import { type Country, beyondValley } from './country';
import { type Field, type Line, type Point, toLngLat } from './field';
import { type Ground } from './ground';
import { RIVERS } from './names';
import { type House, type Place } from './places';
import { type RoadKind } from './roads';
import {
  type Area,
  apart,
  areasAbove,
  holds,
  isRing,
  lengthOf,
  linesAt,
  relaxed,
  rounded,
  simplify,
  sizeOf,
} from './trace';
import { type Valley } from './valley';
import { type Stretch, type Water } from './water';

type Properties = Record<string, string | number>;
/**
 * Coordinates are in degrees by the time a feature exists. Smoothing, simplifying and measuring
 * use metres, so they have to happen before point, line or area is called.
 */
export type Feature = {
  type: 'Feature';
  properties: Properties;
  geometry:
    | { type: 'Point'; coordinates: number[] }
    | { type: 'LineString'; coordinates: number[][] }
    | { type: 'Polygon'; coordinates: number[][][] };
};
/** Features that show from one zoom to another. Several groups may fill the same layer. */
export type Group = { layer: string; from: number; to?: number; features: Feature[] };

const point = (at: Point, properties: Properties): Feature => ({
  type: 'Feature',
  properties,
  geometry: { type: 'Point', coordinates: toLngLat(at) },
});
const line = (way: Line, properties: Properties): Feature => ({
  type: 'Feature',
  properties,
  geometry: { type: 'LineString', coordinates: way.map(toLngLat) },
});
/**
 * The first ring is the outer edge and any further rings are holes, as GeoJSON reads a polygon.
 */
const area = (rings: Area, properties: Properties): Feature => ({
  type: 'Feature',
  properties,
  geometry: { type: 'Polygon', coordinates: rings.map((ring) => ring.map(toLngLat)) },
});

/**
 * The valley's ground is traced twice from the same fields, coarse up to zoom 9 and fine from 10.
 * Move one bound without the other and some zoom shows the valley twice or not at all.
 */
export function mapLayers(valley: Valley, country: Country): Group[] {
  return [
    // From afar only what is large: the valley must not look busier than the country around it.
    ...groundLayers(valley.ground, { from: 6, to: 9, smallest: 900_000, tolerance: 40 }),
    ...groundLayers(valley.ground, { from: 10, smallest: 25_000, tolerance: 9 }),
    ...groundLayers(country.ground, { from: 6, to: 10, smallest: 900_000, tolerance: 90 }),
    ...waterLayers(valley.water, country.water),
    ...builtLayers(valley),
    ...roadLayers(valley, country),
    ...placeLayers(valley, country),
  ];
}

/**
 * smallest is an area in square metres, tolerance a distance in metres.
 */
type Detail = { from: number; to?: number; smallest: number; tolerance: number };

function groundLayers(ground: Ground, { from, to, smallest, tolerance }: Detail): Group[] {
  // Traces the field at 0, the level where each kind of ground begins. The outer ring stays
  // whatever its size, while holes no larger than smallest are dropped and so filled. Math.abs
  // makes the test independent of the sign that sizeOf gives a hole.
  const of = (field: Field, name: string) =>
    areasAbove(field, 0, smallest).map((rings) =>
      area(
        rings
          .filter((ring, i) => i === 0 || Math.abs(sizeOf(ring)) > smallest)
          .map((ring) => rounded(simplify(rounded(ring, 1), tolerance), 1)),
        { class: name },
      ),
    );
  // The farm field can be positive only where wood is below 0.08, so farmland may reach a little
  // way under the wood's edge. Bog comes only from a call that starts above zoom 9, and then from
  // 11, whatever its own start.
  return [
    { layer: 'landcover', from, to, features: of(ground.farm, 'farmland') },
    { layer: 'landcover', from, to, features: of(ground.bare, 'rock') },
    { layer: 'landcover', from, to, features: of(ground.wood, 'wood') },
    ...(from > 9 ? [{ layer: 'landcover', from: 11, to, features: of(ground.bog, 'wetland') }] : []),
  ];
}

function waterLayers({ lakes, stretches }: Water, around: Water): Group[] {
  // The longest rivers get the first names; a river has one name on all its stretches.
  const longest = new Map<number, number>();
  // A river ranks by the largest value on any of its stretches: with 5, 40 and 90 it counts as 90.
  for (const { river, drained } of stretches) longest.set(river, Math.max(drained, longest.get(river) ?? 0));
  // With more rivers than names, RIVERS[i] is undefined for the smallest ones, and their features
  // get no name property.
  const names = new Map(
    [...longest].sort((a, b) => b[1] - a[1]).map(([river], i) => [river, RIVERS[i]] as const),
  );
  const river = (drained: number) => (drained > 12 ? 'river' : 'stream');
  // The lower bound is included and the upper is not, so the calls below with 60, 12, 3 and 0 put
  // no stretch in two groups: 12 falls in 12 to 60. Width grows slowly with the drained value: 3
  // gives 4 m, 12 gives 7 m and 60 gives 14 m.
  const flowing = (least: number, most: number) =>
    stretches
      .filter(({ drained }) => drained >= least && drained < most)
      .map((stretch) =>
        line(simplify(rounded(stretch.line, 1), 2), {
          class: river(stretch.drained),
          // How wide it is, in metres.
          width: Math.round(2.2 * stretch.drained ** 0.45),
          ...(names.get(stretch.river) && { name: names.get(stretch.river)! }),
        }),
      );
  // The links into the valley are added before smoothing, so the bend where the two rivers meet is
  // rounded as well.
  const outside = around.stretches.flatMap(({ line: way, drained }) =>
    outsideOf(way).map((piece) =>
      line(simplify(rounded(joined(piece, stretches), 1), 40), {
        class: 'river',
        width: Math.round(2.2 * drained ** 0.45),
      }),
    ),
  );
  // Sorts a copy, because the valley's own list of lakes is used elsewhere in its own order.
  const still = [...lakes].sort((a, b) => b.size - a.size);
  // One shore point decides for the whole lake: it is kept or dropped entire, not cut at the
  // valley's edge.
  const far = around.lakes.filter(({ area: [[shore]] }) => beyondValley(shore) > 0);
  // A lake's size is given in square kilometres with two decimals: 1 234 567 becomes 123, then
  // 1.23.
  return [
    { layer: 'water', from: 6, features: still.map((lake) => area(lake.area, { class: 'lake' })) },
    { layer: 'water', from: 6, to: 10, features: far.map((lake) => area(lake.area, { class: 'lake' })) },
    {
      layer: 'water_name',
      from: 9,
      features: still
        .filter((lake) => lake.name)
        .map((lake) =>
          point(middleOfArea(lake.area), {
            class: 'lake',
            name: lake.name!,
            size: Math.round(lake.size / 1e4) / 100,
          }),
        ),
    },
    { layer: 'waterway', from: 6, to: 10, features: outside },
    { layer: 'waterway', from: 8, features: flowing(60, Infinity) },
    { layer: 'waterway', from: 10, features: flowing(12, 60) },
    { layer: 'waterway', from: 11, features: flowing(3, 12) },
    { layer: 'waterway', from: 12, features: flowing(0, 3) },
  ];
}

/** The pieces of a line that lie outside the valley. */
function outsideOf(way: Line): Line[] {
  // The last piece is the open one. A point inside the valley closes it only if it holds
  // something, so a long run inside leaves a single empty piece.
  const pieces: Line[] = [[]];
  for (const at of way) {
    if (beyondValley(at) > 0) pieces[pieces.length - 1].push(at);
    else if (pieces[pieces.length - 1].length) pieces.push([]);
  }
  // Drops the empty piece and scraps of one or two points. What remains has a first and a last
  // point, which joined relies on.
  return pieces.filter((piece) => piece.length > 2);
}

/** Lets a river of the country begin and end in the valley's own, where it meets the valley. */
function joined(piece: Line, stretches: Stretch[]): Line {
  // Gives a list of one point or none, so that it can be spread into the line at either end.
  const meet = (end: Point): Line => {
    // An end more than 1000 m beyond the valley is where the river itself begins or stops, not
    // where it was cut.
    if (beyondValley(end) > 1000) return [];
    let nearest: Point | null = null;
    for (const { line: way, drained } of stretches) {
      if (drained < 25) continue;
      for (const at of way) {
        // Looks only at points outside the valley or less than 700 m within it, so the link stays
        // near the edge. The first candidate must be closer than 4000 m, later ones closer than
        // the best so far.
        if (beyondValley(at) > -700 && apart(at, end) < (nearest ? apart(nearest, end) : 4000)) nearest = at;
      }
    }
    return nearest ? [nearest] : [];
  };
  return [...meet(piece[0]), ...piece, ...meet(piece[piece.length - 1])];
}

/** A place well inside: the inner point that is furthest from the shore, among a grid of them. */
function middleOfArea([shore]: Area): Point {
  const xs = shore.map(([x]) => x);
  const ys = shore.map(([, y]) => y);
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  // Stays the answer if no grid point falls inside, as can happen with a very thin lake.
  let best: Point = shore[0];
  let room = 0;
  // Steps 1 to 19 of 20 leave out the edges of the bounding box, which gives 361 points to try.
  for (let i = 1; i < 20; i++) {
    for (let j = 1; j < 20; j++) {
      const at: Point = [left + ((right - left) * i) / 20, top + ((bottom - top) * j) / 20];
      if (!holds(shore, at)) continue;
      const near = shore.reduce((least, other) => Math.min(least, apart(at, other)), Infinity);
      if (near > room) [best, room] = [at, near];
    }
  }
  return best;
}

function builtLayers({ built }: Valley): Group[] {
  const house = ({ at, turn, long, wide, floors }: House) => {
    // Halved here, so that corners at -1 and 1 span the full length and width. With turn 0, a
    // house of 48 by 13 has its corner (1, 1) at 24 and 6.5 from the middle.
    const [c, s] = [Math.cos(turn) / 2, Math.sin(turn) / 2];
    const corner = (a: number, b: number): Point => [
      at[0] + a * long * c - b * wide * s,
      at[1] + a * long * s + b * wide * c,
    ];
    // The first corner comes again at the end, since a polygon's ring must be closed.
    const ring = [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1), corner(-1, -1)];
    return area([ring], { render_height: floors * 3 + 2 });
  };
  return [
    {
      layer: 'landuse',
      from: 8,
      features: built.flatMap(({ area: areas }) =>
        areas.map((rings) => area(rings, { class: 'residential' })),
      ),
    },
    { layer: 'building', from: 13, features: built.flatMap(({ houses }) => houses.map(house)) },
  ];
}

/**
 * The order of the keys is also the order in which roadLayers emits its groups.
 */
const CLASSES: Record<RoadKind, { class: string; from: number }> = {
  rail: { class: 'rail', from: 9 },
  highway: { class: 'primary', from: 6 },
  road: { class: 'secondary', from: 9 },
  lane: { class: 'tertiary', from: 9 },
  track: { class: 'track', from: 11 },
  trail: { class: 'path', from: 11 },
};

function roadLayers({ roads, built }: Valley, country: Country): Group[] {
  const kinds = Object.keys(CLASSES) as RoadKind[];
  return [
    ...kinds.map((kind) => ({
      layer: 'transportation',
      from: CLASSES[kind].from,
      features: roads
        .filter((road) => road.kind === kind)
        .map((road) => line(road.line, { class: CLASSES[kind].class })),
    })),
    {
      layer: 'transportation',
      from: 6,
      to: 10,
      features: country.roads.map((road) => line(simplify(road.line, 40), { class: 'primary' })),
    },
    {
      layer: 'transportation',
      from: 12,
      features: built.flatMap(({ streets }) =>
        streets.map((street) => line(simplify(street, 1.5), { class: 'minor' })),
      ),
    },
    {
      layer: 'transportation_name',
      from: 9,
      features: roads
        .filter(({ kind }) => kind === 'highway')
        .map((road) => line(road.line, { class: 'primary', ref: 'Р-318' })),
    },
    {
      layer: 'transportation_name',
      from: 12,
      features: roads
        .filter(({ name }) => name)
        .map((road) => line(road.line, { class: 'path', name: road.name! })),
    },
  ];
}

function placeLayers({ places, peaks, spots }: Valley, country: Country): Group[] {
  // The class depends on the number of people, but the groups below choose by kind, so a town
  // shown as a city keeps its zoom.
  const place = ({ at, name, kind, people }: Place) =>
    point(at, { class: people > 100_000 ? 'city' : kind, name, people });
  // A peak's rank is its position in the list, so it means "highest first" only while the order
  // from findPeaks is kept.
  return [
    {
      layer: 'place',
      from: 6,
      features: [...country.places, ...places.filter(({ kind }) => kind === 'town')].map(place),
    },
    { layer: 'place', from: 9, features: places.filter(({ kind }) => kind === 'village').map(place) },
    { layer: 'place', from: 11, features: places.filter(({ kind }) => kind === 'hamlet').map(place) },
    {
      layer: 'poi',
      from: 13,
      features: spots.map(({ at, kind }) => point(at, { class: kind, name: SPOTS[kind] })),
    },
    {
      layer: 'mountain_peak',
      from: 9,
      features: peaks.map(({ at, height, name }, i) =>
        point(at, { ele: Math.round(height), rank: i + 1, ...(name && { name }) }),
      ),
    },
  ];
}

const SPOTS = { ford: 'брод', spring: 'родник' };

/** Contour lines: every 100 m from afar, every 25 m close by. */
export function contourLayers(land: Field): Group[] {
  const groups: Group[] = [
    { layer: 'contour', from: 10, features: [] },
    { layer: 'contour', from: 12, features: [] },
    { layer: 'contour', from: 13, features: [] },
  ];
  // Folds over the cells instead of spreading them into Math.max, which fails on very long lists.
  const highest = land.at.reduce((a, b) => Math.max(a, b), 0);
  for (let ele = 200; ele < highest; ele += 25) {
    // The test for 100 must come first, as those heights also divide by 50: 300 goes to the first
    // group, 350 to the second, 375 to the third.
    const group = groups[ele % 100 === 0 ? 0 : ele % 50 === 0 ? 1 : 2];
    for (const way of linesAt(land, ele)) {
      // Drops small closed loops; open lines stay however short they are.
      if (isRing(way) && lengthOf(way) < 250) continue;
      group.features.push(line(rounded(simplify(relaxed(way, 2), 5), 1), { ele }));
    }
  }
  return groups;
}

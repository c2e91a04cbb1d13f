// How the map looks: by day, at night, and over pictures from above.
import { type LayerSpecification, type StyleSpecification } from '@maplibre/maplibre-gl-style-spec';

/**
 * Taken from DAY, so NIGHT must have the same keys: a colour added to one has to be added to the
 * other before this compiles.
 */
type Colours = typeof DAY;

/** Read in noon sun: light ground, full colours, dark letters. */
const DAY = {
  meadow: '#f1f0dd',
  wood: '#c6dcab',
  farm: '#f8eecb',
  stone: '#e4dfd6',
  bog: '#cfe5d3',
  houses: '#e9dfd2',
  building: '#cbbfae',
  buildingEdge: '#b0a28e',
  water: '#7dbce8',
  shore: '#4a93c8',
  river: '#4c9fda',
  sun: '#fffbe8',
  shade: '#4b5a35',
  shadeStrength: 0.42,
  contour: '#a8713a',
  contourStrength: 0.65,
  edge: '#7d6b52',
  highway: '#ffab2e',
  highwayEdge: '#a85f0c',
  road: '#ffe27a',
  lane: '#ffffff',
  rail: '#5a5a5e',
  track: '#7a4a1e',
  trail: '#a3271c',
  trailEdge: '#ffffff',
  trailEdgeStrength: 0.6,
  text: '#20242a',
  textSoft: '#4d5257',
  halo: '#fdfcf4',
  peak: '#6b3f14',
  waterText: '#155a8c',
  waterHalo: '#dceffa',
  sky: '#8ec1ec',
  horizon: '#e9f1f2',
};

/** Read in a dark wood: nothing glares, but every way stands out. */
const NIGHT: Colours = {
  meadow: '#2b342f',
  wood: '#1a2b24',
  farm: '#343a2e',
  stone: '#3e413c',
  bog: '#1f3534',
  houses: '#3d3c36',
  building: '#53514a',
  buildingEdge: '#67645b',
  water: '#123a56',
  shore: '#24648d',
  river: '#24648d',
  sun: '#9fb8b0',
  shade: '#020405',
  shadeStrength: 0.5,
  contour: '#c49a66',
  contourStrength: 0.45,
  edge: '#0b0d10',
  highway: '#d9912f',
  highwayEdge: '#0b0d10',
  road: '#b89b55',
  lane: '#8a9199',
  rail: '#6f767e',
  track: '#b98d5e',
  trail: '#f08a5c',
  trailEdge: '#0b0d10',
  trailEdgeStrength: 0.7,
  text: '#f2efe9',
  textSoft: '#b9c0c7',
  halo: '#0f1316',
  peak: '#e3c49b',
  waterText: '#86c2ea',
  waterHalo: '#0e2a3e',
  sky: '#0d1420',
  horizon: '#27313a',
};

/**
 * Every text layer has to name this font. Without `text-font` MapLibre would ask for its own
 * default fonts under the glyph address.
 */
const FONT = ['NotoSans'];
/**
 * `{origin}` is plain text here. MapLibre fills in only `{fontstack}` and `{range}` in the glyph
 * address, so the origin must be put in before a style reaches the map.
 */
const HOST = '{origin}/mapcdn/maptiles/';
const archive = (name: string) => `pmtiles://${HOST}${name}.pmtiles`;

/** A size that grows evenly to the eye: zoom and size in turn. */
const by = (...stops: number[]): any => ['interpolate', ['exponential', 1.5], ['zoom'], ...stops];
/**
 * Equal steps between the stops, which must come in rising order of zoom. Outside them the first
 * or last value holds.
 */
const evenly = (...stops: (number | string)[]): any => ['interpolate', ['linear'], ['zoom'], ...stops];
/**
 * `literal` is needed: a bare array would be read as an expression, with the first class taken for
 * an operator.
 */
const is = (...classes: string[]): any => ['in', ['get', 'class'], ['literal', classes]];
const round = { 'line-cap': 'round', 'line-join': 'round' } as const;

/**
 * Everything beneath the roads, from the bottom up. Shading lies over the ground cover but under
 * the water, so lakes stay flat in colour. By day its strength is 0.42 up to zoom 12, then falls
 * evenly to about 0.25 at zoom 16, where it would otherwise smother the detail.
 */
function ground(c: Colours): LayerSpecification[] {
  // One layer for each class of land cover. Without antialiasing no thin outlines appear where two
  // areas meet or where a tile ends.
  const cover = (name: string, color: string): LayerSpecification => ({
    id: `cover-${name}`,
    type: 'fill',
    source: 'omt',
    'source-layer': 'landcover',
    filter: is(name),
    paint: { 'fill-color': color, 'fill-antialias': false },
  });
  // Later layers cover earlier ones, so wood hides farmland and rock where they overlap. A river
  // of width 30 is drawn 1.2 pixels wide at zoom 7, 3 at zoom 12 and 150 at zoom 18. Contours
  // whose height divides by 100 are twice as thick as the rest, and the same test picks those that
  // carry a number. Buildings fade in from zoom 13 to 14 instead of appearing at once.
  return [
    { id: 'ground', type: 'background', paint: { 'background-color': c.meadow } },
    cover('farmland', c.farm),
    cover('rock', c.stone),
    cover('wood', c.wood),
    cover('wetland', c.bog),
    {
      id: 'houses',
      type: 'fill',
      source: 'omt',
      'source-layer': 'landuse',
      paint: { 'fill-color': c.houses },
    },
    {
      id: 'relief',
      type: 'hillshade',
      source: 'terrain',
      paint: {
        'hillshade-exaggeration': evenly(7, c.shadeStrength, 12, c.shadeStrength, 16, c.shadeStrength * 0.6),
        'hillshade-highlight-color': c.sun,
        'hillshade-shadow-color': c.shade,
        'hillshade-accent-color': c.shade,
      },
    },
    {
      id: 'water',
      type: 'fill',
      source: 'omt',
      'source-layer': 'water',
      paint: { 'fill-color': c.water, 'fill-outline-color': c.shore },
    },
    {
      id: 'river',
      type: 'line',
      source: 'omt',
      'source-layer': 'waterway',
      layout: round,
      paint: {
        'line-color': c.river,
        // From zoom 13 on a river is as wide as on the ground.
        'line-width': [
          'interpolate',
          ['exponential', 2],
          ['zoom'],
          7,
          ['min', 1.2, ['*', 0.04, ['get', 'width']]],
          12,
          ['max', 0.7, ['*', 0.1, ['get', 'width']]],
          18,
          ['*', 5, ['get', 'width']],
        ],
      },
    },
    {
      id: 'contour',
      type: 'line',
      source: 'contours',
      'source-layer': 'contour',
      minzoom: 11,
      paint: {
        'line-color': c.contour,
        'line-opacity': evenly(
          11,
          c.contourStrength * 0.4,
          13,
          c.contourStrength * 0.8,
          15,
          c.contourStrength,
        ),
        'line-width': ['case', ['==', ['%', ['get', 'ele'], 100], 0], 1.1, 0.55],
      },
    },
    {
      id: 'contour-height',
      type: 'symbol',
      source: 'contours',
      'source-layer': 'contour',
      minzoom: 13,
      filter: ['==', ['%', ['get', 'ele'], 100], 0],
      layout: {
        'symbol-placement': 'line',
        'symbol-spacing': 420,
        'text-field': ['to-string', ['get', 'ele']],
        'text-font': FONT,
        'text-size': 10,
        'text-max-angle': 25,
      },
      paint: { 'text-color': c.contour, 'text-halo-color': c.halo, 'text-halo-width': 1.2 },
    },
    {
      id: 'building',
      type: 'fill',
      source: 'omt',
      'source-layer': 'building',
      minzoom: 13,
      paint: {
        'fill-color': c.building,
        'fill-outline-color': c.buildingEdge,
        'fill-opacity': evenly(13, 0, 14, 1),
      },
    },
  ];
}

/**
 * Roads. Pictures from above are laid beneath "road-minor": it comes first, so that every way stays visible on them.
 */
function roads(c: Colours): LayerSpecification[] {
  // All ways come from one source layer and are told apart by class. Dashed ways pass their own
  // layout without round caps: dashes are measured in line widths, and a round cap adds half a
  // width at each end, so a gap of 1.6 would shrink to 0.6.
  const way = (
    id: string,
    classes: string[],
    from: number,
    paint: any,
    layout: any = round,
  ): LayerSpecification => ({
    id,
    type: 'line',
    source: 'omt',
    'source-layer': 'transportation',
    minzoom: from,
    filter: is(...classes),
    layout,
    paint,
  });
  // Widths come in pairs, a way and the wider edge beneath it; what sticks out is the outline. At
  // zoom 16 a lane is 7 and its edge 9, which leaves 1 pixel on each side. Change one and the
  // other has to follow. Between stops growth starts slowly: at zoom 14 a lane is about 2.7 wide,
  // where even steps would give 3.4.
  const lane = by(10, 0.6, 13, 1.6, 16, 7, 18, 16);
  const laneEdge = by(10, 1.4, 13, 2.8, 16, 9, 18, 19);
  const road = by(8, 0.7, 11, 1.8, 14, 4.5, 16, 10, 18, 22);
  const roadEdge = by(8, 1.4, 11, 3.2, 14, 6.2, 16, 12.5, 18, 25);
  // The highway is the only way with stops from zoom 6 on, since its layers start there; `minzoom`
  // in the list below has to agree with these stops.
  const highway = by(6, 0.9, 9, 2, 11, 3, 14, 6, 16, 13, 18, 28);
  const highwayEdge = by(6, 1.7, 9, 3.4, 11, 4.6, 14, 8, 16, 15.5, 18, 31);
  // All edges come before the coloured lines, so at a junction no outline cuts across another
  // road. Within each group the larger roads come later and lie on top. The railway is two layers:
  // a thin line, and over it a wide one with very short dashes that look like ties. At zoom 14
  // each tie is 6 pixels across and 1.5 long, with the next one about 15 pixels further on.
  return [
    way('road-minor', ['minor'], 12, {
      'line-color': c.edge,
      'line-opacity': 0.55,
      'line-width': by(12, 0.5, 13, 1.4, 16, 7, 18, 17),
    }),
    way('trail-edge', ['path', 'track'], 12, {
      'line-color': c.trailEdge,
      'line-opacity': c.trailEdgeStrength,
      'line-width': by(12, 2, 14, 3.6, 18, 9),
    }),
    way('lane-edge', ['tertiary'], 10, { 'line-color': c.edge, 'line-width': laneEdge }),
    way('road-edge', ['secondary'], 8, { 'line-color': c.edge, 'line-width': roadEdge }),
    way('highway-edge', ['primary'], 6, { 'line-color': c.highwayEdge, 'line-width': highwayEdge }),
    way('street', ['minor'], 12, {
      'line-color': c.lane,
      'line-width': by(12, 0.3, 13, 0.8, 16, 5.4, 18, 14.5),
    }),
    way(
      'track',
      ['track'],
      11,
      { 'line-color': c.track, 'line-width': by(11, 0.9, 14, 1.9, 18, 5), 'line-dasharray': [5, 1.6] },
      { 'line-join': 'round' },
    ),
    way(
      'trail',
      ['path'],
      11,
      { 'line-color': c.trail, 'line-width': by(11, 0.9, 14, 1.9, 18, 4.5), 'line-dasharray': [2.4, 1.6] },
      { 'line-join': 'round' },
    ),
    way('lane', ['tertiary'], 9, { 'line-color': c.lane, 'line-width': lane }),
    way('road', ['secondary'], 8, { 'line-color': c.road, 'line-width': road }),
    way('highway', ['primary'], 6, { 'line-color': c.highway, 'line-width': highway }),
    way('rail', ['rail'], 9, { 'line-color': c.rail, 'line-width': by(9, 0.7, 14, 2, 18, 5) }, {}),
    way(
      'rail-ties',
      ['rail'],
      12,
      {
        'line-color': c.rail,
        'line-width': by(12, 3.6, 14, 6, 18, 14),
        'line-dasharray': [0.25, 2.2],
      },
      {},
    ),
  ];
}

/**
 * Order decides who gets the space: MapLibre places the labels of later layers first, and a label
 * that would collide with one already placed is left out. So towns stand last and win over
 * villages, hamlets and road numbers, while river names give way to all others.
 */
function names(c: Colours): LayerSpecification[] {
  // What the caller passes is spread last and so replaces the defaults, as peaks do with
  // `text-field`. A filter of null is left out altogether, because a style may not hold null
  // there.
  const text = (
    id: string,
    layer: string,
    from: number,
    filter: any,
    layout: any,
    paint: any = {},
  ): LayerSpecification => ({
    id,
    type: 'symbol',
    source: 'omt',
    'source-layer': layer,
    minzoom: from,
    ...(filter && { filter }),
    layout: { 'text-font': FONT, 'text-field': ['get', 'name'], 'text-max-width': 8, ...layout },
    paint: {
      'text-color': c.text,
      'text-halo-color': c.halo,
      'text-halo-width': 1.6,
      'text-halo-blur': 0.3,
      ...paint,
    },
  });
  // The blur of the halo is not set here, so it stays at the default from `text`.
  const onWater = { 'text-color': c.waterText, 'text-halo-color': c.waterHalo, 'text-halo-width': 1.3 };
  // For names that follow a line: repeated every 380 pixels, and left out where neighbouring
  // letters would turn by more than 32 degrees.
  const along = { 'symbol-placement': 'line', 'symbol-spacing': 380, 'text-max-angle': 32 };
  // Peaks and lakes thin out by zoom. Below zoom 11 only peaks of rank 14 or less are shown, then
  // up to 40, from 12 up to 90, and from 13 up to 999. Lakes need a size of 4 below zoom 10, 2
  // from there, 0.3 from 12, and any size from 13. Lower sort keys are placed first, hence the
  // minus before the people: a village of 5000 has the key -5000 and goes before one of 800.
  return [
    text(
      'name-river',
      'waterway',
      11,
      ['has', 'name'],
      {
        ...along,
        'text-size': evenly(11, 10.5, 15, 13),
        'text-letter-spacing': 0.12,
        'text-offset': [0, -0.75],
      },
      onWater,
    ),
    text(
      'name-trail',
      'transportation_name',
      13,
      is('path'),
      { ...along, 'text-size': 11, 'text-offset': [0, -0.8] },
      { 'text-color': c.trail },
    ),
    text(
      'spot',
      'poi',
      14,
      null,
      {
        'text-field': ['format', '•', { 'font-scale': 1.5 }, ['concat', '\n', ['get', 'name']], {}],
        'text-size': 11,
        'text-anchor': 'top',
        'text-offset': [0, -0.9],
        'text-line-height': 0.9,
      },
      onWater,
    ),
    text(
      'peak',
      'mountain_peak',
      10,
      ['<=', ['get', 'rank'], ['step', ['zoom'], 14, 11, 40, 12, 90, 13, 999]],
      {
        'text-field': [
          'format',
          'Δ',
          { 'font-scale': 1.1 },
          ['case', ['has', 'name'], ['concat', '\n', ['get', 'name']], ''],
          {},
          ['concat', '\n', ['to-string', ['get', 'ele']]],
          { 'font-scale': 0.88 },
        ],
        'text-size': evenly(10, 10.5, 14, 12.5),
        // The sign itself stands on the summit.
        'text-anchor': 'top',
        'text-offset': [0, -0.65],
        'text-line-height': 1.1,
        'symbol-sort-key': ['get', 'rank'],
      },
      { 'text-color': c.peak },
    ),
    text(
      'name-lake',
      'water_name',
      9,
      ['>=', ['get', 'size'], ['step', ['zoom'], 4, 10, 2, 12, 0.3, 13, 0]],
      {
        'text-size': evenly(9, 10.5, 14, 15),
        'text-letter-spacing': 0.08,
      },
      onWater,
    ),
    text(
      'ref',
      'transportation_name',
      9,
      ['has', 'ref'],
      {
        ...along,
        'symbol-spacing': 300,
        'text-field': ['get', 'ref'],
        'text-size': 10.5,
        'text-rotation-alignment': 'viewport',
      },
      { 'text-color': '#ffffff', 'text-halo-color': '#2f6a3c', 'text-halo-width': 3, 'text-halo-blur': 0 },
    ),
    text(
      'name-hamlet',
      'place',
      11,
      is('hamlet'),
      { 'text-size': evenly(11, 10.5, 15, 14) },
      { 'text-color': c.textSoft },
    ),
    text('name-village', 'place', 9, is('village'), {
      'text-size': evenly(9, 10.5, 12, 13, 15, 17),
      'symbol-sort-key': ['-', 0, ['get', 'people']],
    }),
    text(
      'name-town',
      'place',
      6,
      is('town', 'city'),
      {
        'text-size': [
          'interpolate',
          ['linear'],
          ['zoom'],
          6,
          ['case', ['>', ['get', 'people'], 100_000], 13, 10.5],
          10,
          ['case', ['>', ['get', 'people'], 30_000], 18, 16],
          14,
          23,
        ],
        'text-letter-spacing': 0.02,
        'symbol-sort-key': ['-', 0, ['get', 'people']],
      },
      { 'text-halo-width': 2 },
    ),
  ];
}

/**
 * The encoding must match how `picture` in relief.ts packs a height: 32,768 is added, then red
 * holds the 256s, green the ones and blue the fraction. So 380 m becomes 33,148, stored as 129,
 * 124 and 0.
 */
const heights = {
  type: 'raster-dem',
  url: archive('terrain'),
  encoding: 'terrarium',
  // Pictures of 256 pixels, shown twice as large: softer, and a quarter of the loading.
  tileSize: 512,
} as const;

/**
 * `relief` switches on everything the tilted view needs at once: a second source of heights, the
 * terrain that refers to it by name, the sky, and houses with walls. When it is false, spreading
 * it adds no keys at all, so the flat styles carry no empty entries.
 */
function style(name: string, c: Colours, relief: boolean): StyleSpecification {
  return {
    version: 8,
    name,
    center: [60.13, 55.03],
    zoom: 11,
    glyphs: `${HOST}fonts/{fontstack}/{range}.pbf`,
    sources: {
      omt: { type: 'vector', url: archive('map') },
      contours: { type: 'vector', url: archive('contours') },
      terrain: heights,
      // Shading and relief want tiles of different zooms.
      ...(relief && { relief: heights }),
    },
    ...(relief && {
      terrain: { source: 'relief', exaggeration: 1.4 },
      sky: {
        'sky-color': c.sky,
        'horizon-color': c.horizon,
        'fog-color': c.horizon,
        'fog-ground-blend': 0.7,
        'sky-horizon-blend': 0.6,
        'horizon-fog-blend': 0.6,
      },
    }),
    layers: [...ground(c), ...(relief ? [solidHouses(c)] : []), ...roads(c), ...names(c)],
  };
}

/**
 * Starts at zoom 14, just where the flat buildings have become fully opaque. It is laid between
 * ground and roads. As a constant it must be set before `style` is first called with relief, which
 * happens in STYLES below.
 */
const solidHouses = (c: Colours): LayerSpecification => ({
  id: 'building-solid',
  type: 'fill-extrusion',
  source: 'omt',
  'source-layer': 'building',
  minzoom: 14,
  paint: { 'fill-extrusion-color': c.building, 'fill-extrusion-height': ['get', 'render_height'] },
});

/** Pictures from above, with the ways and names of the night map: light lines on dark woods. */
function satellite(): StyleSpecification {
  // Gives the version, name, centre, zoom and glyphs; sources and layers are replaced below.
  // Relief has to stay off, since its terrain would refer to a source that is no longer in the
  // list.
  const base = style('Спутник', NIGHT, false);
  // Only `omt` is kept of the sources, for the ways and names. The regional pictures lie over the
  // others where both exist, and the dark green background shows where neither has loaded.
  return {
    ...base,
    sources: {
      omt: base.sources.omt,
      satellite: { type: 'raster', url: archive('satellite5'), tileSize: 256 },
      region: { type: 'raster', url: archive('satellite-regional'), tileSize: 256 },
    },
    layers: [
      { id: 'ground', type: 'background', paint: { 'background-color': '#1c2a1d' } },
      { id: 'satellite', type: 'raster', source: 'satellite' },
      { id: 'region', type: 'raster', source: 'region' },
      ...roads(NIGHT),
      ...names(NIGHT),
    ],
  };
}

/**
 * Built once, when the module loads, under the file name of each style. The styles share objects,
 * `heights` among them, so filling in the origin or changing anything else belongs on a copy: done
 * in place, it would show up in the other styles too.
 */
export const STYLES: Record<string, StyleSpecification> = {
  'style.json': style('День', DAY, false),
  'style-dark.json': style('Ночь', NIGHT, false),
  'style-3d.json': style('День, рельеф', DAY, true),
  'style-dark-3d.json': style('Ночь, рельеф', NIGHT, true),
  'style-satellite.json': satellite(),
};

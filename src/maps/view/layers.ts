/*
 * Style layers for the lines, the height band and the position dot that are drawn over the map.
 * The lists are plain data, built once when the module loads, so a `tone` or `C` colour is read at
 * that moment. Widths and colours come from the zoom or from each feature's properties (`kind`,
 * `width`, `color`, `casing`, `h`), which the drawn features have to carry under these names.
 */
import { type MapDrawing } from '@/platform/map/surface.types';
import { C, tone } from '@/ui/theme';

// How our own lines look over the map. Each list runs from the bottom.

type Layers = MapDrawing['layers'];

/**
 * Caps are set apart because round ones lengthen each dash by half the line's width at both ends
 * and would eat up the gaps of a dashed line.
 */
const ROUND = { 'line-cap': 'round', 'line-join': 'round' } as const;
const BUTT = { 'line-cap': 'butt', 'line-join': 'round' } as const;

/**
 * Pixels between the stops are interpolated and stay constant outside them. With [10, 3] and [14,
 * 6.5] zoom 12 gives 4.75. Stops must be in ascending order of zoom.
 */
const byZoom = (...stops: [zoom: number, pixels: number][]) =>
  ['interpolate', ['linear'], ['zoom'], ...stops.flat()] as [
    'interpolate',
    ['linear'],
    ['zoom'],
    ...number[],
  ];
/**
 * A feature without a `width` counts as 3 pixels. `widthPlus(4)` then gives 7, so a casing shows 2
 * pixels on each side of its line.
 */
const widthPlus = (more: number) =>
  ['+', ['coalesce', ['get', 'width'], 3], more] as ['+', ['coalesce', ['get', 'width'], 3], number];

/** Below it the trails of a region would be one tangle. */
export const TRAILS_FROM_ZOOM = 9.75;

/**
 * Both kinds share one source, and the filter picks the features of one. Each layer adds its own
 * `id`, which must be unique in the style.
 */
const trail = (kind: 'wide' | 'thin') => ({
  type: 'line' as const,
  minzoom: TRAILS_FROM_ZOOM,
  filter: ['==', ['get', 'kind'], kind] as ['==', ['get', string], string],
});
export const TRAIL_LAYERS: Layers = [
  {
    ...trail('wide'),
    id: 'trail-wide-casing',
    layout: ROUND,
    paint: {
      'line-color': '#000000',
      'line-opacity': 0.5,
      'line-width': byZoom([10, 3], [14, 6.5], [17, 12]),
    },
  },
  {
    ...trail('wide'),
    id: 'trail-wide',
    layout: { 'line-join': 'round' },
    paint: {
      'line-color': '#d9b27c',
      'line-width': byZoom([10, 1.6], [14, 3.8], [17, 7.5]),
      'line-dasharray': [3, 1.5],
    },
  },
  {
    ...trail('thin'),
    id: 'trail-thin-casing',
    layout: ROUND,
    paint: {
      'line-color': '#000000',
      'line-opacity': 0.45,
      'line-width': byZoom([9.75, 2], [15, 4], [17, 5.5]),
    },
  },
  {
    ...trail('thin'),
    id: 'trail-thin',
    layout: { 'line-join': 'round' },
    paint: {
      'line-color': '#e6c48f',
      'line-width': byZoom([9.75, 0.9], [15, 2], [17, 2.8]),
      'line-dasharray': [2, 1.5],
    },
  },
];

/**
 * Only features with a `casing` colour get the lower layer; the line itself is drawn for all of
 * them.
 */
export const SOLID_LAYERS: Layers = [
  {
    id: 'trk-solid-casing',
    type: 'line',
    filter: ['has', 'casing'],
    layout: ROUND,
    paint: { 'line-color': ['get', 'casing'], 'line-width': widthPlus(4) },
  },
  {
    id: 'trk-solid-line',
    type: 'line',
    layout: ROUND,
    paint: { 'line-color': ['get', 'color'], 'line-width': widthPlus(0) },
  },
];

/**
 * The lower layer is unbroken, so it shows through the gaps of the dashes. Dash lengths are
 * multiples of the line's width: at 3 pixels, [4, 3] is 12 drawn and 9 left open.
 */
export const DASHED_LAYERS: Layers = [
  {
    id: 'trk-dashed-bg',
    type: 'line',
    layout: BUTT,
    paint: {
      'line-color': ['coalesce', ['get', 'casing'], tone('#1a1d22', '#e5e2dd')],
      'line-width': widthPlus(2),
    },
  },
  {
    id: 'trk-dashed-line',
    type: 'line',
    layout: BUTT,
    paint: { 'line-color': ['get', 'color'], 'line-width': widthPlus(0), 'line-dasharray': [4, 3] },
  },
];

export const MAIN_LAYERS: Layers = [
  {
    id: 'trk-single-line',
    type: 'line',
    layout: ROUND,
    paint: { 'line-color': ['coalesce', ['get', 'color'], C.acc], 'line-width': widthPlus(0) },
  },
];

/**
 * `h` is in metres, as `elevationBand` writes it. Only the top 50 m are drawn: 320 stands from 270
 * to 320, while 30 starts at 0, because the base may not go below the ground. Colours blend
 * between the stops, and above 1900 the last one stays.
 */
export const BAND_LAYERS: Layers = [
  {
    id: 'trk-wall-ext',
    type: 'fill-extrusion',
    paint: {
      'fill-extrusion-height': ['get', 'h'],
      'fill-extrusion-base': ['max', 0, ['-', ['get', 'h'], 50]],
      'fill-extrusion-opacity': 0.9,
      'fill-extrusion-color': [
        'interpolate',
        ['linear'],
        ['get', 'h'],
        0,
        '#3b82f6',
        600,
        C.gold,
        1200,
        C.acc,
        1900,
        C.red,
      ],
    },
  },
];

/** The rider's own position, where no arrow stands for it. */
export const USER_LAYERS: Layers = [
  {
    id: 'user-halo',
    type: 'circle',
    paint: {
      'circle-radius': 15,
      'circle-color': '#3b82f6',
      'circle-opacity': 0.2,
      'circle-pitch-alignment': 'map',
    },
  },
  {
    id: 'user-dot',
    type: 'circle',
    paint: {
      'circle-radius': 7,
      'circle-color': '#3b82f6',
      'circle-stroke-width': 2.5,
      'circle-stroke-color': '#ffffff',
      'circle-pitch-alignment': 'map',
    },
  },
];

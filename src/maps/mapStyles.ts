/*
 * Decides what a map is drawn from: its base style, and the satellite pictures laid into it. Both
 * choices are plain functions of the same wishes, in which a style given by the caller or by the
 * offline pack displaces the online ones. A third function shortens a style to a line for
 * diagnostics.
 */
import { type MapImagery } from '@/platform/map/surface.types';
import { MAP_DIRECT, SATELLITE_STORAGE } from '@/settings';

/**
 * Part of each style address, so changing it makes caches treat the styles as new ones. The
 * archives below don't carry it.
 */
const VERSION = '?v=sat4';

export const MAP_STYLE_URL = `${MAP_DIRECT}style.json${VERSION}`;
export const MAP_STYLE_DARK_URL = `${MAP_DIRECT}style-dark.json${VERSION}`;
export const MAP_STYLE_3D_URL = `${MAP_DIRECT}style-3d.json${VERSION}`;
export const MAP_STYLE_DARK3D_URL = `${MAP_DIRECT}style-dark-3d.json${VERSION}`;
export const MAP_STYLE_SAT_URL = `${MAP_DIRECT}style-satellite.json${VERSION}`;

const ONLINE_ARCHIVE = `pmtiles://${SATELLITE_STORAGE}maptiles/satellite5.pmtiles`;
/** Finer pictures of a few regions, over the others. */
const REGIONAL_ARCHIVE = `pmtiles://${SATELLITE_STORAGE}maptiles/satellite-regional.pmtiles`;

export type MapStyle = string | object;

type Wish = {
  mapStyle?: MapStyle | null;
  /** Of the offline pack, when the phone is offline. */
  packStyle: MapStyle | null;
  theme?: 'light' | 'dark';
  relief: boolean;
};

/**
 * The first match wins: the caller's style, then the pack's, and only then theme and relief. With
 * either of the first two, theme and relief have no effect. A missing theme counts as light.
 */
export function requestedStyle({ mapStyle, packStyle, theme, relief }: Wish): MapStyle {
  if (mapStyle) return mapStyle;
  if (packStyle) return packStyle;
  if (theme === 'dark') return relief ? MAP_STYLE_DARK3D_URL : MAP_STYLE_DARK_URL;
  return relief ? MAP_STYLE_3D_URL : MAP_STYLE_URL;
}

type ImageryWish = Pick<Wish, 'mapStyle' | 'packStyle'> & {
  satUrl?: string | null;
  packArchive: string | null;
};

/** Beneath the roads, so that they and the names stay readable. */
export function imageryFor({ satUrl, packArchive, mapStyle, packStyle }: ImageryWish): MapImagery[] {
  // The online archive is offered only over our own online styles. An archive given by the caller
  // or the pack is used over any style.
  const online = !mapStyle && !packStyle ? ONLINE_ARCHIVE : null;
  // An empty string counts as no archive, and the next one is tried.
  const url = satUrl || packArchive || online;
  if (!url) return [];
  const main = { source: 'satviewsrc', layer: 'satview', url, beneath: 'road-minor' };
  // The regional pictures accompany the online archive alone; any other address gives a single
  // layer.
  if (url !== ONLINE_ARCHIVE) return [main];
  // The second entry needs a source and layer name of its own, since a map can't hold two under
  // one name.
  return [main, { ...main, source: 'satviewreg', layer: 'satview-reg', url: REGIONAL_ARCHIVE }];
}

/** A short name of a style for the diagnostics. */
export function styleTag(style: MapStyle | null | undefined): string {
  if (typeof style === 'string') return style.replace(/^https?:\/\//, '').slice(0, 90);
  if (!style) return 'none';
  // The defaults keep a style object without a name or sources from throwing in the next line.
  const { name = '', sources = {} } = style as { name?: string; sources?: object };
  return `object:${name.slice(0, 40)}:${JSON.stringify(sources).slice(0, 80)}`;
}

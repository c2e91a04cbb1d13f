// Cuts groups of features into vector tiles.
import { GeoJSONVT } from '@maplibre/geojson-vt';
import { fromGeojsonVt } from '@maplibre/vt-pbf';

import { type Tile } from './archive';
import { COUNTRY, drawnAt, type VALLEY } from './field';
import { type Group } from './layers';

/** The most detailed zoom. Closer views enlarge its tiles: their grid is finer than a metre. */
export const MOST = 13;

/** The tiles of a zoom that touch a part of the map. */
export function tilesOf(area: typeof VALLEY, zoom: number): { x: number; y: number }[] {
  const scale = 2 ** (zoom - 12);
  const tiles = [];
  for (let y = Math.floor(area.y * scale); y < (area.y + area.rows) * scale; y++) {
    for (let x = Math.floor(area.x * scale); x < (area.x + area.columns) * scale; x++) tiles.push({ x, y });
  }
  return tiles;
}

/**
 * Fills the rest of the country, where nothing is drawn in detail, with one and the same tile: a renderer that finds
 * no tile may wait for it for ever.
 */
export function fillUp(tiles: Tile[], data: Uint8Array, to: number): Tile[] {
  const known = new Set(tiles.map(({ z, x, y }) => `${z}/${x}/${y}`));
  for (let z = Math.min(...tiles.map((tile) => tile.z)); z <= to; z++) {
    for (const { x, y } of tilesOf(COUNTRY, z))
      if (!known.has(`${z}/${x}/${y}`)) tiles.push({ z, x, y, data });
  }
  return tiles;
}

export function cutTiles(groups: Group[], from: number, area = drawnAt): Tile[] {
  const cutters = groups.map((group) => ({
    ...group,
    cut: new GeoJSONVT({ type: 'FeatureCollection', features: group.features } as never, {
      maxZoom: MOST,
      indexMaxZoom: 0,
      // A pixel of a picture, in the grid of a tile. The most detailed tiles keep every point.
      tolerance: 7,
      buffer: 80,
    }),
  }));
  const tiles: Tile[] = [];
  for (let z = from; z <= MOST; z++) {
    for (const { x, y } of tilesOf(area(z), z)) {
      const layers: Record<string, { features: unknown[] }> = {};
      for (const { layer, from: first, to: last = MOST, cut } of cutters) {
        const features = z >= first && z <= last ? cut.getTile(z, x, y)?.features : null;
        if (features?.length) (layers[layer] ??= { features: [] }).features.push(...features);
      }
      if (Object.keys(layers).length) {
        tiles.push({ z, x, y, data: fromGeojsonVt(layers as never, { version: 2, extent: 4096 }) });
      }
    }
  }
  return tiles;
}

/** A tile with nothing but trees. */
export const woodTile = (): Uint8Array =>
  fromGeojsonVt(
    {
      landcover: {
        features: [
          {
            type: 3,
            tags: { class: 'wood' },
            geometry: [
              [
                [-80, -80],
                [4176, -80],
                [4176, 4176],
                [-80, 4176],
                [-80, -80],
              ],
            ],
          },
        ],
      },
    },
    { version: 2, extent: 4096 },
  );

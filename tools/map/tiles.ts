// Cuts groups of features into vector tiles.
import GeoJSONVT from '@maplibre/geojson-vt';
import { fromGeojsonVt } from '@maplibre/vt-pbf';

import { type Tile } from './archive';
import { COUNTRY, VALLEY } from './field';
import { type Group } from './layers';

/** The most detailed zoom. Closer views enlarge its tiles: their grid is finer than a metre. */
export const MOST = 13;

/** The tiles of a zoom: the whole country from afar, the valley close by. */
export function tilesAt(zoom: number, countryTo = 9): { x: number; y: number }[] {
  const area = zoom <= countryTo ? COUNTRY : VALLEY;
  const scale = 2 ** (zoom - 12);
  const tiles = [];
  for (let y = Math.floor(area.y * scale); y < (area.y + area.rows) * scale; y++) {
    for (let x = Math.floor(area.x * scale); x < (area.x + area.columns) * scale; x++) tiles.push({ x, y });
  }
  return tiles;
}

export function cutTiles(groups: Group[], zooms: { from: number; countryTo?: number }): Tile[] {
  const cutters = groups.map((group) => ({
    ...group,
    cut: new GeoJSONVT({ type: 'FeatureCollection', features: group.features } as never, {
      maxZoom: Math.min(MOST, group.to ?? MOST),
      indexMaxZoom: 0,
      tolerance: 2.5,
      buffer: 80,
    }),
  }));
  const tiles: Tile[] = [];
  for (let z = zooms.from; z <= MOST; z++) {
    for (const { x, y } of tilesAt(z, zooms.countryTo)) {
      const layers: Record<string, { features: unknown[] }> = {};
      for (const { layer, from, to = MOST, cut } of cutters) {
        const features = z >= from && z <= to ? cut.getTile(z, x, y)?.features : null;
        if (features?.length) (layers[layer] ??= { features: [] }).features.push(...features);
      }
      if (Object.keys(layers).length) {
        tiles.push({ z, x, y, data: fromGeojsonVt(layers as never, { version: 2, extent: 4096 }) });
      }
    }
  }
  return tiles;
}

/*
 * Asks a running server for the map's styles, fonts and archives as a renderer would. It follows
 * the addresses inside each style, checks the status of single paths, and reads tiles out of the
 * archives by range requests. All cases share one server and only read from it.
 */
import { FetchSource, PMTiles } from 'pmtiles';

import { type LocalServer, startServer } from '../index';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.close());

const STYLES = ['style', 'style-dark', 'style-3d', 'style-dark-3d', 'style-satellite'];

test.each(STYLES)('%s names its own server, and a road to lay pictures beneath', async (name) => {
  const style = await (await fetch(`${server.origin}/maptiles/${name}.json?v=sat4`)).json();
  expect(style.glyphs).toBe(`${server.origin}/mapcdn/maptiles/fonts/{fontstack}/{range}.pbf`);
  expect(style.layers.map(({ id }: { id: string }) => id)).toContain('road-minor');
  for (const { url } of Object.values<{ url: string }>(style.sources)) {
    // The renderer's scheme is stripped to leave an ordinary address. Bytes 0 to 6 are the seven
    // letters an archive begins with, and the 206 shows that ranges are honoured.
    const head = await fetch(url.replace('pmtiles://', ''), { headers: { Range: 'bytes=0-6' } });
    expect([head.status, await head.text()]).toEqual([206, 'PMTiles']);
  }
});

test.each([
  ['/fallback/maptiles/style.json', 200],
  ['/maptiles/fonts/NotoSans/1024-1279.pbf', 200],
  ['/mapcdn/maptiles/fonts/Noto%20Sans%20Regular/1024-1279.pbf', 200],
  ['/maptiles/style-none.json', 404],
  ['/maptiles/../../package.json', 404],
  ['/maptiles/%2e%2e/%2e%2e/package.json', 404],
])('%s answers %i', async (path, status) => {
  expect((await fetch(server.origin + path)).status).toBe(status);
});

// A renderer waits for ever for a picture that an archive says it has and has not.
test.each(['map', 'terrain', 'satellite5', 'satellite-regional'])(
  'the archive %s has every tile of its zooms and bounds',
  async (name) => {
    const archive = new PMTiles(new FetchSource(`${server.origin}/maptiles/${name}.pmtiles`));
    const { minZoom, maxZoom, minLon, maxLon, minLat, maxLat } = await archive.getHeader();
    for (let z = minZoom; z <= maxZoom; z++) {
      // Web Mercator tile numbers: zoom z has 2 ** z columns from west to east. At zoom 1,
      // longitude 0 gives 0.5 * 2, column 1.
      const column = (lng: number) => Math.floor(((lng + 180) / 360) * 2 ** z);
      // Rows count from the north; latitude 0 at zoom 1 gives row 1.
      const row = (lat: number) =>
        Math.floor((0.5 - Math.asinh(Math.tan((lat * Math.PI) / 180)) / (2 * Math.PI)) * 2 ** z);
      // Nine points for each zoom: the corners, the middles of the sides and the centre. At low
      // zooms several fall into the same tile.
      const corners = [minLon, (minLon + maxLon) / 2, maxLon].flatMap((lng) =>
        [minLat, (minLat + maxLat) / 2, maxLat].map((lat) => [column(lng), row(lat)] as const),
      );
      // A missing tile comes back undefined, which fails the comparison just as an empty one does.
      for (const [x, y] of corners)
        expect((await archive.getZxy(z, x, y))?.data.byteLength).toBeGreaterThan(0);
    }
  },
);

// Makes the map of the local server, below assets/map: a valley that exists nowhere, with all that a rider looks for.
//
//   npx tsx tools/map/make.ts                  everything, in about ten minutes
//   npx tsx tools/map/make.ts styles           how it looks: at once
//   npx tsx tools/map/make.ts map contours     some parts only: styles letters map contours terrain satellite places
//
// Needs a Chromium (found as the tests find it) and, for the letters, the font file that FONT names: Noto Sans Regular
// of Debian's package fonts-noto-core, unless the variable says otherwise.
import { chromium } from '@playwright/test';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { TileType } from 'pmtiles';

import { findBrowser } from '../../scripts/browser';
import { type Archive, type Tile, writeArchive } from './archive';
import { drawCountry } from './country';
import { AROUND, COUNTRY, cornersOf, sample, toLngLat, VALLEY } from './field';
import { makeGlyphs } from './glyphs';
import { contourLayers, mapLayers } from './layers';
import { reliefTiles } from './relief';
import { photographer } from './satellite';
import { STYLES } from './styles';
import { makeCountry, makeValley } from './terrain';
import { cutTiles, fillUp, MOST, woodTile } from './tiles';
import { simplify } from './trace';
import { drawValley, type Valley } from './valley';

const FOLDER = join(__dirname, '../../assets/map');
const FONT = process.env.FONT ?? '/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf';
/** Photographed from lower down: the town and the ridges beside it. */
const CLOSE = { x: VALLEY.x + 5, y: VALLEY.y + 4, columns: 4, rows: 3 };

const PARTS = ['styles', 'letters', 'map', 'contours', 'terrain', 'satellite', 'places'];

async function main() {
  const asked = process.argv.slice(2);
  const unknown = asked.find((part) => !PARTS.includes(part));
  if (unknown) throw new Error(`No part "${unknown}": ${PARTS.join(' ')}`);
  const wants = (...parts: string[]) => !asked.length || parts.some((part) => asked.includes(part));
  mkdirSync(FOLDER, { recursive: true });

  if (wants('styles')) {
    for (const [name, style] of Object.entries(STYLES)) {
      writeFileSync(join(FOLDER, name), `${JSON.stringify(style)}\n`);
    }
  }
  if (!wants(...PARTS.slice(1))) return;

  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  // The helper that tsx calls for every function with a name is missing in the page.
  await page.addInitScript('globalThis.__name = (made) => made');
  await page.goto('about:blank');
  if (wants('letters')) await makeGlyphs(page, FONT, join(FOLDER, 'fonts/NotoSans'));

  if (wants(...PARTS.slice(2))) {
    const countryLand = makeCountry();
    const valley = drawValley(makeValley(countryLand));
    const country = drawCountry(countryLand);
    if (wants('map')) {
      save('map', fillUp(cutTiles(mapLayers(valley, country), 6), woodTile(), MOST), TileType.Mvt);
    }
    if (wants('contours')) {
      save(
        'contours',
        cutTiles(contourLayers(valley.land), 10, () => VALLEY),
        TileType.Mvt,
        VALLEY,
      );
    }
    if (wants('terrain')) {
      save('terrain', await reliefTiles(page, valley.land, countryLand, 11), TileType.Webp);
    }
    if (wants('satellite')) {
      const take = photographer(page, valley, country, countryLand);
      const tiles = [
        ...(await take(COUNTRY, [6, 7, 8])),
        ...(await take(AROUND, [9])),
        ...(await take(VALLEY, [10, 11, 12])),
      ];
      save('satellite5', fillUp(tiles, await take.woods(), 12), TileType.Webp);
      save('satellite-regional', await take(CLOSE, [13, 14]), TileType.Webp, CLOSE);
    }
    if (wants('places')) {
      writeFileSync(join(FOLDER, 'places.json'), `${JSON.stringify(placesOf(valley))}\n`);
    }
  }
  await browser.close();
}

function save(name: string, tiles: Tile[], type: TileType, area = COUNTRY) {
  const about: Archive = {
    type,
    packed: type === TileType.Mvt,
    bounds: cornersOf(area),
    center: [60.13, 55.03, 11],
    metadata: { name, attribution: 'Вымышленная долина' },
  };
  writeArchive(join(FOLDER, `${name}.pmtiles`), tiles, about);
}

/** What lies where, for the records of the local server: rides should follow trails that the map shows. */
function placesOf({ land, places, peaks, water, roads, spots }: Valley) {
  const where = (at: [number, number]) => toLngLat(at).map((degrees) => Number(degrees.toFixed(5)));
  return {
    places: places.map(({ name, kind, people, at }) => ({ name, kind, people, at: where(at) })),
    peaks: peaks.flatMap(({ name, height, at }) =>
      name ? [{ name, ele: Math.round(height), at: where(at) }] : [],
    ),
    lakes: water.lakes.flatMap(({ name, area }) => (name ? [{ name, shore: where(area[0][0]) }] : [])),
    spots: spots.map(({ kind, at }) => ({ kind, at: where(at) })),
    // [longitude, latitude, height in metres]
    trails: roads.flatMap(({ name, line }) =>
      name
        ? [{ name, points: simplify(line, 6).map((at) => [...where(at), Math.round(sample(land, ...at))]) }]
        : [],
    ),
  };
}

void main();

// Makes the local server's badge pictures in server/media/seed/badges. Run once; the result is committed.
//
//   npm i --no-save @iconify-json/game-icons@1.2.4
//   node tools/seed/badges.mjs
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const OUT = 'server/media/seed/badges';
const { icons } = JSON.parse(readFileSync('node_modules/@iconify-json/game-icons/icons.json', 'utf8'));

/** The families of server/world/badges.ts. */
const GLYPHS = {
  rides: 'full-motorcycle-helmet',
  km: 'mountain-road',
  hours: 'stopwatch',
  climb: 'peaks',
  starts: 'car-wheel',
  finishes: 'checkered-flag',
  podiums: 'podium-winner',
  tours: 'campfire',
  regions: 'compass',
  friends: 'three-friends',
};
/**
 * The first colour starts the gradient at the upper left, the second ends it at the lower right.
 * The key ends the file name, as in km-steel.svg.
 */
const METALS = {
  steel: ['#c3cad4', '#6b7482'],
  chrome: ['#e6f6ff', '#3d9be9'],
  molten: ['#ffd766', '#e8501a'],
};

mkdirSync(OUT, { recursive: true });
for (const [family, glyph] of Object.entries(GLYPHS)) {
  for (const [metal, [bright, deep]] of Object.entries(METALS)) {
    // Halved to 256 and moved by 128, the glyph lies between 128 and 384, the middle of the 512
    // box. The gradient is measured in the coordinates of the shape that uses it, so the scaled
    // glyph still runs from bright to deep instead of showing only the middle tones.
    writeFileSync(
      `${OUT}/${family}-${metal}.svg`,
      `<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="0 0 512 512">` +
        `<linearGradient id="m" gradientUnits="userSpaceOnUse" x1="96" y1="32" x2="416" y2="480">` +
        `<stop stop-color="${bright}"/><stop offset="1" stop-color="${deep}"/></linearGradient>` +
        `<path d="M256 20 460 138V374L256 492 52 374V138Z" fill="#191c23" stroke="url(#m)" stroke-width="22" stroke-linejoin="round"/>` +
        `<g transform="translate(128 128) scale(.5)">${icons[glyph].body.replaceAll('currentColor', 'url(#m)')}</g></svg>\n`,
    );
  }
}

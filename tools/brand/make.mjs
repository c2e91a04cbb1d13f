// Makes the makers' logos: src/garage/brand/drawings.json and the two pictures of assets/brand. Run once, in the root:
//
//   npm i --no-save simple-icons@16.38.0 opentype.js@1.3.4 svgpath@2.6.0 svg-path-bbox@2.1.0 @resvg/resvg-js@2.6.2
//   node tools/brand/make.mjs && npx prettier --write src/garage/brand/drawings.json
import { writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';

/**
 * An ES module has no `require` of its own; this one also finds the font files inside their
 * packages through `require.resolve`.
 */
const require = createRequire(import.meta.url);
const { Resvg } = require('@resvg/resvg-js');
const { loadSync } = require('opentype.js');
const { siHusqvarna, siKtm, siSuzuki } = require('simple-icons');
const { svgPathBbox } = require('svg-path-bbox');
const svgpath = require('svgpath');

const WIDE = loadSync(require.resolve('@expo-google-fonts/russo-one/400Regular/RussoOne_400Regular.ttf'));
const NARROW = loadSync(require.resolve('@expo-google-fonts/oswald/600SemiBold/Oswald_600SemiBold.ttf'));

/** The outline, stretched to fill that box. */
function fit(d, [x, y, width, height]) {
  // The outline is moved to the origin before it is scaled, since scaling would otherwise shift
  // its corner too. One that spans 10 to 30, fitted to x 5 and width 40, goes to 0–20, then 0–40,
  // then 5–45. Width and height scale separately, so proportions are not kept, and an outline
  // without width or height would divide by zero.
  const [left, top, right, bottom] = svgPathBbox(d);
  const path = svgpath(d).translate(-left, -top);
  return path
    .scale(width / (right - left), height / (bottom - top))
    .translate(x, y)
    .round(1)
    .toString();
}

/**
 * The font size of 100 does not matter, as `fit` stretches the result. The slant comes before
 * that, so that the leaning letters still end inside the box; y grows downwards, so the negative
 * angle leans them to the right.
 */
const word = (text, box, { font = WIDE, slant = 0 } = {}) =>
  fit(
    svgpath(font.getPath(text, 0, 0, 100).toPathData(2))
      .skewX(-slant)
      .toString(),
    box,
  );
const rect = (x, y, width, height) => `M${x} ${y}h${width}v${height}h${-width}z`;
/**
 * Two half arcs, from the left edge to the right and back: a single arc that ends where it starts
 * draws nothing.
 */
const oval = (x, y, rx, ry) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0z`;
/**
 * A slanted bar whose foot lies 12 further left than its top. It is 80 wide, so bars placed 80
 * apart touch without a gap.
 */
const stripe = (x) => `M${x + 12} 275h80l-12 42h-80z`;

const WING =
  'M43 2C44 7 42 10 37 12L20 18.5 20.4 19.6 40 13.5C39.5 17 37 19 33.5 20L21 22.6 21.2 23.7 35.5 21.5' +
  'C34.5 24.5 32.5 26 29.5 26.3L21 26.8V27.9H30.5C29 31.5 26.5 33 23 33H3L8.5 20C10 16.5 12.5 14.5 16 13Z';

/**
 * Shapes are painted in the order given, so a ground has to come before the letters on it. The
 * ratio is width to height: 115 by 78 gives 1.474.
 */
const drawing = (width, height, ...shapes) => ({
  ratio: Number((width / height).toFixed(3)),
  viewBox: `0 0 ${width} ${height}`,
  shapes: shapes.map(([fill, d]) => ({ fill, d })),
});

const DRAWINGS = {
  ktm: drawing(
    779.528,
    305.652,
    ['#f27620', rect(0, 0, 779.5, 305.6)],
    ['#221f1f', fit(siKtm.path, [0, 24, 779.5, 258])],
  ),
  gasgas: drawing(
    115,
    78,
    ['#cb0d25', rect(0, 0, 115, 78)],
    ['#fff', word('GAS', [9, 2, 106, 34], { slant: 14 })],
    ['#fff', word('GAS', [0, 42, 106, 34], { slant: 14 })],
  ),
  beta: drawing(
    440,
    421,
    ['#231f20', oval(220, 210.5, 220, 210.5)],
    ['#fff', word('Beta', [48, 124, 344, 126], { slant: 14 })],
    ['#00a650', stripe(90)],
    ['#fff', stripe(170)],
    ['#ed1c24', stripe(250)],
  ),
  suzuki: drawing(
    195.816,
    131.246,
    ['#e31b31', fit(siSuzuki.path, [54, 0, 88, 88])],
    ['#005d9b', word('SUZUKI', [0, 98, 195.8, 33])],
  ),
  yamaha: drawing(282.108, 61.424, ['#48217a', word('YAMAHA', [0, 0, 282.1, 61.4], { font: NARROW })]),
  honda: drawing(
    44.6,
    44.6,
    ['#000000', fit(WING, [3, 2, 39, 30])],
    ['#000000', word('HONDA', [1, 35.5, 42.6, 7.5])],
  ),
};

/**
 * These have no ground of their own, and their letters are white: they need something dark behind
 * them.
 */
const PICTURES = {
  husqvarna: drawing(
    245.2,
    200,
    ['#fff', fit(siHusqvarna.path, [60, 0, 125, 148])],
    ['#fff', word('Husqvarna', [0, 158, 245, 42])],
  ),
  canam: drawing(
    212.4,
    200,
    ['#fff', word('can', [16, 14, 196, 72], { slant: 12 })],
    ['#ffc20e', 'M8 140h44l-5 24H3z'],
    ['#fff', word('am', [58, 114, 142, 72], { slant: 12 })],
  ),
};

// Both outputs have paths relative to the working directory, and their folders must exist already:
// writeFileSync creates none.
writeFileSync('src/garage/brand/drawings.json', JSON.stringify(DRAWINGS, null, 2));
for (const [name, { viewBox, shapes }] of Object.entries(PICTURES)) {
  const paths = shapes.map(({ fill, d }) => `<path fill="${fill}" d="${d}"/>`).join('');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}">${paths}</svg>`;
  writeFileSync(`assets/brand/${name}.png`, new Resvg(svg).render().asPng());
}

// The letters of the map, as pictures that say how far each point is from the letter's edge.
import { type Page } from '@playwright/test';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import Pbf from 'pbf';

/** What the map writes: Latin, the sign of a summit, Cyrillic, signs of running text. Each is a file of 256 letters. */
const RANGES = [0, 768, 1024, 8192];
/** Letters are drawn this much larger than stored: their edges come out where they are. */
const FINE = 4;
const SIZE = 24;
const FRAME = 3;
/** A little heavier than the font's regular cut, in pixels: a map is read at arm's length, in the sun. */
const HEAVIER = 0.22;

type Letter = {
  id: number;
  left: number;
  top: number;
  width: number;
  height: number;
  advance: number;
  bitmap: string;
};

export async function makeGlyphs(page: Page, font: string, folder: string) {
  mkdirSync(folder, { recursive: true });
  const sdf = readFileSync(createRequire(__filename).resolve('@mapbox/tiny-sdf'), 'utf8');
  await page.addScriptTag({
    type: 'module',
    content: `${sdf.replace('export default class', 'class')}\nglobalThis.TinySDF = TinySDF;`,
  });
  await page.evaluate(async (data) => {
    const face = new FontFace('MapFont', `url(data:font/ttf;base64,${data})`);
    document.fonts.add(await face.load());
  }, readFileSync(font).toString('base64'));

  for (const first of RANGES) {
    const codes = Array.from({ length: 256 }, (_, i) => first + i).filter((code) =>
      /[^\p{C}]/u.test(String.fromCharCode(code)),
    );
    const letters = await page.evaluate(drawLetters, { codes, FINE, SIZE, FRAME, HEAVIER });
    writeFileSync(`${folder}/${first}-${first + 255}.pbf`, pack(letters, `${first}-${first + 255}`));
  }
}

function pack(letters: Letter[], range: string): Uint8Array {
  const pbf = new Pbf();
  pbf.writeMessage(
    1,
    () => {
      pbf.writeStringField(1, 'NotoSans');
      pbf.writeStringField(2, range);
      for (const letter of letters) {
        pbf.writeMessage(
          3,
          () => {
            pbf.writeVarintField(1, letter.id);
            if (letter.bitmap) pbf.writeBytesField(2, Buffer.from(letter.bitmap, 'base64'));
            pbf.writeVarintField(3, letter.width);
            pbf.writeVarintField(4, letter.height);
            pbf.writeSVarintField(5, letter.left);
            pbf.writeSVarintField(6, letter.top);
            pbf.writeVarintField(7, letter.advance);
          },
          null,
        );
      }
    },
    null,
  );
  return pbf.finish();
}

type DrawOrder = { codes: number[]; FINE: number; SIZE: number; FRAME: number; HEAVIER: number };

/** Runs in the browser. */
function drawLetters({ codes, FINE, SIZE, FRAME, HEAVIER }: DrawOrder): Letter[] {
  const { TinySDF } = globalThis as any;
  const frame = (FRAME + 2) * FINE;
  const pen = new TinySDF({ fontFamily: 'MapFont', fontSize: SIZE * FINE, buffer: frame, radius: 8 * FINE });
  const probe = document.createElement('canvas').getContext('2d')!;
  // A letter that the font lacks is as wide as the fall-back font makes it.
  const has = (letter: string) => {
    probe.font = '40px MapFont, monospace';
    const width = probe.measureText(letter).width;
    probe.font = '40px MapFont, serif';
    return width === probe.measureText(letter).width;
  };
  return codes
    .filter((code) => has(String.fromCharCode(code)))
    .map((id) => {
      const drawn = pen.draw(String.fromCharCode(id));
      const letter = {
        id,
        left: 0,
        top: 0,
        width: 0,
        height: 0,
        advance: Math.round(drawn.glyphAdvance / FINE),
        bitmap: '',
      };
      if (!drawn.glyphWidth || !drawn.glyphHeight) return letter;
      const left = Math.floor(drawn.glyphLeft / FINE);
      const top = Math.ceil(drawn.glyphTop / FINE);
      const width = Math.ceil((drawn.glyphLeft + drawn.glyphWidth) / FINE) - left;
      const height = top - Math.floor((drawn.glyphTop - drawn.glyphHeight) / FINE);
      let bitmap = '';
      for (let y = -FRAME; y < height + FRAME; y++) {
        for (let x = -FRAME; x < width + FRAME; x++) {
          let sum = 0;
          for (const dy of [-1, 0]) {
            for (const dx of [-1, 0]) {
              const column = (left + x + 0.5) * FINE + dx - drawn.glyphLeft + frame;
              const row = (y - top + 0.5) * FINE + dy + drawn.glyphTop + frame;
              const inside = column >= 0 && row >= 0 && column < drawn.width && row < drawn.height;
              sum += inside ? drawn.data[row * drawn.width + column] : 0;
            }
          }
          bitmap += String.fromCharCode(
            Math.max(0, Math.min(255, Math.round(sum / 4 + (HEAVIER * 255) / 8))),
          );
        }
      }
      // Heights count from the top of the line, 26 pixels above the letters' feet.
      return { ...letter, left, top: top - 26, width, height, bitmap: btoa(bitmap) };
    });
}

// Heights as pictures: each pixel's colour is a height, for shading and for the view with relief.
import { type Page } from '@playwright/test';

import { type Tile } from './archive';
import { beyondValley } from './country';
import { blur, CELL, drawnAt, type Field, mix, sample, sampleSmooth, step, VALLEY } from './field';
import { pack, SIDE } from './pictures';
import { fillUp, tilesOf } from './tiles';

/** The land at half, a quarter, an eighth … of its detail. */
function coarser(land: Field, times: number): Field[] {
  const levels = [{ ...land, at: Float32Array.from(land.at) }];
  for (let n = 0; n < times; n++) {
    const fine = levels[n];
    const width = fine.width >> 1;
    const height = fine.height >> 1;
    const at = new Float32Array(width * height);
    for (let row = 0; row < height; row++) {
      for (let column = 0; column < width; column++) {
        const i = 2 * row * fine.width + 2 * column;
        at[row * width + column] =
          (fine.at[i] + fine.at[i + 1] + fine.at[i + fine.width] + fine.at[i + fine.width + 1]) / 4;
      }
    }
    levels.push({ ...fine, cell: fine.cell * 2, width, height, at });
  }
  return levels;
}

/** What lies beyond, in metres. */
const PLAIN = 380;

export async function reliefTiles(page: Page, land: Field, around: Field, to: number): Promise<Tile[]> {
  const country = blur({ ...around, at: Float32Array.from(around.at) });
  // What is smaller than a pixel of the shading would only be noise.
  const levels = coarser(land, 6).map((level) => blur(level));
  const tiles: Tile[] = [];
  for (let z = 6; z <= to; z++) {
    const size = CELL * 2 ** (12 - z);
    const valley = levels[12 - z];
    const drawn = z === 10 ? VALLEY : drawnAt(z);
    const west = (drawn.x - VALLEY.x) * 256 * CELL;
    const north = (drawn.y - VALLEY.y) * 256 * CELL;
    const east = west + drawn.columns * 256 * CELL;
    const south = north + drawn.rows * 256 * CELL;
    for (const { x, y } of tilesOf(drawn, z)) {
      const data = await picture(page, (column, row) => {
        const px = (x * 256 + column + 0.5) * size - VALLEY.x * 256 * CELL;
        const py = (y * 256 + row + 0.5) * size - VALLEY.y * 256 * CELL;
        const out = step(-1200, 0, beyondValley([px, py]));
        let height = out < 1 ? sample(valley, px, py) : 0;
        if (out > 0) height = mix(height, sampleSmooth(country, px, py), out);
        // The land runs out gently at the end of what is drawn: no step, and no wall in the view with relief.
        const inside = Math.min(px - west, east - px, py - north, south - py);
        height = mix(PLAIN, height, step(0, 0.05 * (east - west), inside));
        // Finer steps than the eye can tell at this zoom would only make the archive larger.
        const steps = z > 10 ? 1 : 2 ** (z - 11);
        return Math.round(height * steps) / steps;
      });
      tiles.push({ z, x, y, data });
    }
  }
  return fillUp(tiles, await picture(page, () => PLAIN), to);
}

function picture(page: Page, height: (column: number, row: number) => number): Promise<Uint8Array> {
  const pixels = new Uint8ClampedArray(SIDE * SIDE * 4);
  for (let i = 0; i < SIDE * SIDE; i++) {
    const value = height(i % SIDE, Math.floor(i / SIDE)) + 32_768;
    pixels.set([value >> 8, value & 255, (value % 1) * 256, 255], i * 4);
  }
  return pack(page, pixels, 1);
}

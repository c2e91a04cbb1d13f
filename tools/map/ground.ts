// What grows where: woods, clearings, fields, and bare rock above them all.
import { clamp, type Field, fill, like, type Point, sample, step } from './field';
import { hash, noise, rough } from './noise';
import { type Place } from './places';
import { alongRidges } from './terrain';
import { type Water } from './water';

export type Ground = {
  /** Above 0: wood. The further above, the deeper in the wood. */
  wood: Field;
  /** Above 0: ploughed land. */
  farm: Field;
  /** Above 0: tundra and stones, where no tree stands. */
  bare: Field;
  /** Above 0: bog. */
  bog: Field;
};

/** How steep the land is: rise over run. */
export function slopeAt(land: Field, x: number, y: number, reach = 60): number {
  return (
    Math.hypot(
      sample(land, x + reach, y) - sample(land, x - reach, y),
      sample(land, x, y + reach) - sample(land, x, y - reach),
    ) /
    (2 * reach)
  );
}

/** Large stretches of open country: the plain in the east has more of them than the mountains. */
export function openness(x: number, y: number, height: number): number {
  const [across] = alongRidges(x, y);
  const plain = step(2, 22, across) * step(520, 380, height);
  return plain * clamp(0.25 + 1.9 * rough(x / 7000, y / 7000, 401, 3), 0, 1);
}

export const isBare = (x: number, y: number, height: number) =>
  (height + 190 * rough(x / 1600, y / 1600, 411, 4) - 1090) / 100;

export function cover(land: Field, over: Field, places: Place[], water?: Water): Ground {
  const lived = fill(like(over), (x, y) => {
    let most = 0;
    for (const { at, reach } of places) {
      const far = reach * 1.4 + 700;
      const off = Math.hypot(x - at[0], y - at[1]);
      if (off < far * 1.6) most = Math.max(most, 1.6 - off / far);
    }
    return most;
  });
  const bare = fill(like(over), (x, y) => isBare(x, y, sample(land, x, y)));
  const bog = fill(like(over), (x, y) => {
    if (!water) return -1;
    const wet = clamp(1 - sample(water.plain, x, y) / 3, 0, 1);
    return wet * (0.3 + rough(x / 900, y / 900, 421, 3)) - 0.18 - 9 * slopeAt(land, x, y);
  });
  const wood = fill(like(over), (x, y, i) => {
    const height = sample(land, x, y);
    const open = openness(x, y, height);
    const patches = rough(x / 1300, y / 1300, 431, 5);
    const meadow = water ? step(1.1, 0.5, sample(water.plain, x, y) + 0.8 * noise(x / 400, y / 400, 441)) : 0;
    return clamp(
      0.47 +
        1.5 * patches -
        0.95 * open -
        0.95 * lived.at[i] -
        0.5 * meadow -
        felled(x, y) -
        3 * Math.max(0, bare.at[i] + 0.25),
      -1,
      1,
    );
  });
  const farm = fill(like(over), (x, y, i) => {
    const height = sample(land, x, y);
    const used = Math.max(openness(x, y, height) * 1.1, lived.at[i] * 0.9);
    const dry = water ? clamp(sample(water.plain, x, y) - 1.3, -1, 1) : 1;
    return Math.min(
      used - 0.3 + 0.5 * noise(x / 800, y / 800, 451),
      0.08 - wood.at[i],
      0.7 - 9 * slopeAt(land, x, y),
      dry,
    );
  });
  return { wood, farm, bare, bog };
}

/** Woods are felled in blocks; the blocks lie in rows. 1 where the trees are gone. */
function felled(x: number, y: number): number {
  const along = x * 0.96 + y * 0.28;
  const across = y * 0.96 - x * 0.28;
  const block: Point = [Math.floor(along / 620), Math.floor(across / 410)];
  const county = noise(along / 5200, across / 5200, 461);
  if (hash(...block, 471) > 0.01 + 0.14 * Math.max(0, county)) return 0;
  const inside = Math.min(
    along - block[0] * 620,
    (block[0] + 1) * 620 - along,
    across - block[1] * 410,
    (block[1] + 1) * 410 - across,
  );
  return 1.6 * step(0, 70, inside);
}

// Chance that comes out the same on every run.

/** Numbers from 0 to 1. */
export function dice(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

/** A number from 0 to 1 that belongs to a place of the grid of whole numbers. */
export function hash(x: number, y: number, seed: number): number {
  let h = Math.imul(x, 0x27d4eb2d) ^ Math.imul(y, 0x165667b1) ^ Math.imul(seed, 0x9e3779b1);
  h = Math.imul(h ^ (h >>> 15), 0x85ebca6b);
  h = Math.imul(h ^ (h >>> 13), 0xc2b2ae35);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
}

const DIRECTIONS = Array.from({ length: 32 }, (_, i) => {
  const angle = (i / 32) * 2 * Math.PI;
  return [Math.cos(angle) * 1.5, Math.sin(angle) * 1.5] as const;
});

/** Smooth hills and hollows of size 1, from -1 to 1. */
export function noise(x: number, y: number, seed: number): number {
  const c = Math.floor(x);
  const r = Math.floor(y);
  const u = x - c;
  const v = y - r;
  const corner = (i: number, j: number) => {
    const [dx, dy] = DIRECTIONS[(hash(c + i, r + j, seed) * 32) | 0];
    return dx * (u - i) + dy * (v - j);
  };
  const s = u * u * u * (u * (u * 6 - 15) + 10);
  const t = v * v * v * (v * (v * 6 - 15) + 10);
  const top = corner(0, 0) * (1 - s) + corner(1, 0) * s;
  const bottom = corner(0, 1) * (1 - s) + corner(1, 1) * s;
  return top * (1 - t) + bottom * t;
}

/** Noise with smaller noise on top, `octaves` layers deep. */
export function rough(x: number, y: number, seed: number, octaves: number, gain = 0.5): number {
  let sum = 0;
  let weight = 1;
  let total = 0;
  for (let octave = 0; octave < octaves; octave++) {
    sum += weight * noise(x, y, seed + octave);
    total += weight;
    weight *= gain;
    x = x * 2 + 17.3;
    y = y * 2 - 9.1;
  }
  return sum / total;
}

// Neon and arc texts are reckoned at twice the size at which they are shown: half a point between letters is seen.

export const FONT_SIZE = 60;
export const SHOWN = 0.5;

/** The middle of its baseline, and how far it is turned, in degrees. */
export type ArcLetter = { char: string; x: number; y: number; angle: number };

/** The box of a neon or an arc text, and for the arc its letters. */
export type StickerImage = { w: number; h: number; letters?: ArcLetter[] };

/** Dark letters on a light pill, light ones on a dark one. */
export function pillTextColor(color: string): '#111111' | '#ffffff' {
  const byte = (at: number) => parseInt(color.slice(at, at + 2), 16);
  return 0.299 * byte(1) + 0.587 * byte(3) + 0.114 * byte(5) > 150 ? '#111111' : '#ffffff';
}

/** Both stand on one line. Its spaces do not break, or one that stands alone would be measured as nothing. */
export const oneLine = (text: string): string => text.trim().replace(/\s/g, '\u00a0');

/** What has to be measured: a neon text whole, an arc by its code points. */
export const piecesOf = (text: string, style: 'neon' | 'arc'): string[] =>
  style === 'arc' ? [...oneLine(text)] : [oneLine(text)];

export const NEON_PAD = Math.round(0.7 * FONT_SIZE);

const neon = (width: number): StickerImage => ({
  w: Math.ceil(width + 2 * NEON_PAD),
  h: Math.ceil(1.25 * FONT_SIZE + 2 * NEON_PAD),
});

const DEGREE = Math.PI / 180;
const sumOf = (widths: readonly number[]) => widths.reduce((sum, width) => sum + width, 0);

/** The arc is exactly as long as the text: a longer one bends further, up to 110°. */
function arc(chars: readonly string[], widths: readonly number[]): StickerImage {
  const s = FONT_SIZE;
  const spacing = 0.04 * s;
  const length = sumOf(widths) + spacing * (chars.length - 1);
  const sweep = Math.min(110, Math.max(40, (length / (6 * s)) * 90)) * DEGREE;
  const radius = length / sweep;
  const pad = Math.round(0.5 * s);
  const w = Math.ceil(2 * radius * Math.sin(sweep / 2) + 1.6 * s + 2 * pad);
  const h = Math.ceil(1.2 * s + radius * (1 - Math.cos(sweep / 2)) + 0.5 * s + 2 * pad);
  const letters = chars.map((char, i) => {
    const along = sumOf(widths.slice(0, i)) + i * spacing + widths[i]! / 2;
    const turn = along / radius - sweep / 2;
    return {
      char,
      x: w / 2 + radius * Math.sin(turn),
      y: pad + 1.1 * s + radius * (1 - Math.cos(turn)),
      angle: turn / DEGREE,
    };
  });
  return { w, h, letters };
}

/** From the measured widths of `piecesOf`. null when the phone's font draws nothing of it. */
export function layOutSticker(
  text: string,
  style: 'neon' | 'arc',
  widths: readonly number[],
): StickerImage | null {
  if (!(sumOf(widths) > 0)) return null;
  return style === 'neon' ? neon(widths[0]!) : arc(piecesOf(text, style), widths);
}

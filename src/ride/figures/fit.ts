/** Widths as shares of the font's size. */
type Face = { digit: number; sign: number };

/** The phone's own heavy face, with digits of one width. */
export const PLAIN: Face = { digit: 0.59, sign: 0.29 };
/** The display face. Its digits differ in width, so each of them gets the room of the widest. */
export const DISPLAY: Face = { digit: 0.68, sign: 0.27 };

const isDigit = (char: string) => char >= '0' && char <= '9';
export const widthOf = (char: string, face: Face): number => (isDigit(char) ? face.digit : face.sign);

/**
 * The largest size up to `most` at which a figure fits into `room` pixels. Worked out from the number of its digits,
 * not measured: a figure then changes its size only when it gets longer, and never jumps.
 */
export function fitSize(text: string, face: Face, most: number, room: number): number {
  const width = [...text].reduce((sum, char) => sum + widthOf(char, face), 0);
  return Math.min(most, Math.floor(room / Math.max(width, face.digit)));
}

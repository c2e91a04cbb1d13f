// Summits that deserve a name.
import { type Field, middleOf, type Point, sample } from './field';
import { apart } from './trace';

export type Peak = { at: Point; height: number; name?: string };

/** The highest points within 1.4 km that stand clearly above what lies around them, highest first. */
export function findPeaks(land: Field): Peak[] {
  const { at, width } = land;
  // The margin, in cells, keeps the neighbours read below within the same row and inside the
  // array.
  const edge = 70;
  const tops: Peak[] = [];
  for (let row = edge; row < land.height - edge; row++) {
    for (let i = row * width + edge; i < (row + 1) * width - edge; i++) {
      const height = at[i];
      // Strict on two sides only: of two equal cells side by side, the right one passes and the
      // left one does not, so a flat pair gives one top.
      if (
        height < 420 ||
        height < at[i - 1] ||
        height <= at[i + 1] ||
        height < at[i - width] ||
        height <= at[i + width]
      ) {
        continue;
      }
      tops.push({ at: middleOf(land, i), height });
    }
  }
  // Higher tops must come first, since an accepted peak shuts out later ones nearby.
  tops.sort((a, b) => b.height - a.height);
  const peaks: Peak[] = [];
  for (const top of tops) {
    if (peaks.some((peak) => apart(peak.at, top.at) < 1400)) continue;
    let around = 0;
    // Thirteen angles, 0 to 6, hence the division by 13.
    for (let angle = 0; angle < 6.2; angle += 0.5) {
      around += sample(land, top.at[0] + 900 * Math.cos(angle), top.at[1] + 900 * Math.sin(angle)) / 13;
    }
    if (top.height - around > 45) peaks.push(top);
  }
  return peaks;
}

import { own } from '@/core/ownKey';

import { densestFrame, type Frame } from '../framing';
import { type Spot } from '../records';
import { COUNTRIES } from '../words';

export type HomeArea = { homeFrame: Frame | null; awaySpots: Spot[]; awayLabel: string | null };

/** The one with the most tracks; of equals the first in the list. */
function homeCountry(spots: readonly Spot[]): Spot['country'] {
  const sums = new Map<Spot['country'], number>();
  for (const { country, tracks } of spots) sums.set(country, (sums.get(country) ?? 0) + (tracks || 1));
  return [...sums].reduce((best, one) => (one[1] > best[1] ? one : best))[0];
}

/** The map opens at home: a few spots abroad must not make it show half the world. */
export function homeArea(spots: readonly Spot[]): HomeArea {
  if (!spots.length) return { homeFrame: null, awaySpots: [], awayLabel: null };
  const home = homeCountry(spots);
  const awaySpots = spots.filter(({ country }) => country !== home);
  const awayTracks = awaySpots.reduce((sum, { tracks }) => sum + (tracks ?? 0), 0);
  const code = awaySpots[0]?.country ?? '';
  return {
    homeFrame: densestFrame(spots.filter(({ country }) => country === home)),
    awaySpots,
    awayLabel: awaySpots.length ? `Ещё ${awayTracks} в ${own(COUNTRIES, code)?.in ?? code}` : null,
  };
}

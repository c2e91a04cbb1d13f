import { type RideSecond } from './enduroRide';

export type RideToPlay = {
  /** Any word: the same one gives the same ride. */
  ride: string;
  /** How many seconds of the ride pass in one. */
  speed?: number;
  /** What is ridden instead of the made ride, one point a second. At the end the rider stays there. */
  points?: RideSecond[];
};

/**
 * For browser tests, before the app loads: `await page.addInitScript(playRide, { ride: 'forest', speed: 20 })`.
 * The page gets the text of this function alone, so it may use nothing from outside itself.
 */
export function playRide(ride: RideToPlay): void {
  // The script runs again at each reload, and the ride goes on.
  const key = 'ostra.playback';
  // eslint-disable-next-line house/phone -- played in a browser only
  if (!sessionStorage.getItem(key)) sessionStorage.setItem(key, JSON.stringify(ride));
}

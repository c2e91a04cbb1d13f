/** The running ride as the system shows it outside the app. */
export type RideActivitySnapshot = {
  status: 'RECORDING' | 'PAUSED';
  distanceKm: number;
  avgSpeedKmh: number;
  elapsedSec: number;
  /** Only while a route is followed. Distances in metres. */
  guidePhase?: string;
  guideLeftM?: number | null;
  guideLineM?: number | null;
  guidePct?: number | null;
  guideLoop?: boolean;
};

/**
 * Android shows a recording in the notice of its location service, and a browser in its tab: neither has a place for
 * more. The recorder reports to this interface all the same, for a platform that has one. Nothing here throws.
 */
export const rideActivity = {
  isSupported: (): boolean => false,
  /** Answer whether it is shown. */
  start: (_ride: Partial<RideActivitySnapshot>): boolean => false,
  update: (_ride: RideActivitySnapshot): boolean => false,
  end: (): void => {},
};

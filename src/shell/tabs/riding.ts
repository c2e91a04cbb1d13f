import { useEffect, useState } from 'react';

import { ruNumber } from '@/core/text/numbers';
import { getLiveStats, isLiveActive } from '@/recording';

const EVERY_MS = 1500;

const readKm = (): number | null => (isLiveActive() ? (getLiveStats()?.distM ?? 0) / 1000 : null);

/**
 * The kilometres of the ride that is being recorded, null when there is none. Asking also lets a pause begin whose time
 * has come, so this goes on while other screens cover the tabs.
 */
export function useRidingKm(): number | null {
  const [km, setKm] = useState<number | null>(null);
  useEffect(() => {
    const look = () => setKm(readKm());
    look();
    const timer = setInterval(look, EVERY_MS);
    return () => clearInterval(timer);
  }, []);
  return km;
}

/** "3,4", and from ten on "12": the map's button has room for no more. */
export function shortKm(km: number): string {
  const tenths = Math.round(km * 10) / 10;
  return tenths < 10 ? ruNumber(tenths, 1) : ruNumber(Math.round(km));
}

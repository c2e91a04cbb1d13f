import { useApi } from '@/core/load/useApi';

import { type GarageSummary, type VehicleRecord } from './records';

/** Whatever is read of the garage lies under it: `dropCache(GARAGE)` after every change. */
export const GARAGE = '/garage';
/** A return to a screen within this time asks the server nothing. */
export const GARAGE_AGE_MS = 20_000;

const NONE: VehicleRecord[] = [];

/** The rider's garage. `vehicles` has the sold ones too: `vehiclesOf(data)` is what can be ridden. */
export function useGarage() {
  const garage = useApi<GarageSummary>(GARAGE, { maxAgeMs: GARAGE_AGE_MS });
  return { ...garage, vehicles: garage.data?.motorcycles ?? NONE };
}

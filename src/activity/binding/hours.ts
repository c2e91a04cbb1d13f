import { type Id, sameId } from '@/core/api/record';
import { decimalNumber } from '@/core/text/numbers';
import { type VehicleRecord } from '@/garage/records';
import { fmtH } from '@/garage/vehicles';

/** The one that the ride was recorded with, else the rider's usual one. */
export const proposedVehicle = (vehicles: VehicleRecord[], riddenId?: Id | null): VehicleRecord | undefined =>
  vehicles.find(({ id }) => sameId(id, riddenId)) ?? vehicles.find((one) => one.is_default) ?? vehicles[0];

/** What its counter should show after the ride. */
export const proposedReading = ({ totalHours }: VehicleRecord, durationS?: number | null): string =>
  fmtH((Number(totalHours) || 0) + Math.max(0, (Number(durationS) || 0) / 3600));

export function typedReading(text: string): number | null {
  const hours = decimalNumber(text);
  return hours !== null && hours >= 0 ? hours : null;
}

import { type GarageSummary, type VehicleRecord } from './records';

type Named = Pick<VehicleRecord, 'publicName' | 'brand' | 'model'>;

/** Empty when the vehicle has no name at all. */
export const givenName = ({ publicName, brand, model }: Named): string =>
  publicName || [brand, model].filter(Boolean).join(' ').trim();

/** A vehicle's name in the garage. */
export const bikeName = (vehicle: Named | null | undefined): string =>
  (vehicle && givenName(vehicle)) || 'Техника';

/** Its name around a ride, where the make comes first. */
export const motoName = ({ brand, model, publicName }: VehicleRecord): string =>
  `${brand ? `${brand} ` : ''}${model ?? ''}`.trim() || publicName || 'Техника';

export const vehicleHours = ({ totalHours, hours }: VehicleRecord): number => totalHours ?? hours ?? 0;

/** What can be ridden: not what was sold. */
export const vehiclesOf = (garage: GarageSummary | null | undefined): VehicleRecord[] =>
  (garage?.motorcycles ?? []).filter(({ status }) => status !== 'SOLD');

/** A counter's reading: "12", "12.3". */
export const fmtH = (hours: number): string => String(Math.round(hours * 10) / 10);

import { type GarageSummary, type VehicleRecord } from './records';

export const motoName = ({ brand, model, publicName }: VehicleRecord): string =>
  `${brand ? `${brand} ` : ''}${model ?? ''}`.trim() || publicName || 'Техника';

/** What can be ridden: not what was sold. */
export const vehiclesOf = (garage: GarageSummary | null | undefined): VehicleRecord[] =>
  (garage?.motorcycles ?? []).filter(({ status }) => status !== 'SOLD');

/** A counter's reading: "12", "12.3". */
export const fmtH = (hours: number): string => String(Math.round(hours * 10) / 10);

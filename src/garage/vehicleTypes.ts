import { C } from '@/ui/theme';

import { type VehicleRecord, type VehicleType } from './records';

export const VEHICLE_TYPES = [
  { key: 'MOTO', label: 'Мотоцикл' },
  { key: 'QUAD', label: 'Квадроцикл' },
  { key: 'BUGGY', label: 'Мотовездеход' },
  { key: 'SNOW', label: 'Снегоход' },
  { key: 'BIKE', label: 'Велосипед' },
] as const satisfies { key: VehicleType; label: string }[];

export const VEHICLE_COLORS: Record<VehicleType, string> = {
  MOTO: C.acc,
  QUAD: C.gold,
  BUGGY: C.pur,
  SNOW: '#38bdf8',
  BIKE: '#22c55e',
};

type Code = string | null | undefined;

const rowOf = (type: Code) => VEHICLE_TYPES.find(({ key }) => key === type) ?? VEHICLE_TYPES[0];

/** Whatever is not known is a motorcycle. */
export const knownType = (type: Code): VehicleType => rowOf(type).key;
export const vehicleLabel = (type: Code): string => rowOf(type).label;
export const vehicleColor = (type: Code): string => VEHICLE_COLORS[knownType(type)];

/** Under whichever of its two names the reply has sent it. */
export const vehicleTypeOf = (vehicle: VehicleRecord | null | undefined): VehicleType =>
  knownType(vehicle?.vehicle_type || vehicle?.type);

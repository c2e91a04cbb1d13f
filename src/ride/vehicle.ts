import { type VehicleRecord } from '@/garage/records';
import { motoName } from '@/garage/vehicles';

import { isService } from './context';
import { type RecordingKind, type RideContext } from './state';

// Whose engine hours a ride adds to.

/** The rider's choice when the vehicle is rented or a friend's. */
export const FOREIGN = 'none';

/** A race's hours come from the organiser's results, an organiser's track is no ride. */
export const countsHours = (kind: RecordingKind, { eventType }: RideContext): boolean =>
  !isService(kind) && eventType !== 'RACE';

export function currentVehicle(
  vehicles: readonly VehicleRecord[],
  choice: string | null,
): VehicleRecord | null {
  if (choice === FOREIGN) return null;
  return (
    vehicles.find(({ id }) => String(id) === choice) ??
    vehicles.find((vehicle) => vehicle.is_default) ??
    vehicles[0] ??
    null
  );
}

/** What stands on the panel's chip, and what a screen reader says of it. */
export function vehicleChip(vehicles: readonly VehicleRecord[], choice: string | null) {
  if (choice === FOREIGN) return { text: 'Чужая техника', label: 'Техника: Чужая техника. Сменить' };
  const vehicle = currentVehicle(vehicles, choice);
  if (!vehicle) return { text: 'Техника?', label: 'Выбрать технику' };
  return { text: vehicle.model || motoName(vehicle), label: `Техника: ${motoName(vehicle)}. Сменить` };
}

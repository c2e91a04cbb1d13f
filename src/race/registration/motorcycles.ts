import { api } from '@/core/api/client';
import { type GarageSummary, type VehicleRecord } from '@/garage/records';
import { GARAGE } from '@/garage/useGarage';
import { givenName, vehiclesOf } from '@/garage/vehicles';
import { openActions } from '@/ui/sheets';

// On what a race is ridden: its engine hours go to that motorcycle's service book.

const MOST_OFFERED = 4;

export const raceBikeName = (vehicle: VehicleRecord): string => givenName(vehicle) || 'Мотоцикл';

export const wholeHours = ({ totalHours, motoHours }: VehicleRecord): number =>
  Math.round(totalHours || motoHours || 0);

/** The number that a typed reading begins with: "124,5 ч" is 124.5. null when no counter could show it. */
export function readingOf(text: string): number | null {
  const hours = Number.parseFloat(text.replace(',', '.'));
  return Number.isFinite(hours) && hours >= 0 ? hours : null;
}

/** The id of the one chosen; null when the question ends in any other way. */
export async function askMotorcycle(): Promise<string | null> {
  // A garage that cannot be read does not hold a registration up.
  const garage = await api.get<GarageSummary | null>(GARAGE).catch(() => null);
  const motorcycles = vehiclesOf(garage);
  if (!motorcycles.length) return null;
  return new Promise((resolve) =>
    openActions({
      title: 'На каком мотоцикле выступаете?',
      subtitle: 'Нужно для учёта моточасов в гараже — можно пропустить',
      items: motorcycles.slice(0, MOST_OFFERED).map((one) => ({
        icon: 'motorbike',
        label: raceBikeName(one),
        onPress: () => resolve(one.id),
      })),
      cancelLabel: 'Пропустить',
      onGone: () => resolve(null),
    }),
  );
}

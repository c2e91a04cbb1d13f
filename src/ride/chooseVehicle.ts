/*
 * Opens a list from which the rider picks the vehicle whose engine hours this ride counts towards.
 * A pick goes into the ride's state, and one from the garage is also stored for later rides.
 */
import { goToTab } from '@/core/links/goBack';
import { motoName } from '@/garage/vehicles';
import { haptic } from '@/platform/device/haptics';
import { secureStore } from '@/platform/storage/secureStore';
import { type ActionItem, openActions } from '@/ui/sheets';

import { type Ride } from './ride';
import { currentVehicle, FOREIGN } from './vehicle';

/** The vehicle of the last ride, until another one is chosen. */
export const VEHICLE = 'ride_moto';

export function openVehicleChooser(ride: Ride): void {
  // Read once, at opening: the open list does not follow later changes of the state.
  const { vehicles, vehicle: choice } = ride.state.get();
  // The tick is set by identity below, so this must be an object out of the same vehicles array.
  const current = currentVehicle(vehicles, choice);
  const row = (isChosen: boolean, item: ActionItem): ActionItem => ({
    icon: isChosen ? 'checkmark' : 'ellipse-outline',
    tone: isChosen ? 'accent' : 'default',
    ...item,
  });
  haptic('selection');
  openActions({
    title: 'На чём едете?',
    subtitle: 'Моточасы этой поездки запишутся на выбранную технику',
    items: [
      ...vehicles.map((vehicle) =>
        row(vehicle === current, {
          label: motoName(vehicle),
          onPress() {
            const id = String(vehicle.id);
            ride.change({ vehicle: id });
            secureStore.write(VEHICLE, id).catch(() => {}); // it holds for this ride all the same
          },
        }),
      ),
      row(choice === FOREIGN, {
        label: 'Чужая техника',
        sub: 'Прокат или мотоцикл друга — моточасы не запишутся',
        // Not written to the store: a borrowed vehicle holds for this ride only, and the
        // remembered one stays.
        onPress: () => ride.change({ vehicle: FOREIGN }),
      }),
      {
        icon: 'add',
        label: 'Добавить технику в гараж',
        sub: 'Запись не прервётся',
        onPress: () => goToTab('/(tabs)/garage?add=1'),
      },
    ],
    cancelLabel: 'Закрыть',
  });
}

import { AppState } from 'react-native';

import { swallow } from '@/core/swallow';
import { locationService } from '@/platform/location/location';
import { ensureLiveHealthy } from '@/recording';

const mend = () => void ensureLiveHealthy().catch((error) => swallow(error, 'ride: back in front'));

/**
 * Android starts a recording's foreground service only while the app is in front, so every such moment is used,
 * whatever screen is open. `restored` is the launch's search for a ride that a kill has cut off.
 */
export function keepRideHealthy(restored: Promise<void>): void {
  void restored.then(mend);
  AppState.addEventListener('change', (state) => state === 'active' && mend());
  locationService.onSwitchedOn(mend);
}

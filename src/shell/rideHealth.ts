import { AppState } from 'react-native';

import { onSignedIn } from '@/core/session/session';
import { swallow } from '@/core/swallow';
import { locationService } from '@/platform/location/location';
import { ensureLiveHealthy } from '@/recording';

/**
 * Android starts a recording's foreground service only while the app is in front, so every such moment is used,
 * whatever screen is open. `restore` looks for a ride that a kill has cut off, and asks about it until the rider has
 * answered.
 */
export function keepRideHealthy(restore: () => Promise<void>): void {
  const mend = async () => {
    await restore();
    await ensureLiveHealthy().catch((error) => swallow(error, 'ride: back in front'));
  };
  void mend();
  AppState.addEventListener('change', (state) => state === 'active' && void mend());
  locationService.onSwitchedOn(() => void mend());
  onSignedIn(restore);
}

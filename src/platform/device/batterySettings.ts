import Constants from 'expo-constants';
import { startActivityAsync } from 'expo-intent-launcher';

import { openAppSettings } from './appSettings';
import { type OpenBatterySettings } from './batterySettings.types';

/** Some makers have removed the system's question, some the list as well. */
export const openBatterySettings: OpenBatterySettings = async () => {
  const data = `package:${Constants.expoConfig?.android?.package}`;
  await startActivityAsync('android.settings.REQUEST_IGNORE_BATTERY_OPTIMIZATIONS', { data })
    .catch(() => startActivityAsync('android.settings.IGNORE_BATTERY_OPTIMIZATION_SETTINGS'))
    .catch(openAppSettings);
};

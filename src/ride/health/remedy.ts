/*
 * Opens the settings page that a remedy names and drops the result of the call.
 */
import { openAppSettings } from '@/platform/device/appSettings';
import { openBatterySettings } from '@/platform/device/batterySettings';

import { type Remedy } from './notes';

export const openRemedy = (remedy: Remedy): void =>
  void (remedy === 'batterySettings' ? openBatterySettings() : openAppSettings());

import Constants from 'expo-constants';

import { updates } from './updates';

const config = Constants.expoConfig;

/** The version that people see: "2.7.0". */
export const appVersion: string | null = config?.version ?? null;

/** Which updates fit this installation. The build takes it from the app's version unless it names one. */
export const runtimeVersion: string | null =
  // Without an address for updates Android reports an empty text.
  updates.runtimeVersion || (typeof config?.runtimeVersion === 'string' ? config.runtimeVersion : appVersion);

import Constants from 'expo-constants';

import { updates } from './updates';

const config = Constants.expoConfig;

/** The version that people see: "2.7.0". */
export const appVersion: string | null = config?.version ?? null;

/** Which updates fit this installation. The build takes it from the app's version unless it names one. */
export const runtimeVersion: string | null =
  updates.runtimeVersion ?? (typeof config?.runtimeVersion === 'string' ? config.runtimeVersion : appVersion);

import { type OpenBatterySettings } from './batterySettings.types';

/** A browser has no such setting. */
export const openBatterySettings: OpenBatterySettings = async () => {};

import * as Battery from 'expo-battery';

import { type Device } from './device.types';

export const device: Device = {
  osName: 'web',
  os: 'web',
  osVersion: '',
  model: '',
  maker: null,
  async batteryLevel() {
    if (!(await Battery.isAvailableAsync())) return null;
    const level = await Battery.getBatteryLevelAsync();
    return level > 0 ? Math.round(level * 100) : null;
  },
  lowPowerMode: async () => false,
  batteryOptimised: async () => false,
};

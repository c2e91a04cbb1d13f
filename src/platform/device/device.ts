import * as Battery from 'expo-battery';
import * as PhoneInfo from 'expo-device';
import { Platform } from 'react-native';

import { type Device } from './device.types';

export const device: Device = {
  osName: Platform.OS,
  os: `${Platform.OS} ${Platform.Version}`,
  osVersion: String(Platform.Version),
  model: PhoneInfo.modelName ?? '',
  maker: PhoneInfo.manufacturer,
  async batteryLevel() {
    const level = await Battery.getBatteryLevelAsync(); // 0 to 1, -1 when unknown
    return level > 0 ? Math.round(level * 100) : null;
  },
  lowPowerMode: () => Battery.isLowPowerModeEnabledAsync(),
  batteryOptimised: () => Battery.isBatteryOptimizationEnabledAsync(),
};

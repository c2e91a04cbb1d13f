import { idle, permission, phone } from '../phone';

export const expoModules = {
  ExpoDevice: {
    isDevice: true,
    brand: 'Redmi',
    manufacturer: 'Xiaomi',
    modelName: 'Note 12',
    osVersion: '14',
    hasPlatformFeatureAsync: async () => true,
  },
  ExpoApplication: {
    applicationId: 'ru.ostra.app',
    nativeApplicationVersion: '2.7.0',
    nativeBuildVersion: '1',
  },
  ExponentConstants: { manifest: require('../../app.json').expo, executionEnvironment: 'bare' },
  // What a build without an address for updates reports.
  ExpoUpdates: {
    isEnabled: false,
    isEmbeddedLaunch: false,
    runtimeVersion: '',
    channel: '',
    ...idle('reload'),
  },
  ExpoNetwork: {
    getNetworkStateAsync: async () => ({ isConnected: phone.online, isInternetReachable: phone.online }),
  },
  ExpoBattery: {
    isSupported: true,
    getBatteryLevelAsync: async () => 0.8,
    getBatteryStateAsync: async () => 1,
    isLowPowerModeEnabledAsync: async () => false,
    isBatteryOptimizationEnabledAsync: async () => false,
  },
  ExpoClipboard: {
    getStringAsync: async () => phone.clipboard,
    hasStringAsync: async () => phone.clipboard !== '',
    async setStringAsync(text: string) {
      phone.clipboard = text;
      return true;
    },
  },
  ExpoIntentLauncher: { startActivity: async () => ({ resultCode: -1 }) },
  ExpoSharing: {
    ...idle('shareAsync'),
    getSharedPayloads: () => phone.shared,
    clearSharedPayloads: () => void (phone.shared = []),
  },
  ExpoNotificationPermissionsModule: {
    getPermissionsAsync: permission('notifications'),
    requestPermissionsAsync: permission('notifications'),
  },
  ExpoNotificationsEmitter: {
    getLastNotificationResponse: () => null,
    ...idle('clearLastNotificationResponse'),
  },
  ExpoNotificationChannelManager: idle('setNotificationChannelAsync'),
  ExpoNotificationPresenter: { dismissAllNotificationsAsync: async () => void (phone.shade = []) },
};

export const turboModules = { RNCWebViewModule: {} };

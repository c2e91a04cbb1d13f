import * as Ota from 'expo-updates';

import { type Updates } from './updates.types';

export const updates: Updates = {
  enabled: Ota.isEnabled,
  embedded: Ota.isEmbeddedLaunch,
  updateId: Ota.updateId,
  createdAt: Ota.createdAt,
  runtimeVersion: Ota.runtimeVersion,
  isNewerAvailable: async () => (await Ota.checkForUpdateAsync()).isAvailable,
  download: async () => void (await Ota.fetchUpdateAsync()),
  restart: () => Ota.reloadAsync(),
};

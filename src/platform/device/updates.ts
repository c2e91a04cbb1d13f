import * as Ota from 'expo-updates';

import { type Updates } from './updates.types';

export const updates: Updates = {
  enabled: Ota.isEnabled,
  // Without `updates.url` in app.json the package says "not embedded" and gives an empty version.
  embedded: Ota.isEmbeddedLaunch || !Ota.isEnabled,
  updateId: Ota.updateId,
  createdAt: Ota.createdAt,
  runtimeVersion: Ota.runtimeVersion || null,
  isNewerAvailable: async () => (await Ota.checkForUpdateAsync()).isAvailable,
  download: async () => void (await Ota.fetchUpdateAsync()),
  restart: () => Ota.reloadAsync(),
};

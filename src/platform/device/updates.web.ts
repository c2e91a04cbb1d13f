/*
 * In a browser there is nothing to update, and a restart is a plain page reload.
 */
import { type Updates } from './updates.types';

export const updates: Updates = {
  enabled: false,
  embedded: true,
  updateId: null,
  createdAt: null,
  runtimeVersion: null,
  isNewerAvailable: async () => false,
  download: async () => {},
  restart: async () => location.reload(),
};

import { type SecureStore } from './secureStore.types';

const PREFIX = 'ostra.';

export const secureStore: SecureStore = {
  readNow: (key) => localStorage.getItem(PREFIX + key),
  read: async (key) => localStorage.getItem(PREFIX + key),
  write: async (key, value) => localStorage.setItem(PREFIX + key, value),
  remove: async (key) => localStorage.removeItem(PREFIX + key),
};

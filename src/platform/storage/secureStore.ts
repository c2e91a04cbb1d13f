import * as Store from 'expo-secure-store';

import { type SecureStore } from './secureStore.types';

const options = { keychainAccessible: Store.AFTER_FIRST_UNLOCK };

export const secureStore: SecureStore = {
  readNow: (key) => Store.getItem(key),
  read: (key) => Store.getItemAsync(key),
  write: (key, value) => Store.setItemAsync(key, value, options),
  remove: (key) => Store.deleteItemAsync(key),
};

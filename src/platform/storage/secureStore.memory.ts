import { type SecureStore } from './secureStore.types';

/** For tests: what is stored, and what is done instead of the next storage steps. */
export const stored = new Map<string, string>();
export const trouble: { [step in 'read' | 'write' | 'remove']?: () => Promise<void> | void } = {};

export const secureStore: SecureStore = {
  readNow: (key) => stored.get(key) ?? null,
  async read(key) {
    await trouble.read?.();
    return stored.get(key) ?? null;
  },
  async write(key, value) {
    await trouble.write?.();
    stored.set(key, value);
  },
  async remove(key) {
    await trouble.remove?.();
    stored.delete(key);
  },
};

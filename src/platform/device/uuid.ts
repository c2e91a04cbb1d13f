import { randomUUID } from 'expo-crypto';

/** A random id (UUID, version 4). */
export function newUuid(): string {
  try {
    return randomUUID();
  } catch {
    return fallbackUuid(); // a browser page without https has no random source of its own
  }
}

export const fallbackUuid = (): string =>
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16);
    return (place === 'x' ? digit : (digit & 3) | 8).toString(16);
  });

import { api } from './client';
import { noConnection } from './error';

/** Never from the cache. An empty body, or a public Wi-Fi's own page, is no answer: it fails as a lost connection does. */
export async function readFresh<T>(path: string): Promise<T> {
  const reply = await api.get<T | null>(path);
  if (!reply) throw noConnection();
  return reply;
}

/** For what a screen can do without: a failure and no answer are both null. */
export const readOrNull = <T>(path: string): Promise<T | null> => api.get<T | null>(path).catch(() => null);

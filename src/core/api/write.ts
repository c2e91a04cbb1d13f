import { apiRequest } from './client';
import { type ApiError } from './error';
import { readAgain } from '../load/again';

/** Nobody knows the end, or the record is no longer what the screen shows. */
const isInDoubt = ({ status }: ApiError) => status === undefined || status === 404 || status === 409;

async function send<T>(method: string, path: string, body: unknown = {}): Promise<T> {
  try {
    return await apiRequest<T>(path, { method, body: JSON.stringify(body), noPage: true });
  } catch (error) {
    // Not before whoever has sent it has put back what was shown: that would drop the new answers.
    if (isInDoubt(error as ApiError)) setTimeout(readAgain);
    if (method === 'DELETE' && (error as ApiError).status === 404) return null as T; // an earlier try has done it
    throw error;
  }
}

/**
 * What a press sends. It has three ends: done; refused, an error with a `status`; or nobody knows, an error without
 * one. Then whatever is shown is read again, so that no screen goes on showing what it only believes. What nobody has
 * pressed goes through `api`.
 */
export const write = {
  post: <T = any>(path: string, body?: unknown) => send<T>('POST', path, body),
  put: <T = any>(path: string, body?: unknown) => send<T>('PUT', path, body),
  patch: <T = any>(path: string, body?: unknown) => send<T>('PATCH', path, body),
  delete: <T = any>(path: string) => send<T>('DELETE', path),
};

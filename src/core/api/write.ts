import { apiRequest } from './client';
import { type ApiError } from './error';
import { readAgain } from '../load/again';

/** Nobody knows the end, as after a gateway's 504, or the record is no longer what the screen shows. */
const isInDoubt = ({ status = 500 }: ApiError) => status >= 500 || status === 404 || status === 409;

/** Not before whoever has sent it has put back what was shown: that would drop the new answers. */
export const readAgainAfter = (failure: ApiError): void => void (isInDoubt(failure) && setTimeout(readAgain));

async function send<T>(method: string, path: string, body: unknown = {}): Promise<T> {
  try {
    return await apiRequest<T>(path, { method, body: JSON.stringify(body), noPage: true });
  } catch (error) {
    readAgainAfter(error as ApiError);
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

import { readAgainAfter } from '../load/again';
import { apiRequest } from './client';
import { type ApiError, mayHaveArrived } from './error';
import { briefly } from './look';
import { inOwnName } from './ownName';

async function reading<T>(request: Promise<T>): Promise<T> {
  try {
    return await request;
  } catch (error) {
    readAgainAfter(error as ApiError);
    throw error;
  }
}

const request = <T>(method: string, path: string, body: unknown = {}) =>
  apiRequest<T>(path, { method, body: JSON.stringify(body), noPage: true });

const send = <T>(method: string, path: string, body?: unknown) => reading(request<T>(method, path, body));

/** Deleted twice is deleted: without an answer it is sent once more, and what is gone already is done. */
async function remove<T>(path: string): Promise<T> {
  const once = inOwnName(() => request<T>('DELETE', path));
  const twice = once().catch((error: ApiError) => {
    if (!mayHaveArrived(error) || error.status === 500) throw error; // the server's own fault is an answer
    return briefly(once());
  });
  return reading(twice).catch((error: ApiError) => {
    if (error.status === 404) return null as T;
    throw error;
  });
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
  delete: <T = any>(path: string) => remove<T>(path),
};

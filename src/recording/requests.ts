import { getToken, ownerOf } from '@/core/api/token';
import { API_URL } from '@/settings';

import { type LiveState } from './state';

type Given = {
  token: string;
  body?: unknown;
  timeoutMs: number;
  /** Shared by several requests: the end of one is the end of all. */
  abort?: AbortController;
};

/** Whose token names the recording's rider. null while another one is signed in: nothing is sent in his name. */
export async function riderToken({ owner }: LiveState): Promise<string | null> {
  const token = await getToken();
  return owner === null || ownerOf(token) === owner ? token : null;
}

/**
 * The recorder's own short requests. They must not do what the app's client does for a screen: retry, change the host,
 * or open the sign-in screen while the phone is in a pocket. `use` gets the reply within the same time limit.
 */
export async function ask<T>(
  method: 'POST' | 'DELETE',
  path: string,
  { token, body, timeoutMs, abort = new AbortController() }: Given,
  use: (reply: Response) => T | Promise<T>,
): Promise<T> {
  const { signal } = abort;
  // Not every platform ends the reading of a body with the abort: the race does.
  const aborted = new Promise<never>((_, reject) => {
    const end = () => reject(new Error('aborted'));
    if (signal.aborted) end();
    else signal.addEventListener('abort', end);
  });
  aborted.catch(() => {});
  const timer = setTimeout(() => abort.abort(), timeoutMs);
  try {
    if (signal.aborted) return await aborted;
    const reply = fetch(API_URL + path, {
      method,
      signal,
      headers: {
        ...(body !== undefined && { 'Content-Type': 'application/json' }),
        Authorization: `Bearer ${token}`,
      },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    return await Promise.race([reply.then(use), aborted]);
  } finally {
    clearTimeout(timer);
  }
}

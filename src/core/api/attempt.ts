import { mediaHostReady, rewriteMedia } from '@/core/api/mediaHosts';

import { ApiError, foreignPage, isForeignPage, isWebPage, noConnection, refusal } from './error';
import { versionHeader } from './versionHeader';

export type Init = {
  method: string;
  body?: string;
  /**
   * For whoever gives up the phone's one copy on success. A 2xx counts only with a body that is JSON or empty: any
   * other, and one that breaks off, fails as no answer does. The server may have acted all the same, so the request
   * must be one that can be sent twice.
   */
  ownAnswer?: boolean;
  /**
   * A 2xx with a web page fails as no answer does, and so does a gateway's 404: it says nothing of the record. Any other
   * body, and one that breaks off, is the server's answer.
   */
  noPage?: boolean;
  /** The id of the user in whose name alone it may go out. Somebody else may have signed in since it was decided on. */
  sender?: string | null;
};

const ORDINARY_MS = 15_000;
/** A forest's network: what a request sends gets this much more time, or a long ride would never arrive. */
const SLOWEST_BYTES_A_MS = 20;
export const HEADER_DEADLINE_MS = 5000;

export function timeoutFor(path: string): number {
  const bare = path.split('?')[0]!;
  if (/^\/(ai\/track-report|ai\/track-chat|share-card)/.test(bare)) return 75_000;
  return bare === '/auth/call/start' ? 25_000 : ORDINARY_MS;
}

export const isOrdinary = (path: string): boolean => timeoutFor(path) === ORDINARY_MS;

/**
 * Sends a request once. With `headerDeadline`, a host that does not even begin to answer is given up sooner, while a
 * slow download keeps its full time. Fails with an ApiError and nothing else.
 */
export async function attempt(
  path: string,
  { method, body, ownAnswer, noPage }: Init,
  token: string | null,
  base: string,
  headerDeadline?: number,
): Promise<unknown> {
  const limit = timeoutFor(path) + (body?.length ?? 0) / SLOWEST_BYTES_A_MS;
  const started = Date.now();
  const abort = new AbortController();
  // Not every platform ends a body's reading with the abort: the race does.
  const aborted = new Promise<never>((_, reject) => {
    abort.signal.addEventListener('abort', () => reject(noConnection()));
  });
  aborted.catch(() => {});
  let timer = setTimeout(() => abort.abort(), Math.min(headerDeadline ?? limit, limit));

  try {
    const request = fetch(base + path, {
      method,
      body,
      signal: abort.signal,
      headers: {
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}` }),
        ...(versionHeader && { 'X-App-Version': versionHeader }),
      },
    });
    const response = await Promise.race([request, aborted]);
    if (headerDeadline !== undefined) {
      clearTimeout(timer);
      timer = setTimeout(() => abort.abort(), Math.max(1000, limit - (Date.now() - started)));
    }

    await mediaHostReady;
    let text: string;
    try {
      text = await Promise.race([response.text(), aborted]);
    } catch {
      // A reading that breaks off may be asked for again. A write has been done: its answer is lost, not its effect.
      if ((method === 'GET' || ownAnswer) && response.ok) throw noConnection();
      text = '';
    }
    const isForeign = ownAnswer && response.ok && isForeignPage(text);
    const isPage = noPage && (response.ok || response.status === 404) && isWebPage(text);
    if (isForeign || isPage) throw foreignPage();
    const value = parsed(text);
    if (response.ok) return value;
    throw refusal(value, response.status);
  } catch (error) {
    throw error instanceof ApiError ? error : noConnection();
  } finally {
    clearTimeout(timer);
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(rewriteMedia(text));
  } catch {
    return null;
  }
}

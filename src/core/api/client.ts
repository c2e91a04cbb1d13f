import { router } from 'expo-router';

import { onCdnOff } from '@/core/api/mediaHosts';
import { clearToken, getToken, isCurrent, onTokenChange, ownerOf } from '@/core/api/token';
import { uptimeMs } from '@/core/time/uptime';
import { API_URL, FALLBACK_API_URL } from '@/settings';

import { countRequest, noteAnswer, requestsMade } from './answers';
import { attempt, HEADER_DEADLINE_MS, type Init, isOrdinary } from './attempt';
import { replies } from './cache';
import { type ApiError, noConnection } from './error';
import { nextWait, waitsFor } from './schedule';

export { ApiError } from './error';

const FALLBACK_MS = 600_000;
const STALLED_MS = 4700;
const GUARD_MS = 4000;

let fallbackUntil = 0;
let guardUntil = 0;
let warmed = false;
let session = 0;

onTokenChange(() => {
  session++;
  replies.clear();
  warmed = false;
});
onCdnOff(() => replies.clear());

/** Where requests go now: the second host for ten minutes after the first one has stalled. */
export const apiBase = (): string => (Date.now() < fallbackUntil ? FALLBACK_API_URL : API_URL);

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const hasStatus = (error: unknown) => (error as ApiError).status !== undefined;

/** One attempt by the rules of the two hosts: a reading that stalls on the first moves to the second at once. */
async function attemptOnHosts(path: string, init: Init, token: string | null): Promise<unknown> {
  const base = apiBase();
  const started = Date.now();
  const reads = init.method === 'GET';
  const first = base === API_URL;
  try {
    return await attempt(
      path,
      init,
      token,
      base,
      reads && first && isOrdinary(path) ? HEADER_DEADLINE_MS : undefined,
    );
  } catch (error) {
    if (!reads || hasStatus(error)) throw error;
    if (!first) {
      fallbackUntil = 0;
      throw error;
    }
    if (Date.now() - started < STALLED_MS) throw error;
    fallbackUntil = Date.now() + FALLBACK_MS;
    return attempt(path, init, token, FALLBACK_API_URL);
  }
}

function redirect(error: ApiError, path: string, token: string | null): void {
  if (Date.now() < guardUntil) return;
  if (error.status === 401 && token && !path.startsWith('/auth/') && isCurrent(token)) {
    guardUntil = Date.now() + GUARD_MS;
    void clearToken();
    go(() => router.replace('/auth'));
  } else if (error.status === 403 && error.needStepUp && !path.startsWith('/admin/2fa/')) {
    guardUntil = Date.now() + GUARD_MS;
    go(() => router.push('/admin/stepup'));
  }
}

function go(navigate: () => void): void {
  try {
    navigate();
  } catch {
    // No screen stack yet: the tab shell looks for the token when it shows.
  }
}

export async function apiRequest<T = any>(path: string, init: Partial<Init> = {}): Promise<T> {
  const asker = session;
  const token = await getToken();
  if (init.sender !== undefined && init.sender !== ownerOf(token)) throw noConnection();
  const method = (init.method ?? 'GET').toUpperCase();
  const waits = waitsFor(method, path, uptimeMs());
  const request = countRequest();
  for (let k = 1; ; k++) {
    const started = Date.now();
    try {
      const value = await attemptOnHosts(path, { ...init, method }, token);
      // A late reply to whoever was signed in before must not show to the next one.
      if (method === 'GET' && asker === session && value !== null) replies.put(path, value, request);
      if (value !== null) noteAnswer(request);
      return value as T;
    } catch (error) {
      if (hasStatus(error)) {
        redirect(error as ApiError, path, token);
        throw error;
      }
      const wait = nextWait(waits, k, Date.now() - started);
      if (wait === null) throw error;
      await pause(wait);
    }
  }
}

/** The last reply to exactly this path, if there is one. Never asks the server. */
export const peekCache = <T = any>(path: string): T | undefined => replies.get(path)?.data as T | undefined;
/** Screens call it after a change, so that the next read goes to the server. */
export const dropCache = (prefix: string): void => replies.drop(prefix);
/** The next read asks the server; without a network these replies are all that the rider has, so they stay to be shown. */
export const outdateCache = (prefix: string): void => replies.outdate(prefix);
/** What is known better than the last reply to this path tells, until one comes that was asked for later. */
export const changeCache = <T>(path: string, change: (reply: T) => T): void =>
  replies.change(path, (reply) => change(reply as T), requestsMade());
export const clearCache = (): void => replies.clear();

/** Shows the last reply at once, then asks the server unless that reply is younger than `maxAgeMs`. */
export async function swr<T = any>(path: string, maxAgeMs: number, onData?: (data: T) => void): Promise<T> {
  const entry = replies.get(path);
  if (entry) {
    onData?.(entry.data as T);
    if (maxAgeMs > 0 && Date.now() - entry.at < maxAgeMs) return entry.data as T;
  }
  const fresh = await apiRequest<T>(path);
  onData?.(fresh);
  return fresh;
}

/** Reads what the other tabs will show, once after the start and after each sign-in. */
export function warmTabsCache(delayMs = 2500): void {
  if (warmed) return;
  warmed = true;
  setTimeout(async () => {
    const season = `/profile/activity?season=${new Date().getFullYear()}`;
    for (const path of ['/garage', season, '/profile/achievements', '/events/mine', '/events/calendar']) {
      await swr(path, 20_000).catch(() => {}); // the tab itself will ask again
    }
  }, delayMs);
}

const json = (body: unknown) => JSON.stringify(body ?? {});

export const api = {
  get: <T = any>(path: string) => apiRequest<T>(path),
  post: <T = any>(path: string, body?: unknown) => apiRequest<T>(path, { method: 'POST', body: json(body) }),
  /**
   * A POST after which the phone's one copy is deleted: a public Wi-Fi's page with its 200 is no success. What may have
   * waited names its `sender`.
   */
  handOver: <T = any>(path: string, body?: unknown, sender?: string | null) =>
    apiRequest<T | null>(path, { method: 'POST', body: json(body), ownAnswer: true, sender }),
  put: <T = any>(path: string, body?: unknown) =>
    apiRequest<T>(path, { method: 'PUT', body: body === undefined ? undefined : JSON.stringify(body) }),
  patch: <T = any>(path: string, body?: unknown) =>
    apiRequest<T>(path, { method: 'PATCH', body: json(body) }),
  delete: <T = any>(path: string) => apiRequest<T>(path, { method: 'DELETE', body: '{}' }),
  swr,
  peek: peekCache,
  warmTabs: warmTabsCache,
};

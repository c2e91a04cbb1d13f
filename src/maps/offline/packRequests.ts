/*
 * Asks the server to cut map archives and turns a refusal into an error whose message can be shown
 * to the rider. The three exported requests differ in path and wording and share `askToCut`, which
 * sends the wish once and returns the reply as it came.
 */
import { apiPath } from '@/core/api/apiPath';
import { ApiError } from '@/core/api/error';
import { type Box } from '@/platform/map/surface.types';
import { API_URL } from '@/settings';

import { isGridKey } from './gridKey';
import { type Archive, type ArchiveSizes } from './packs';

/** What the server has cut: where its archives lie. */
export type PackReply = {
  /**
   * A missing or null address means that there is no such archive to fetch.
   */
  files?: Partial<Record<Archive, string | null>>;
  sizes?: ArchiveSizes;
  /** Of an area only: its grid key, and what was really cut. */
  key?: string;
  bbox?: Box;
};

type Wish = { bbox?: Box; maxzoom: number };
type Wording = (status: number, said: string) => string;

const AREA = '/map-pack';
const eventPath = (eventId: string) => apiPath`/events/${eventId}/offline-pack`;

const NO_COVERAGE = 'Офлайн-карта пока есть только для России, Беларуси и Казахстана';
export const notCut = (status: number): string => `Сервер не нарезал район (${status})`;

// Past the shared client: cutting takes longer than its limits allow, and must not be repeated.
async function askToCut(path: string, wish: Wish, token: string | null, word: Wording): Promise<PackReply> {
  const response = await fetch(API_URL + path, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: JSON.stringify(wish),
  });
  // A body that is not JSON becomes null and counts as a failure below, even with status 200.
  const reply = (await response.json().catch(() => null)) as (PackReply & { error?: unknown }) | null;
  if (response.ok && reply) return reply;
  throw new ApiError(word(response.status, String(reply?.error ?? '')), response.status);
}

export const cutArea = (wish: Wish, token: string | null) =>
  askToCut(AREA, wish, token, (status, said) => {
    if (status !== 400) return notCut(status);
    return said === 'out_of_coverage' ? NO_COVERAGE : 'Слишком большой район';
  });

export const cutEvent = (eventId: string, wish: Wish, token: string | null) =>
  askToCut(eventPath(eventId), wish, token, (status, said) => {
    // Checked before the status, because an event's refusal may carry this code with a 422.
    if (said === 'out_of_coverage') return NO_COVERAGE;
    if (status !== 400) return notCut(status);
    // Cyrillic text is taken as a message for the rider and passed on; a code such as `no_route`
    // is replaced.
    return /[а-яё]/i.test(said) ? said : 'У события пока нет маршрута для карты';
  });

/**
 * The pack's key decides whom to ask: a grid key goes to the area's path, any other to its
 * event's.
 */
export const cutSatellite = (key: string, wish: Wish, token: string | null) =>
  askToCut(
    isGridKey(key) ? AREA : eventPath(key),
    wish,
    token,
    (status) => `Сервер не нарезал спутник (${status})`,
  );

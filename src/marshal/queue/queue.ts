import { api, type ApiError } from '@/core/api/client';
import { documents } from '@/platform/storage/files';

import { isUndecided, mayPassLater, serverText } from './failures';
import { type Mark, type MarshalQueueItem, queueFile, type RefusedMark } from './queueFile';

// One queue for all events and all scanners. It has no owner: whoever is signed in sends it.

const file = queueFile(documents);

export const subscribe = file.subscribe;

/** By the id of a mark that was queued before the answer to its first sending had come. */
const firstSendings = new Map<string, Promise<unknown>>();

function itemOf({ eventId, path, body, num, label }: Mark): MarshalQueueItem {
  const id = `${Date.now()}-${Math.random().toString(36).slice(2, 8)}`;
  return { eventId, path, body, num, label, id, queuedAt: new Date().toISOString() };
}

export function enqueue(mark: Mark, underWay?: Promise<unknown>): Promise<void> {
  const item = itemOf(mark);
  if (underWay) firstSendings.set(item.id, underWay);
  return file.change(({ items }) => ({ items: [...items, item] }));
}

/** Never beside its first sending, and not again if the server has answered that. */
async function send({ id, path, body }: MarshalQueueItem): Promise<unknown> {
  const first = firstSendings.get(id);
  firstSendings.delete(id);
  try {
    if (first) return await first;
  } catch (error) {
    if (!isUndecided(error)) throw error;
  }
  return api.handOver(path, body);
}

export type Pending = { items: MarshalQueueItem[]; failed: RefusedMark[] };

export async function pending(eventId: string): Promise<Pending> {
  const { items, failed } = await file.loaded();
  const ofEvent = (mark: Mark) => mark.eventId === eventId;
  return { items: items.filter(ofEvent), failed: failed.filter(ofEvent) };
}

export const dismissFailed = (id: string): Promise<void> =>
  file.change(({ failed }) => ({ failed: failed.filter((mark) => mark.id !== id) }));

const refusedMark = (item: MarshalQueueItem, refusal: ApiError): RefusedMark => ({
  ...item,
  error: serverText(refusal) ?? 'Сервер не принял отметку',
  code: refusal.code ?? null,
  missedCps: refusal.missedCps ?? null,
  failedAt: new Date().toISOString(),
});

/** A mark that will not be sent. Its time stays for whoever adds it by hand. */
export const keepRefused = (mark: Mark, refusal: ApiError): Promise<void> =>
  file.change(({ failed }) => ({ failed: [...failed, refusedMark(itemOf(mark), refusal)] }));

export type Flushed = { sent: number; failed: number; left: number };

async function sendAll(): Promise<Flushed> {
  const count = { sent: 0, failed: 0 };
  await file.loaded();
  for (let next; (next = file.now().items[0]);) {
    const item = next;
    const refused: RefusedMark[] = [];
    try {
      await send(item);
      count.sent++;
    } catch (error) {
      if (mayPassLater(error)) break;
      if ((error as ApiError).code !== 'ALREADY_FINISHED') refused.push(refusedMark(item, error as ApiError));
    }
    count.failed += refused.length;
    // Only after the answer: killed before it, the app sends the mark again, and the server knows it by its time.
    await file.change(({ items, failed }) => ({
      items: items.filter((other) => other !== item),
      failed: [...failed, ...refused],
    }));
  }
  return { ...count, left: file.now().items.length };
}

let flushing: Promise<Flushed> | null = null;

/** Sends the marks of all events in their order, those that come meanwhile too, until one finds no way. */
export const flush = (): Promise<Flushed> => (flushing ??= sendAll().finally(() => (flushing = null)));

/** An answer that took longer says too little of when it was given. */
const ROUND_TRIP_MS = 5000;

/** Measures how far the phone's clock is from the server's. Gives the offset in force, whether it could or not. */
export async function syncClock(): Promise<number> {
  await file.loaded();
  const asked = Date.now();
  const health = await api.get<{ time?: string } | null>('/health').catch(() => null);
  const answered = Date.now();
  const offset = Math.round(new Date(health?.time ?? NaN).getTime() - (asked + answered) / 2);
  if (!Number.isNaN(offset) && Math.abs(answered - asked) < ROUND_TRIP_MS)
    await file.change(() => ({ offset }));
  return file.now().offset;
}

/** The server's time. */
export const nowMs = (): number => Date.now() + file.now().offset;
export const nowISO = (): string => new Date(nowMs()).toISOString();

import { api, ApiError } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { getOwnerId } from '@/core/api/token';
import { isOnline } from '@/platform/network/network';

import { checkClock, unsureSince } from './clock';
import {
  isNeedless,
  isTriedAgain,
  isUndecided,
  mayPassLater,
  NO_REASON,
  serverText,
  STARTED_BEFORE,
} from './failures';
import { file, type Mark, type MarshalQueueItem, type RefusedMark } from './queueFile';

// One queue for all events and all scanners. Whoever is signed in sends it, also what others have pressed.

export const subscribe = file.subscribe;

const setUnheard = (id: string, unheard?: true): Promise<void> =>
  file.change(({ items }) => ({
    items: items.map((mark) => (mark.id === id ? { ...mark, unheard } : mark)),
  }));

/** Marks whose press is not over: it alone tells of them, and sends them. */
const held = new Set<string>();

/** By the id of a mark whose press was over before the answer to its first sending had come. */
const firstSendings = new Map<string, Promise<unknown>>();

const stored = (id: string): MarshalQueueItem | RefusedMark | undefined =>
  [...file.now().items, ...file.now().failed].find((mark) => mark.id === id);

/** Also those whose press is not over. */
export const unsent = (): MarshalQueueItem[] => file.now().items;

/** The mark of that id, if it stands among the refused ones. */
export const refusedOf = (id: string): RefusedMark | undefined =>
  file.now().failed.find((mark) => mark.id === id);

/** The other marks of the same rider at the same place that the server does not hold. */
export const marksBeside = ({ id, path }: RefusedMark): MarshalQueueItem[] =>
  [...file.now().items, ...file.now().failed].filter((mark) => mark.id !== id && mark.path === path);

/** Since the press, the clock may have been measured and the time been set right. */
const timesOf = ({ body: { passedAt, startTime } }: MarshalQueueItem) => ({
  ...(passedAt && { passedAt }),
  ...(startTime && { startTime }),
});

/**
 * The place of a press in the queue. What it has taken the time for is on the disk at once: whoever then pockets the
 * phone, or ends the app, loses nothing.
 */
export function holdMark(markId?: string) {
  const id = markId ?? `${Date.now()}-${Math.random().toString(36).slice(2, 8)}`;
  held.add(id);
  const owner = getOwnerId().catch(() => null);
  let wasRefused = false;
  const taken = { id, queuedAt: new Date().toISOString(), unsure: unsureSince() };
  const isOther = (mark: MarshalQueueItem) => mark.id !== id;
  const withStoredTime = (mark: Mark, before: MarshalQueueItem | undefined): MarshalQueueItem =>
    before
      ? {
          ...mark,
          id,
          queuedAt: before.queuedAt,
          unsure: before.unsure,
          body: { ...mark.body, ...timesOf(before) },
        }
      : { ...mark, ...taken };
  const put = async (mark: Mark | null, why?: ApiError) => {
    const by = await owner;
    again.delete(id);
    await file.change(({ items, failed }) => {
      const item = mark && { ...withStoredTime(mark, stored(id)), by };
      return {
        items: [...items.filter(isOther), ...(item && !why ? [item] : [])],
        failed: [...failed.filter(isOther), ...(item && why ? [refusedMark(item, why)] : [])],
      };
    });
  };
  return {
    id,
    /** To be sent, and its first request. */
    send<Answer>(mark: Mark): { saved: Promise<void>; request: Promise<Answer | null> } {
      const saved = put(mark);
      const isFinal = !markId && !taken.unsure;
      const online = isOnline().catch(() => true);
      const request = isFinal
        ? api.handOver<Answer>(mark.path, mark.body)
        : saved.then(() => deliver<Answer>(id));
      // Without a network it has not left the phone: the next answer will be the first.
      if (mark.body.registrationIds)
        request.catch(async () => (await online) || (await setUnheard(id, true)));
      return { saved, request };
    },
    /** Not to be sent, or not yet. Its time stays for whoever adds it by hand. */
    async refuse(mark: Mark, why: ApiError): Promise<void> {
      await put(mark, why);
      wasRefused = true;
    },
    /** It was refused, and since then the queue has got it taken, or the marshal has given it up. */
    isSettled: () => wasRefused && !stored(id),
    /** It is on the server, or nobody wants it. */
    drop(): Promise<void> {
      wasRefused = false;
      return put(null);
    },
    /** The press is over: from now on the queue shows and sends it. `underWay` may still bring its answer. */
    release(underWay?: Promise<unknown>): void {
      if (!held.delete(id)) return;
      if (underWay) firstSendings.set(id, underWay);
      file.tell();
    },
  };
}

/** To a mark that the server had not heard of. Later, nobody may be left to start because of its own first try. */
function firstAnswer<Answer>(answer: Answer): Answer {
  if ((answer as { count?: number } | null)?.count === 0) throw new ApiError(STARTED_BEFORE, 409);
  return answer;
}

/** A time that is not sure may still be moved, but only until the server has heard of it. */
async function deliver<Answer>(id: string): Promise<Answer | null> {
  if (stored(id)?.unsure && !((await isOnline()) && (await checkClock()))) throw noConnection();
  const isFirst = stored(id)?.unheard;
  if (isFirst && (await isOnline())) await setUnheard(id);
  const mark = stored(id);
  const answer = mark ? await api.handOver<Answer>(mark.path, mark.body) : null;
  return isFirst ? firstAnswer(answer) : answer;
}

/** Never beside its first sending, and not again if the server has answered that. */
async function send({ id }: MarshalQueueItem): Promise<unknown> {
  const underWay = firstSendings.get(id);
  firstSendings.delete(id);
  try {
    if (underWay) return firstAnswer(await underWay);
  } catch (error) {
    if (!isUndecided(error)) throw error;
  }
  return deliver(id);
}

export type Pending = { items: MarshalQueueItem[]; failed: RefusedMark[] };

export async function pending(eventId: string): Promise<Pending> {
  const { items, failed } = await file.loaded();
  const ofEvent = (mark: MarshalQueueItem) => mark.eventId === eventId && !held.has(mark.id);
  return { items: items.filter(ofEvent), failed: failed.filter(ofEvent) };
}

export const dismissFailed = (id: string): Promise<void> =>
  file.change(({ failed }) => ({ failed: failed.filter((mark) => mark.id !== id) }));

const refusedMark = (item: MarshalQueueItem, refusal: ApiError): RefusedMark => ({
  ...item,
  error: serverText(refusal) ?? NO_REASON,
  code: refusal.code ?? null,
  missedCps: refusal.missedCps ?? null,
  missedFinalFinish: refusal.missedFinalFinish,
  failedAt: new Date().toISOString(),
});

export type Flushed = { sent: number; failed: number; left: number };

/** Somebody else has signed in on this phone, who is no marshal here: the mark waits for whoever has pressed. */
const isAnothers = async ({ by }: MarshalQueueItem, { status }: ApiError): Promise<boolean> =>
  status === 403 && Boolean(by) && by !== (await getOwnerId());

/** When a refused mark was first and last sent once more. */
const again = new Map<string, [since: number, last: number]>();
const MOST_WAIT_MS = 120_000;

/** What it waits for may be hours away: the longer it has waited, the longer it waits for its next try. */
function isDue({ id }: RefusedMark): boolean {
  const [since, last] = again.get(id) ?? [0, 0];
  // The phone's clock may have been set back.
  return Math.abs(Date.now() - last) >= Math.min((last - since) / 3, MOST_WAIT_MS);
}

let stoppedBy: ApiError | null = null;
/** What has ended the newest flush early. What a flush has left without that is another marshal's. */
export const whatStopped = (): ApiError | null => stoppedBy;

async function sendAll(): Promise<Flushed> {
  await file.loaded();
  stoppedBy = null;
  const count = { sent: 0, failed: 0 };
  const tried = new Set<string>();
  const isFree = ({ id }: MarshalQueueItem) => !held.has(id);
  const isNext = (mark: MarshalQueueItem) => isFree(mark) && !tried.has(mark.id);
  const next = (): MarshalQueueItem | RefusedMark | undefined =>
    file.now().items.find(isNext) ??
    file.now().failed.find((mark) => isTriedAgain(mark) && isNext(mark) && isDue(mark));

  for (let item; (item = next());) {
    const { id } = item;
    const before = 'error' in item ? item : null;
    let refused: RefusedMark[] = [];
    tried.add(id);
    if (before) again.set(id, [again.get(id)?.[0] ?? Date.now(), Date.now()]);
    try {
      await send(item);
      count.sent++;
    } catch (error) {
      const refusal = error as ApiError;
      if (mayPassLater(refusal)) {
        stoppedBy = refusal;
        break;
      }
      if (before && isUndecided(refusal)) continue;
      if (await isAnothers(item, refusal)) continue;
      const sent = stored(id) ?? item;
      if (!isNeedless(refusal, sent.body)) refused = [refusedMark(sent, refusal)];
    }
    if (before && before.error === refused[0]?.error) continue;
    if (!before) count.failed += refused.length;
    // Only after the answer: killed before it, the app sends the mark again, and the server knows it by its time.
    // A refused one that stands among the waiting by now has been pressed for anew: that press has its own answer.
    await file.change(({ items, failed }) => ({
      items: before ? items : items.filter((other) => other.id !== id),
      failed: before
        ? failed.flatMap((other) => (other.id === id ? refused : [other]))
        : [...failed, ...refused],
    }));
  }
  return { ...count, left: file.now().items.filter(isFree).length };
}

let flushing: Promise<Flushed> | null = null;

/**
 * Sends the marks of all events in their order, those that come meanwhile too, until one finds no way; and then those
 * that were refused for want of another marshal's.
 */
export const flush = (): Promise<Flushed> => (flushing ??= sendAll().finally(() => (flushing = null)));

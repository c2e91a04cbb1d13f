import { apiPath } from '@/core/api/apiPath';
import { outdateCache } from '@/core/api/client';
import { type ApiError, mayHaveArrived } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { write } from '@/core/api/write';
import { createEventOnce, type EventCreateState, newCreateState, stepOnce } from '@/events/createOnce';
import { type EventBrief, type EventRecord } from '@/events/records/event';
import { showToast, type ToastOptions } from '@/ui/sheets';

const READING_MS = 2000;

export const DRAFT_SAVED = 'Черновик сохранён — виден только вам в календаре';

type Body = Record<string, unknown>;

/** How far a creation has come. */
export type Progress = {
  state: EventCreateState;
  /** What the event was made of, or may have been: an answer can be lost. */
  sent: Body | null;
  /** By the step's name, what it has sent. */
  steps: Record<string, string>;
};

const newProgress = (): Progress => ({ state: newCreateState(), sent: null, steps: {} });

/** What has become of it meanwhile; null for one that was deleted. */
export const readNow = ({ id }: EventBrief): Promise<EventRecord | null> =>
  readFresh<EventRecord>(apiPath`/events/${id}`).catch((error: ApiError) => {
    if (error.status === 404) return null;
    throw error;
  });

/** As the console of such an event saves it, with null for what it no longer has. */
function correct({ id }: EventBrief, before: Body, next: Body): Promise<unknown> {
  const gone = Object.fromEntries(Object.keys(before).map((field) => [field, null]));
  const { type, ...body }: Body = { ...gone, ...next };
  return (type === 'FRIENDLY' ? write.patch : write.put)(apiPath`/events/${id}`, body);
}

/** One for each opened form: however often its button is pressed, it makes one event. */
export function newCreation(onProgress = () => {}) {
  let progress = newProgress();
  /** The form has been left since, or the app has ended: another screen may have published the event. */
  let isResumed = false;
  /** What the form itself may have made of it: it is public, too, once the answer to that was lost. */
  let ownStatuses: EventRecord['status'][] = ['DRAFT'];
  let unreadUntil = 0;

  /** A toast takes the place of the one before it: the word of a failed step gets its time to be read. */
  async function inTurn(): Promise<void> {
    const wait = unreadUntil - Date.now();
    if (wait > 0) await new Promise((resolve) => setTimeout(resolve, wait));
  }

  function restart(): void {
    progress = newProgress();
    isResumed = false;
    ownStatuses = ['DRAFT'];
    onProgress();
  }

  async function make(body: object, atOnce: object): Promise<EventBrief> {
    const next: Body = JSON.parse(JSON.stringify(body));
    const before = (progress.sent ??= next);
    const { state } = progress;
    onProgress();
    const event = await createEventOnce(state, { ...body, ...atOnce }).catch((error) => {
      if (!mayHaveArrived(error)) progress.sent = null; // there is nothing to correct
      throw error;
    });
    onProgress();
    if (JSON.stringify(before) === JSON.stringify(next)) return event;

    if (isResumed && !ownStatuses.includes((await readNow(event))?.status)) {
      restart(); // what is typed by now is another event
      return make(body, atOnce);
    }
    await correct(event, before, next);
    progress.sent = next;
    state.event = { ...event, title: String(next.title) };
    onProgress();
    return state.event;
  }

  /** Runs once for what it sends: `content` tells whether that has changed. */
  async function step(name: string, work: () => Promise<unknown>, content: unknown = null): Promise<void> {
    const { state, steps } = progress;
    const text = JSON.stringify(content);
    if (steps[name] !== text) delete state.done[name];
    await stepOnce(state, name, work);
    steps[name] = text;
    onProgress();
  }

  return {
    get progress() {
      return progress;
    },
    restart,
    resume(earlier: Progress): void {
      progress = earlier;
      isResumed = true;
    },
    inTurn,
    step,

    /** `atOnce` goes out with the creation alone. */
    async create(body: object, atOnce = {}): Promise<EventBrief> {
      await write.post('/profile/roles', { role: 'ORGANIZER' }).catch(() => null);
      return make(body, atOnce);
    },

    async publish({ id }: EventBrief): Promise<void> {
      await step('publish', () => write.post(apiPath`/events/${id}/publish`, {})).catch((error) => {
        if (mayHaveArrived(error)) ownStatuses = ['DRAFT', 'PUBLISHED', 'ACTIVE']; // of today, it is under way at once
        throw error;
      });
      outdateCache('/events');
    },

    /** A step that the event can do without: its failure is told, and the save goes on. */
    async tryStep(
      name: string,
      work: () => Promise<unknown>,
      failure: (error: Error) => string,
      content?: unknown,
    ) {
      try {
        await step(name, work, content);
      } catch (error) {
        await inTurn();
        showToast({ text: failure(error as Error), tone: 'danger' });
        unreadUntil = Date.now() + READING_MS;
      }
    },

    async close(toast: string | ToastOptions): Promise<void> {
      outdateCache('/events');
      await inTurn();
      showToast(toast);
    },
  };
}

export type Creation = ReturnType<typeof newCreation>;

/** The events that the server takes this one for; none after any other failure. */
export function duplicatesOf(error: unknown): EventBrief[] {
  const { status, duplicates } = error as ApiError;
  return status === 409 && Array.isArray(duplicates) ? duplicates : [];
}

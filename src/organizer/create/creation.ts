import { apiPath } from '@/core/api/apiPath';
import { outdateCache } from '@/core/api/client';
import { type ApiError } from '@/core/api/error';
import { write } from '@/core/api/write';
import { createEventOnce, type EventCreateState, newCreateState, stepOnce } from '@/events/createOnce';
import { type EventBrief } from '@/events/records/event';
import { showToast, type ToastOptions } from '@/ui/sheets';

const READING_MS = 2000;

export const DRAFT_SAVED = 'Черновик сохранён — виден только вам в календаре';

/** One for each opened form: however often its button is pressed, it makes one event. */
export function newCreation() {
  const state: EventCreateState = newCreateState();
  let unreadUntil = 0;

  /** A toast takes the place of the one before it: the word of a failed step gets its time to be read. */
  async function inTurn(): Promise<void> {
    const wait = unreadUntil - Date.now();
    if (wait > 0) await new Promise((resolve) => setTimeout(resolve, wait));
  }

  return {
    state,
    inTurn,

    async create(body: object): Promise<EventBrief> {
      await write.post('/profile/roles', { role: 'ORGANIZER' }).catch(() => null);
      return createEventOnce(state, body);
    },

    async publish({ id }: EventBrief): Promise<void> {
      await stepOnce(state, 'publish', () => write.post(apiPath`/events/${id}/publish`, {}));
      outdateCache('/events');
    },

    /** A step that the event can do without: its failure is told, and the save goes on. */
    async tryStep(name: string, step: () => Promise<unknown>, failure: (error: Error) => string) {
      try {
        await stepOnce(state, name, step);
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

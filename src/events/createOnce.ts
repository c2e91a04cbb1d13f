import { write } from '@/core/api/write';
import { newUuid } from '@/platform/device/uuid';

import { type EventBrief } from './records/event';

// Creating an event takes several requests, and the connection may break after any of them. The next press then goes
// on where the last one stopped: no second event, no step done twice.

export type EventCreateState = {
  /** By this id the server knows a creation that comes again. */
  readonly rid: string;
  event: EventBrief | null;
  /** The steps after the creation that have succeeded. */
  readonly done: Record<string, true>;
};

export const newCreateState = (): EventCreateState => ({ rid: newUuid(), event: null, done: {} });

/** Creates the event, or returns the one that this state has created already. */
export async function createEventOnce(state: EventCreateState, body: object): Promise<EventBrief> {
  if (state.event) return state.event;
  const reply = await write.post<({ event?: EventBrief | null } & Partial<EventBrief>) | null>('/events', {
    ...body,
    clientRequestId: state.rid,
  });
  const event = reply?.event ?? reply;
  if (!event?.id) throw new Error('Не удалось создать событие');
  state.event = event as EventBrief;
  return state.event;
}

/** Runs a step unless it has succeeded before. Says whether it ran. */
export async function stepOnce(
  state: EventCreateState,
  name: string,
  step: () => Promise<unknown>,
): Promise<boolean> {
  if (Object.hasOwn(state.done, name)) return false;
  await step();
  state.done[name] = true;
  return true;
}

/** What to say about a failed save whose event is there already; null while it is not. */
export const partialMessage = (state?: EventCreateState | null): string | null =>
  state?.event
    ? 'Создание не закончено: связь оборвалась. Нажмите ещё раз — второй записи не появится, продолжим с того же места.'
    : null;

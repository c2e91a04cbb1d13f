import { apiPath } from '@/core/api/apiPath';
import { mayHaveArrived } from '@/core/api/error';
import { briefly } from '@/core/api/look';
import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newReading } from '@/core/load/again';
import { createStore } from '@/core/state/store';
import { showError } from '@/ui/sheets';

import { type RoomingAnswer, type RoomingPlan, wholePlan } from './plan';

// An edit shows at once. The plan is saved whole, one request at a time, and each is made anew from the plan that the
// server holds: a co-organiser may be placing riders, too.

type Edit = (plan: RoomingPlan) => RoomingPlan;
type State = { answer?: RoomingAnswer; plan: RoomingPlan; saving: boolean; error: string };
type Saved = { notified: number } | null;
type Reply = Sent<{ rooming: RoomingPlan; notified: number }> | null;

const edited = (plan: RoomingPlan, edits: readonly Edit[]) => edits.reduce((now, edit) => edit(now), plan);
const isSame = (one: RoomingPlan, other: RoomingPlan) => JSON.stringify(one) === JSON.stringify(other);

/** By the event, as they outlive the pane: opened again, it must not load a plan that is about to be replaced. */
const saves = new Map<string, Promise<Saved>>();

export function roomingDesk(eventId: string) {
  const path = apiPath`/events/${eventId}/rooming`;
  const state = createStore<State>({ plan: wholePlan(null), saving: false, error: '' });
  const reading = newReading();
  const put = (part: Partial<State>) => state.set((now) => ({ ...now, ...part }));
  /** What the server is known to hold, and the edits that it has not confirmed. */
  let confirmed = state.get().plan;
  let waiting: Edit[] = [];

  async function read(): Promise<RoomingPlan> {
    const answer = await readFresh<RoomingAnswer>(path);
    confirmed = wholePlan(answer.rooming);
    put({ answer, plan: edited(confirmed, waiting), error: '' });
    return confirmed;
  }

  async function send(edits: readonly Edit[]): Promise<number> {
    const plan = edited(await read(), edits);
    try {
      const reply = await write.put<Reply>(path, plan);
      confirmed = wholePlan(reply?.rooming ?? plan);
      return reply?.notified ?? 0;
    } catch (error) {
      const isThere =
        mayHaveArrived(error) &&
        (await briefly(read()).then(
          (now) => isSame(now, plan),
          () => false,
        ));
      if (isThere) return 0;
      throw error;
    }
  }

  async function sendAll(): Promise<Saved> {
    let notified = 0;
    for (;;) {
      const sent = [...waiting];
      let failure: unknown = null;
      try {
        notified += await send(sent);
        waiting = waiting.slice(sent.length);
      } catch (error) {
        failure = error;
      }
      if (waiting.length > (failure ? sent.length : 0)) continue; // with the edits that came meanwhile
      waiting = [];
      saves.delete(eventId);
      put({ plan: confirmed, saving: false });
      if (!failure) return { notified };
      showError(failure);
      return null;
    }
  }

  return {
    state,
    reading,
    /** A plan that is shown stays when it cannot be read again. */
    async load(): Promise<void> {
      await saves.get(eventId);
      try {
        await reading.follow(read);
      } catch (error) {
        if (!state.get().answer)
          put({ error: (error as Error).message || 'Не удалось загрузить расселение' });
      }
    },
    /**
     * Resolves when the server has the edit, or with null when it has been taken back. The edit may run several times,
     * each time on a newer plan: new rooms bring their ids along.
     */
    change(edit: Edit): Promise<Saved> {
      waiting = [...waiting, edit];
      put({ plan: edit(state.get().plan), saving: true });
      if (!saves.has(eventId)) saves.set(eventId, sendAll());
      return saves.get(eventId)!;
    },
  };
}

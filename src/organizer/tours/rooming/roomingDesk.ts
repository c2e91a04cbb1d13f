import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { createStore } from '@/core/state/store';
import { showError } from '@/ui/sheets';

import { type RoomingAnswer, type RoomingPlan, wholePlan } from './plan';

// An edit shows at once, and the plan is saved whole: one request at a time, and the newest plan goes next.

type State = { answer?: RoomingAnswer; plan: RoomingPlan; saving: boolean; error: string };
type Saved = { notified: number } | null;

/** By the event, as they outlive the pane: opened again, it must not load a plan that is about to be replaced. */
const saves = new Map<string, Promise<Saved>>();

export function roomingDesk(eventId: string) {
  const path = apiPath`/events/${eventId}/rooming`;
  let confirmed = wholePlan(null);
  const state = createStore<State>({ plan: confirmed, saving: false, error: '' });
  const put = (part: Partial<State>) => state.set((now) => ({ ...now, ...part }));

  async function sendNewest(): Promise<Saved> {
    let notified = 0;
    for (;;) {
      const sent = state.get().plan;
      let failure: unknown = null;
      try {
        const reply = await write.put<Sent<{ rooming: RoomingPlan; notified: number }> | null>(path, sent);
        confirmed = wholePlan(reply?.rooming ?? sent);
        notified += reply?.notified ?? 0;
      } catch (error) {
        failure = error;
      }
      if (state.get().plan !== sent) continue; // the newer plan holds this edit too
      saves.delete(eventId);
      put({ plan: confirmed, saving: false });
      if (!failure) return { notified };
      showError(failure);
      return null;
    }
  }

  return {
    state,
    async load(): Promise<void> {
      await saves.get(eventId);
      try {
        const answer = await readFresh<RoomingAnswer>(path);
        confirmed = wholePlan(answer.rooming);
        put({ answer, plan: confirmed, error: '' });
      } catch (error) {
        put({ error: (error as Error).message || 'Не удалось загрузить расселение' });
      }
    },
    /** Resolves when the server has the edit, or with null when it has been taken back. */
    change(edit: (plan: RoomingPlan) => RoomingPlan): Promise<Saved> {
      put({ plan: edit(state.get().plan), saving: true });
      if (!saves.has(eventId)) saves.set(eventId, sendNewest());
      return saves.get(eventId)!;
    },
  };
}

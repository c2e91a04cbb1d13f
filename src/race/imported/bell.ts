import { apiPath } from '@/core/api/apiPath';
import { inOwnName } from '@/core/api/ownName';
import { write } from '@/core/api/write';
import { promptPush } from '@/core/push';
import { serial } from '@/core/state/serial';
import { createStore } from '@/core/state/store';
import { showError, showToast } from '@/ui/sheets';

export const REMINDER_PROMISE = 'Напомним за неделю и за день до старта';

/** The reminder of an announced race. Every press shows at once; the server hears of them in their order. */
export function newBell(eventId: string, watching: boolean) {
  const path = apiPath`/events/${eventId}/watch`;
  const shown = createStore(watching);
  const inOrder = serial();
  let saved = watching;
  let unsent = 0;

  return {
    shown,
    /** What a load of the event has said. */
    follow(sent: boolean): void {
      if (unsent === 0) shown.set((saved = sent));
    },
    async toggle(): Promise<void> {
      const on = !shown.get();
      shown.set(on);
      unsent++;
      try {
        await inOrder(inOwnName(() => (on ? write.post(path) : write.delete(path))));
        saved = on;
        if (on && shown.get()) {
          showToast(REMINDER_PROMISE);
          void promptPush('watch');
        }
      } catch (error) {
        showError(error);
      }
      if (--unsent === 0) shown.set(saved);
    },
  };
}

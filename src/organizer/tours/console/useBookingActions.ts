import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { createStore, useStore } from '@/core/state/store';
import { plural } from '@/core/text/numbers';
import { type Booking } from '@/events/records/registration';
import { askRejectReason } from '@/organizer/race/admission/rejectReason';
import { openPrompt, runAction, showToast } from '@/ui/sheets';

import { type WaitlistEntry } from '../bookings/records';
import { nameOf } from '../bookings/states';

/** What the organiser does to a booking or a place in the queue. Each action ends with `reload`. */
export function useBookingActions(eventId: string, reload: () => Promise<void>) {
  // A lock for each rider: on a slow network the next one can be admitted meanwhile.
  const [working] = useState(() => createStore<Id[]>([]));
  // By the prompt's title. A text that was swiped away, or not accepted, is offered again.
  const [unsent] = useState(() => new Map<string, string>());

  async function once(id: Id, request: () => Promise<unknown>, done: string): Promise<boolean> {
    if (working.get().includes(id)) return false;
    working.set((ids) => [...ids, id]);
    const isDone = await runAction(() => request().then(reload), { done });
    working.set((ids) => ids.filter((one) => one !== id));
    return isDone;
  }

  function notify(userIds: Id[], initial = '', title = 'Уведомление участникам'): void {
    const n = userIds.length;
    if (n === 0) return;
    openPrompt({
      title,
      initial: unsent.get(title)?.trim() || initial,
      body: `Придёт уведомлением на телефон: ${n} ${plural(n, 'участнику', 'участникам', 'участникам')}.`,
      placeholder: 'Например: сбор в 9:00 у базы, не забудьте документы',
      optional: false,
      onType: (text) => unsent.set(title, text),
      async onConfirm(text) {
        const isSent = await runAction(async () => {
          const reply = await write.post<{ sent?: number } | null>(apiPath`/events/${eventId}/notify`, {
            userIds,
            text,
          });
          unsent.delete(title);
          showToast(`Отправлено: ${reply?.sent ?? n}`);
        });
        if (!isSent) notify(userIds, initial, title);
      },
    });
  }

  return {
    working: useStore(working),
    notify,
    admit: (booking: Booking) =>
      once(
        booking.id,
        () => write.patch(apiPath`/registrations/${booking.id}/admit`, {}),
        `${nameOf(booking)} в туре`,
      ),
    reject: ({ id, user }: Booking) =>
      askRejectReason({
        name: user?.name,
        onReason: (reason) =>
          runAction(() => write.patch(apiPath`/registrations/${id}/reject`, { reason }).then(reload)),
      }),
    reviewPayment: ({ id }: Booking, status: 'APPROVED' | 'REJECTED') =>
      runAction(() => write.patch(apiPath`/registrations/${id}/payment-doc/review`, { status }).then(reload)),
    promote: (entry: WaitlistEntry) =>
      once(
        entry.user.id,
        () => write.post(apiPath`/events/${eventId}/waitlist/${entry.user.id}/promote`, {}),
        `${nameOf(entry)}: заявка создана`,
      ),
    removeWait: (entry: WaitlistEntry) =>
      runAction(() => write.delete(apiPath`/events/${eventId}/waitlist/${entry.user.id}`).then(reload), {
        confirm: {
          title: 'Убрать из листа ожидания?',
          body: `${nameOf(entry)} не получит место автоматически.`,
          confirmLabel: 'Убрать',
          tone: 'danger',
        },
      }),
  };
}

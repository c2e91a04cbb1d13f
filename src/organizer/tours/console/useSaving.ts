import { useEffect, useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { publishDraft } from '@/events/eventLife';
import { letGo } from '@/organizer/create/newEvent';
import { endTyping, useFormErrors } from '@/ui/form';
import { runAction, showToast, useAction } from '@/ui/sheets';

import { isLive } from '../bookings/states';
import { problemOf, seatsProblem, tourUpdate } from '../editors/form';
import { type Tour } from './useTour';

/** The toast of the save is read first. */
const REPRICE_AFTER_MS = 400;

/** Saving and publishing, which never overlap, and the new prices that a save may bring. */
export function useSaving({ id, desk, loadOutdated }: Tour, showBasics: () => void) {
  const { errors, fail, clear } = useFormErrors();
  const [busy, run] = useAction();
  const [repricing, setRepricing] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const put = () =>
    desk.save((form, { event }) =>
      write.put<{ waitlistPromoted?: number } | null>(apiPath`/events/${id}`, tourUpdate(form, event)),
    );

  async function send(leave?: () => void) {
    const reply = await put();
    void letGo(id);
    const promoted = reply?.waitlistPromoted;
    const done = dotted('Сохранено', promoted && `из листа ожидания: ${promoted}`);
    if (leave && !desk.state.get().dirty) {
      showToast(done);
      return leave();
    }
    await desk.load();
    showToast(done);
    if ((await loadOutdated()).length === 0) return;
    // Not over somebody who is typing again: the offer waits among the prices.
    timer.current = setTimeout(() => desk.state.get().dirty || setRepricing(true), REPRICE_AFTER_MS);
  }

  /** Tells what is wrong. */
  function maySave(): boolean {
    const { form, data } = desk.state.get();
    if (!form || !data) return false;
    const problem = problemOf(form);
    if (problem) {
      fail(...problem);
      showBasics();
      return false;
    }
    const crowd = seatsProblem(form, data.event, data.bookings.filter(isLive).length);
    if (crowd) showToast({ text: crowd, tone: 'danger' });
    return !crowd;
  }

  /** Riders book at what the server has: it must be what the console shows. */
  async function publish() {
    if (desk.state.get().dirty) await put();
    await publishDraft(id);
    await desk.load();
  }

  return {
    errors,
    clear,
    busy,
    repricing,
    setRepricing,
    save(leave?: () => void) {
      if (maySave()) return run(() => send(leave));
    },
    publish() {
      endTyping();
      if (desk.state.get().dirty && !maySave()) return;
      return run(publish, {
        confirm: {
          title: 'Опубликовать тур?',
          body: 'Тур появится в календаре и станет виден всем участникам.',
          confirmLabel: 'Опубликовать',
        },
        done: 'Тур опубликован — теперь виден участникам',
      });
    },
    reprice: (regIds: string[]) =>
      runAction(async () => {
        const reply = await write.post<{ updated?: number } | null>(apiPath`/events/${id}/reprice`, {
          regIds,
        });
        setRepricing(false);
        await desk.reload();
        await loadOutdated();
        showToast(`Заявки пересчитаны: ${reply?.updated ?? 0}`);
      }),
  };
}

export type Saving = ReturnType<typeof useSaving>;

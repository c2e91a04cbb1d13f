/*
 * Starts all admitted riders, or those of one class, with a single mark. Opening the sheet fills
 * `admitted` in the scanner's state, and the start later picks its riders from there. The lock
 * wraps the whole run, from the choice of riders through the confirmation to the server's answer.
 * Meanwhile `massStart` goes from 'open' to 'sending' and then to 'closed', or back to 'open' when
 * sending fails.
 */
import { type Id, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { fmtClock } from '@/core/time/clock';
import { CLASS_LABELS } from '@/events/classes';
import { vibrate } from '@/platform/device/vibrate';
import { openConfirm, showError, showToast } from '@/ui/sheets';

import { type MarshalParticipant } from '../records';
import { BUZZ, QUEUED } from './fixation';
import { logFailure } from './loads';
import { batchStartPath } from './paths';
import { ridersText, sendStart, startBanner, startOf } from './starts';
import { pressed, type Scanner } from './state';

const codeOf = (rider: MarshalParticipant) => rider.class?.name || rider.className;

/** In the order in which they first occur. */
export const classesOf = (admitted: MarshalParticipant[]) =>
  [...new Set(admitted.flatMap((rider) => codeOf(rider) || []))].map((code) => {
    const riders = admitted.filter((rider) => codeOf(rider) === code);
    // The code was taken from this same list, so the group has at least one rider.
    return { code, classId: riders[0]!.classId, count: riders.length };
  });

export async function openMassStart({ riders, change }: Scanner): Promise<void> {
  change({ massStart: 'open' });
  const offer = (list: MarshalParticipant[]) =>
    change({ admitted: list.filter(({ status }) => status === 'ADMITTED') });
  // If the reload fails, the list offered from the known riders stays; the failure is only logged.
  try {
    offer(await riders.known()); // the flag does not wait for a network that stalls
    offer(await riders.reload());
  } catch (error) {
    logFailure('regs', error);
  }
}

async function startTogether(scanner: Scanner, which: Id | null | undefined) {
  const isAll = which === 'ALL';
  // The riders are fixed here, before the question: the count that the marshal confirms is the
  // count that is sent, even if `admitted` is reloaded meanwhile.
  const riders = scanner.state.get().admitted.filter(({ classId }) => isAll || sameId(classId, which));
  // The app's toast: the scanner's own banner lies under the sheet.
  if (!riders.length) return showToast({ text: 'Нет участников', tone: 'info' });
  const code = codeOf(riders[0]!);
  const what = isAll ? 'Все классы' : (own(CLASS_LABELS, code) ?? code ?? String(which));
  const count = `${riders.length} ${plural(riders.length, 'участника', 'участников', 'участников')}`;
  // Resolves to null when the sheet goes without a confirmation. A promise settles once, so an
  // onGone that follows onConfirm changes nothing.
  const heldMs = await new Promise<number | null>((resolve) => {
    void openConfirm({
      unasked: true,
      title: 'Масс-старт',
      body: `Стартовать ${count} (${isAll ? 'все классы' : what}) прямо сейчас? Отметки будут проставлены всем разом.`,
      confirmLabel: 'Старт',
      onConfirm: (held = 0) => resolve(held),
      onGone: () => resolve(null), // too late to change a time
    });
  });
  // Compared with null because 0 is a valid answer: onConfirm falls back to it.
  if (heldMs === null) return;

  scanner.change({ massStart: 'sending' });
  await pressed(scanner, { heldMs, takesNumber: false }, async (press) => {
    const body = { registrationIds: riders.map(({ id }) => id), ...startOf(scanner, press) };
    const mark = { path: batchStartPath(scanner), body, num: what, label: 'МАСС-СТАРТ' } as const;
    const answer = await sendStart(scanner, press, mark);
    // Closed for a queued start as well, which ends here without the banner or the vibration
    // below.
    scanner.change({ massStart: 'closed' });
    if (answer === QUEUED) return;
    vibrate(BUZZ.groupStart);
    // The server's count comes first; the number of riders sent stands in when the answer has
    // none.
    const sub = dotted(ridersText(answer.count ?? riders.length), fmtClock(press.at));
    const banner = startBanner(`МАСС-СТАРТ · ${what}`, sub, riders.length, answer.count);
    scanner.show({ ...banner, icon: 'people' });
  });
}

/** `which` is "ALL" or the id of a class. Its time is that of the confirmation. */
export const triggerMassStart = (scanner: Scanner, which: Id | null | undefined) =>
  scanner.massStartLock
    .run(() => startTogether(scanner, which))
    .catch((error) => {
      // Only a failure while sending reopens the choice; one before that has left the state as it
      // was.
      if (scanner.state.get().massStart === 'sending') scanner.change({ massStart: 'open' });
      showError(error);
    });

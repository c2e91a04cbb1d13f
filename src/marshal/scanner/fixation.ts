import { ApiError } from '@/core/api/client';
import { vibrate } from '@/platform/device/vibrate';

import { isUndecided, mayPassLater } from '../queue/failures';
import { type Mark } from '../queue/queueFile';
import { clockOf } from '../records';
import { flushQueue } from './loads';
import { LATE, type Press } from './press';
import { type Scanner, type Typed } from './state';

// What starts and passes have in common.

/** The marshal looks at the track, not at the phone: each outcome feels different. */
export const BUZZ = {
  queued: [0, 60, 60, 60],
  fixed: 200,
  finalLap: [0, 100, 80, 100, 80, 200],
  groupStart: [0, 100, 80, 200],
  failure: [0, 100, 100, 100],
  missedCheckpoint: [0, 100, 100, 100, 100, 100],
  lineDue: [0, 200, 100, 200],
};

const UNKNOWN = new ApiError('Нет участника с таким номером');

/**
 * The rider with that number. When there is none, the marshal is told. `mark` is what he has pressed for: its time is
 * kept, for the number may be that of a rider who is not in the list.
 */
export async function lookUp(
  { eventId, riders, show }: Scanner,
  press: Press,
  num: string,
  mark?: Omit<Mark, 'eventId' | 'path'>,
): Promise<Typed | null> {
  const keep = (why: ApiError) => mark && press.mark.refuse({ ...mark, eventId, path: '' }, why);
  let found = riders.find(num);
  if (!found) {
    void keep(UNKNOWN);
    found = await riders.search(num, press).catch(async (error: ApiError) => {
      await keep(error);
      throw error;
    });
  }
  if (found) return { num, regId: found.id, name: found.name || found.userName || '' };
  if (mark) vibrate(BUZZ.failure);
  show({ tone: 'danger', title: `Участник #${num} не найден` });
  return null;
}

export const QUEUED = Symbol('queued');

/**
 * Puts a mark into the queue, and hands it to the server at once. An answer takes it out again; a refusal moves it to
 * the refused ones, and fails: whoever catches it may decide otherwise.
 */
export async function sendMark<Answer>(scanner: Scanner, press: Press, mark: Omit<Mark, 'eventId'>) {
  const { body, num, label } = mark;
  const whole = { ...mark, eventId: scanner.eventId };
  const { saved, request } = press.mark.send<Answer>(whole);
  let underWay: typeof request | undefined;
  let reason = 'Нет связи';
  try {
    const answer = await press.within(request);
    if (answer !== LATE) {
      void press.mark.drop();
      return answer ?? ({} as Partial<Answer>);
    }
    underWay = request;
  } catch (error) {
    const refusal = error as ApiError;
    if (!isUndecided(refusal)) {
      await press.mark.refuse(whole, refusal);
      throw error;
    }
    if (refusal.status! >= 500) reason = 'Сервер не ответил';
  }
  press.mark.release(underWay);
  await saved; // it is told as saved only once it is
  vibrate(BUZZ.queued);
  scanner.show({
    tone: 'gold',
    icon: 'cloud-offline',
    title: `${label} #${num} · СОХРАНЕНО`,
    sub: `${reason}. Время ${clockOf(body)} — отправим автоматически`,
  });
  // A late answer is the queue's: a refusal then stands among the refused marks, with its time.
  const settle = () => flushQueue(scanner);
  void underWay?.then(settle, (error) => (mayPassLater(error) ? undefined : settle()));
  return QUEUED;
}

import { api, ApiError } from '@/core/api/client';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';

import { isSettledHere, isUndecided, mayPassLater } from '../queue/failures';
import { enqueue, keepRefused } from '../queue/queue';
import { type Mark } from '../queue/queueFile';
import { type MarshalMark } from '../records';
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

export const clockOf = ({ passedAt, startTime }: MarshalMark): string => fmtClock(passedAt ?? startTime);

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
  const keep = async (why: ApiError) => mark && keepRefused({ ...mark, eventId, path: '' }, why);
  try {
    const found = await riders.findReg(num, press);
    if (found) return { num, regId: found.id, name: found.name || found.userName || '' };
  } catch (error) {
    await keep(error as ApiError);
    throw error;
  }
  if (mark) vibrate(BUZZ.failure);
  show({ tone: 'danger', title: `Участник #${num} не найден` });
  await keep(new ApiError('Нет участника с таким номером'));
  return null;
}

export const QUEUED = Symbol('queued');

/** Hands a mark to the server, or else to the queue: it is told as saved only once it is. Fails with a refusal. */
export async function sendMark<Answer>(scanner: Scanner, press: Press, mark: Omit<Mark, 'eventId'>) {
  const { path, body, num, label } = mark;
  const { eventId } = scanner;
  const request = api.handOver<Answer>(path, body);
  let underWay: typeof request | undefined;
  let reason = 'Нет связи';
  try {
    const answer = await press.within(request);
    if (answer !== LATE) return answer ?? ({} as Partial<Answer>);
    underWay = request;
  } catch (error) {
    const refusal = error as ApiError;
    if (!isUndecided(refusal)) {
      if (!isSettledHere(refusal)) await keepRefused({ ...mark, eventId }, refusal);
      throw error;
    }
    if (refusal.status! >= 500) reason = 'Сервер не ответил';
  }
  await enqueue({ ...mark, eventId }, underWay);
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

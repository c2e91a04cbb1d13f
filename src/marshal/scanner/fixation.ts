import { api } from '@/core/api/client';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';

import { mayPassLater } from '../queue/failures';
import { enqueue } from '../queue/queue';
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

/** The rider with that number. When there is none, the marshal is told. */
export async function lookUp(
  scanner: Scanner,
  press: Press,
  num: string,
  { buzz = true } = {},
): Promise<Typed | null> {
  const found = await scanner.riders.findReg(num, press);
  if (found) return { num, regId: found.id, name: found.name || found.userName || '' };
  if (buzz) vibrate(BUZZ.failure);
  scanner.show({ tone: 'danger', title: `Участник #${num} не найден` });
  return null;
}

export const QUEUED = Symbol('queued');

/** Hands a mark to the server, or else to the queue: it is told as saved only once it is. Fails with a refusal. */
export async function sendMark<Answer>(scanner: Scanner, press: Press, mark: Omit<Mark, 'eventId'>) {
  const { path, body, num, label } = mark;
  const request = api.handOver<Answer>(path, body);
  let underWay: typeof request | undefined;
  try {
    const answer = await press.within(request);
    if (answer !== LATE) return answer ?? ({} as Partial<Answer>);
    underWay = request;
  } catch (error) {
    if (!mayPassLater(error)) throw error;
  }
  await enqueue({ ...mark, eventId: scanner.eventId }, underWay);
  vibrate(BUZZ.queued);
  scanner.show({
    ...{ tone: 'gold', icon: 'cloud-offline', title: `${label} #${num} · СОХРАНЕНО` },
    sub: `Нет связи. Время ${clockOf(body)} — отправим автоматически`,
  });
  // A late answer is the queue's: a refusal then stands among the refused marks, with its time.
  const settle = () => flushQueue(scanner);
  void underWay?.then(settle, (error) => (mayPassLater(error) ? undefined : settle()));
  return QUEUED;
}

import { router } from 'expo-router';

import { api, type ApiError } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';
import { fmtMinutes } from '@/race/results/times';
import { openConfirm, showError, showToast } from '@/ui/sheets';

import { scannerPath } from '../openScanner';
import { serverText } from '../queue/failures';
import { nowISO } from '../queue/queue';
import { type CpPassAnswer, type MarshalMark } from '../records';
import { BUZZ, lookUp, QUEUED, sendMark } from './fixation';
import { loadLog } from './loads';
import { passPath } from './paths';
import { type Press } from './press';
import { type Banner, clearNumber, kindOf, pressed, type Scanner, type Typed } from './state';

type Outcome = Banner & { buzz?: number | number[] };

function outcomeOf(answer: CpPassAnswer, { num, name }: Typed, atFinish: boolean, forced: boolean): Outcome {
  if (!forced && (answer.duplicate || answer.healed))
    return { tone: 'info', title: `#${num}: отметка уже на сервере` };
  if (atFinish && answer.isFinalLap) {
    const title = `ФИНИШ #${num}${forced ? ' [ШТРАФ]' : ''}`;
    return {
      tone: 'gold',
      icon: 'flag',
      title,
      sub: dotted(name, fmtMinutes(answer.totalTimeSec)),
      buzz: BUZZ.finalLap,
    };
  }
  const fixed = { sub: name, buzz: BUZZ.fixed };
  if (forced) return { ...fixed, tone: 'amber', title: `КП #${num} [ШТРАФ]` };
  const lap = `КРУГ ${answer.lapNumber ?? '—'} из ${answer.totalLaps ?? '—'}`;
  return { ...fixed, tone: 'accent', title: `${atFinish ? lap : 'КП'} · #${num}` };
}

const isAtFinish = ({ state }: Scanner) => kindOf(state.get().checkpoint) === 'finish';
const markOf = (scanner: Scanner, num: string, body: MarshalMark) =>
  ({ num, body, label: isAtFinish(scanner) ? 'ФИНИШ' : 'КП' }) as const;

async function sendPass(scanner: Scanner, press: Press, rider: Typed, body: MarshalMark) {
  const atFinish = isAtFinish(scanner);
  const path = passPath(scanner, rider.regId, scanner.checkpointId);
  const mark = { path, ...markOf(scanner, rider.num, body) };
  const answer = await sendMark<CpPassAnswer>(scanner, press, mark);
  clearNumber(scanner, press);
  if (answer === QUEUED) return;
  const { buzz, ...banner } = outcomeOf(answer, rider, atFinish, Boolean(body.force));
  if (buzz) vibrate(buzz);
  scanner.show(banner);
  void loadLog(scanner);
}

/** Never queued: the server has kept the refused mark for the organiser. */
async function moveMarkToRightScanner(
  scanner: Scanner,
  refusal: ApiError,
  { num, regId }: Typed,
  pressedAt: string,
) {
  const target = refusal.target as { mode?: string; checkpointId: Id } | null;
  if (!target) throw refusal;
  const { eventId } = scanner;
  const mode = target.mode === 'race' ? 'race' : 'qualification';
  const toRace = mode === 'race';
  const passedAt = refusal.passedAt ?? pressedAt;
  const agreed = await openConfirm({
    title: toRace ? 'Открыт сканер квалификации' : 'Открыт сканер гонки',
    body: toRace
      ? `№${num} сейчас в гонке. Перенести отметку (${fmtClock(passedAt)}) и открыть сканер гонки?`
      : `№${num} сейчас в квалификации. Перенести отметку (${fmtClock(passedAt)}) и открыть сканер квалификации?`,
    confirmLabel: 'Перенести и открыть',
  });
  if (!agreed) return;
  await api.handOver(passPath({ eventId, mode }, regId, target.checkpointId), { passedAt });
  vibrate(BUZZ.fixed);
  // The app's toast: this scanner's own banner goes with its screen.
  showToast(`Отметка #${num} перенесена ${toRace ? 'в гонку' : 'в квалификацию'}`);
  router.replace(scannerPath(eventId, target.checkpointId, !toRace));
}

async function answerRefusal(
  scanner: Scanner,
  press: Press,
  refusal: ApiError,
  rider: Typed,
  passedAt: string,
) {
  if (refusal.code === 'ALREADY_FINISHED') {
    scanner.show({ tone: 'info', title: `#${rider.num}: ${refusal.message}` });
    return clearNumber(scanner, press);
  }
  vibrate(BUZZ.failure);
  if (refusal.code === 'WRONG_SCANNER') return moveMarkToRightScanner(scanner, refusal, rider, passedAt);
  if (!refusal.missedCps) throw refusal;
  vibrate(BUZZ.missedCheckpoint);
  const text = serverText(refusal) ?? `Пропущены: ${[refusal.missedCps].flat().join(', ')}`;
  scanner.change({ prompt: { rider, text, passedAt, finalFinish: Boolean(refusal.missedFinalFinish) } });
}

async function passByNumber(scanner: Scanner, press: Press) {
  const passedAt = nowISO();
  const { typed } = scanner.state.get();
  const rider = await lookUp(scanner, press, typed, markOf(scanner, typed, { passedAt }));
  if (!rider) return;
  await sendPass(scanner, press, rider, { passedAt }).catch((refusal) =>
    answerRefusal(scanner, press, refusal, rider, passedAt),
  );
}

/** The button of a checkpoint and of the finish. */
export const fixCp = (scanner: Scanner) =>
  scanner.lock.run(() => pressed(scanner, (press) => passByNumber(scanner, press))).catch(showError);

/** With the time of the first press, however long the marshal has thought about it. */
export async function forceCp(scanner: Scanner): Promise<void> {
  const { prompt, typed } = scanner.state.get();
  if (!prompt) return;
  scanner.change({ prompt: null });
  const { rider, passedAt } = prompt;
  const force = (press: Press) => sendPass(scanner, press, rider, { force: true, passedAt });
  await scanner.lock
    .run(() => pressed(scanner, force, { takesNumber: typed === rider.num }))
    .catch(showError);
}

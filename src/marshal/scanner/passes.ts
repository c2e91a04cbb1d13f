import { router } from 'expo-router';

import { type ApiError } from '@/core/api/client';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';
import { fmtMinutes } from '@/race/results/times';
import { openConfirm, showError, showToast } from '@/ui/sheets';

import { scannerPath } from '../openScanner';
import { isNeedless, NO_REASON } from '../queue/failures';
import { dismissFailed, marksBeside, refusedOf } from '../queue/queue';
import { type Mark, type RefusedMark } from '../queue/queueFile';
import { type CpPassAnswer, type MarshalMark } from '../records';
import { BUZZ, lookUp, QUEUED, sendMark } from './fixation';
import { loadLog } from './loads';
import { passPath } from './paths';
import { type Press } from './press';
import {
  type Banner,
  clearNumber,
  isTypedOn,
  kindOf,
  type MissedCpPrompt,
  pressed,
  refusedPress,
  type Scanner,
  takesPress,
  type Typed,
} from './state';

type Outcome = Banner & { buzz?: number | number[] };

function outcomeOf(
  answer: CpPassAnswer,
  { num, name }: MissedCpPrompt['rider'],
  atFinish: boolean,
  forced: boolean,
): Outcome {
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
  const lap = `КРУГ ${answer.lapNumber ?? '—'} из ${answer.totalLaps ?? '—'}`;
  if (!forced) return { ...fixed, tone: 'accent', title: `${atFinish ? lap : 'КП'} · #${num}` };
  const where = atFinish && answer.lapNumber ? `${lap} ·` : 'КП';
  return { ...fixed, tone: 'amber', title: `${where} #${num} [ШТРАФ]` };
}

const isAtFinish = ({ state }: Scanner) => kindOf(state.get().checkpoint) === 'finish';
const markOf = (scanner: Scanner, num: string, body: MarshalMark) =>
  ({ num, body, label: isAtFinish(scanner) ? 'ФИНИШ' : 'КП' }) as const;

async function sendPass(
  scanner: Scanner,
  press: Press,
  rider: MissedCpPrompt['rider'],
  mark: Omit<Mark, 'eventId'>,
) {
  const answer = await sendMark<CpPassAnswer>(scanner, press, mark);
  clearNumber(scanner, press);
  if (answer === QUEUED) return;
  const { buzz, ...banner } = outcomeOf(answer, rider, mark.label === 'ФИНИШ', Boolean(mark.body.force));
  if (buzz) vibrate(buzz);
  scanner.show(banner);
  void loadLog(scanner);
}

/** Never queued: the server has kept the refused mark for the organiser. */
async function moveMarkToRightScanner(
  scanner: Scanner,
  press: Press,
  refusal: ApiError,
  { num, regId }: Typed,
) {
  const target = refusal.target as { mode?: string; checkpointId: Id } | null;
  if (!target) throw refusal;
  const { eventId } = scanner;
  const mode = target.mode === 'race' ? 'race' : 'qualification';
  const toRace = mode === 'race';
  const passedAt = refusal.passedAt ?? press.at;
  const path = passPath({ eventId, mode }, regId, target.checkpointId);
  const mark = { path, ...markOf(scanner, num, { passedAt }) };
  const agreed = await openConfirm({
    unasked: true,
    title: toRace ? 'Открыт сканер квалификации' : 'Открыт сканер гонки',
    body: toRace
      ? `№${num} сейчас в гонке. Перенести отметку (${fmtClock(passedAt)}) и открыть сканер гонки?`
      : `№${num} сейчас в квалификации. Перенести отметку (${fmtClock(passedAt)}) и открыть сканер квалификации?`,
    confirmLabel: 'Перенести и открыть',
  });
  if (!agreed) return void press.mark.drop();
  // The app's toasts: this scanner's own banner goes with its screen.
  try {
    await write.post(path, mark.body);
    void press.mark.drop();
    vibrate(BUZZ.fixed);
    showToast(`Отметка #${num} перенесена ${toRace ? 'в гонку' : 'в квалификацию'}`);
  } catch (error) {
    if (!(error as ApiError).missedCps) throw error;
    // In the right scanner the marshal decides on it.
    await press.mark.refuse({ ...mark, eventId }, error as ApiError);
    showError(error);
  }
  router.replace(scannerPath(eventId, target.checkpointId, !toRace));
}

/** Marks further apart are surely of two laps. */
const NEAR_MS = 5 * 60_000;

/** A number that was typed anew has two marks. Both of them held would be two laps. */
function warnOfSecond({ state }: Scanner, mark: RefusedMark): string {
  const { log } = state.get();
  const times = [
    ...marksBeside(mark).map(({ body }) => body.passedAt),
    ...log.filter((row) => String(row.start_number) === mark.num).map((row) => row.passed_at),
  ];
  const isNear = (at: string | null | undefined) =>
    Math.abs(Date.parse(at ?? '') - Date.parse(mark.body.passedAt ?? '')) < NEAR_MS;
  const near = times.find(isNear);
  return near ? `. Есть и отметка ${fmtClock(near)}: если проезд один, фиксируйте одну` : '';
}

/** Whether a pass is to be held although its rider has missed checkpoints. Until then it stands among the refused ones. */
export function askAbout(scanner: Scanner, markId: string): void {
  const { riders, change } = scanner;
  const mark = refusedOf(markId);
  if (!mark) return;
  const { num, error, missedCps, missedFinalFinish, body } = mark;
  const found = riders.find(num);
  const rider = { num, name: found?.name || found?.userName || '' };
  const why = error === NO_REASON ? `Пропущены: ${[missedCps].flat().join(', ')}` : error;
  const text = why + warnOfSecond(scanner, mark);
  const finalFinish = Boolean(missedFinalFinish);
  change({ prompt: { rider, text, finalFinish, passedAt: body.passedAt ?? '', markId } });
}

/** The mark stands among the refused ones until it is decided otherwise. */
async function answerRefusal(scanner: Scanner, press: Press, refusal: ApiError, rider: Typed) {
  const { code, missedCps, message } = refusal;
  if (code === 'ALREADY_FINISHED') {
    if (isNeedless(refusal, { passedAt: press.at })) void press.mark.drop();
    scanner.show({ tone: 'info', title: `#${rider.num}: ${message}` });
    return clearNumber(scanner, press);
  }
  vibrate(BUZZ.failure);
  const isQuestion = code === 'WRONG_SCANNER' || Boolean(missedCps);
  // A question would open under the fingers that type the next rider.
  if (isQuestion && isTypedOn(scanner, press))
    return scanner.show({ tone: 'danger', title: `#${rider.num} не принят`, sub: message });
  if (code === 'WRONG_SCANNER') return moveMarkToRightScanner(scanner, press, refusal, rider);
  if (!missedCps) throw refusal;
  vibrate(BUZZ.missedCheckpoint);
  askAbout(scanner, press.mark.id);
}

async function passByNumber(scanner: Scanner, press: Press) {
  const { typed } = scanner.state.get();
  const body = { passedAt: press.at };
  const mark = markOf(scanner, typed, body);
  const rider = await lookUp(scanner, press, typed, mark);
  if (!rider) return;
  const path = passPath(scanner, rider.regId, scanner.checkpointId);
  await sendPass(scanner, press, rider, { ...mark, path }).catch((refusal) =>
    answerRefusal(scanner, press, refusal, rider),
  );
}

/**
 * The button of a checkpoint and of the finish. A second tap on a number that is being sent does nothing. One that was
 * refused, and stands there still, sends the first mark once more: another would be the rider's next lap.
 */
export async function fixCp(scanner: Scanner, heldMs?: number): Promise<void> {
  if (!takesPress(scanner)) return;
  const before = refusedPress(scanner.state.get());
  const options = before ? { markId: before.mark.id, at: before.at } : { heldMs };
  await pressed(scanner, options, (press) => passByNumber(scanner, press)).catch(showError);
}

/** The mark as it stands there: with the time of its press, however long the marshal has thought about it. */
export async function forceCp(scanner: Scanner): Promise<void> {
  const { prompt, takenBy } = scanner.state.get();
  scanner.change({ prompt: null });
  const refused = prompt && refusedOf(prompt.markId);
  if (!refused) return;
  const { id: markId, path, num, label, body } = refused;
  const mark = { path, num, label, body: { force: true, ...body } as const };
  await pressed(scanner, { markId, takesNumber: takenBy?.mark.id === markId }, (press) =>
    sendPass(scanner, press, prompt.rider, mark),
  ).catch(showError);
}

/** The rider has to pass all checkpoints. */
export function refuseCp(scanner: Scanner): void {
  const { prompt, takenBy } = scanner.state.get();
  scanner.change({ prompt: null });
  if (!prompt) return;
  void dismissFailed(prompt.markId);
  if (takenBy?.mark.id === prompt.markId) clearNumber(scanner, takenBy);
}

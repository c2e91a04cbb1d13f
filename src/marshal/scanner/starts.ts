import { type Id, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';
import { openConfirm, showError } from '@/ui/sheets';

import { BUZZ, lookUp, QUEUED, sendMark } from './fixation';
import { firstWaitingLine, hashed, lineOf, waiting, withStart } from './lines';
import { dayOf, loadLines, loadLog } from './loads';
import { batchStartPath, startPath } from './paths';
import { type Press } from './press';
import { clearNumber, pressed, type Scanner, type Typed } from './state';
import { nowISO } from '../queue/queue';
import { type Mark } from '../queue/queueFile';

export const ridersText = (count: number): string =>
  `${count} ${plural(count, 'участник', 'участника', 'участников')}`;

const currentLine = ({ state }: Scanner) => state.get().lines?.list[state.get().lineIndex];

/** The time of a start, and its day. */
export const startedNow = ({ state }: Scanner) => ({
  startTime: nowISO(),
  day: state.get().checkpoint?.day ?? undefined,
});

/** The lines show it at once, whether the server has it or the queue. */
export async function sendStart(scanner: Scanner, press: Press, mark: Omit<Mark, 'eventId'>) {
  const { eventId, state, answers, change } = scanner;
  const answer = await sendMark<{ count: number }>(scanner, press, mark);
  const { lines } = state.get();
  if (lines) {
    answers.lines.forget();
    change({ lines: withStart(lines, { ...mark, eventId }, dayOf(scanner)) });
  }
  if (answer !== QUEUED) void loadLog(scanner);
  return answer;
}

function startFailed(error: unknown) {
  vibrate(BUZZ.failure);
  showError(error);
}

const joined = (group: Typed[], rider: Typed) =>
  group.some(({ regId }) => sameId(regId, rider.regId)) ? group : [...group, rider];

/** The "+" key. */
export async function addToGroup(scanner: Scanner): Promise<void> {
  const { state, change } = scanner;
  const { typed, takenBy } = state.get();
  if (!typed || takenBy) return;
  await pressed(scanner, async (press) => {
    const rider = await lookUp(scanner, press, typed);
    if (!rider) return;
    change({ group: joined(state.get().group, rider) });
    clearNumber(scanner, press);
  }).catch(showError);
}

export const removeFromGroup = ({ state, change }: Scanner, id: Id): void =>
  change({ group: state.get().group.filter(({ regId }) => regId !== id) });

async function confirmLineForManual(scanner: Scanner, { regId, num }: Typed): Promise<boolean> {
  const current = currentLine(scanner)?.line;
  const his = lineOf(scanner.state.get().lines, regId);
  if (current === undefined || his === null || his <= current) return true;
  return openConfirm({
    title: `№${num} стоит в линии ${his}`,
    body: `Сейчас стартует линия ${current}. Стартовать раньше своей линии? В результатах появится пометка — штраф решает организатор.`,
    confirmLabel: 'Стартовать с пометкой',
    tone: 'danger',
  });
}

async function startByNumber(scanner: Scanner, press: Press) {
  const start = { ...startedNow(scanner), lineNumber: currentLine(scanner)?.line };
  const { group, typed } = scanner.state.get();
  let riders = group;
  if (typed || !group.length) {
    const num = [...group.map((one) => one.num), typed].join(', ');
    const rider = await lookUp(scanner, press, typed, { num, body: start, label: 'СТАРТ' });
    if (!rider) return;
    riders = joined(group, rider);
  }
  for (const rider of riders) if (!(await confirmLineForManual(scanner, rider))) return;

  const numbers = riders.map(({ num }) => num);
  const { regId, name } = riders[0]!;
  const request = group.length
    ? { path: batchStartPath(scanner), body: { registrationIds: riders.map((one) => one.regId), ...start } }
    : { path: startPath(scanner, regId), body: start };
  const answer = await sendStart(scanner, press, { ...request, num: numbers.join(', '), label: 'СТАРТ' });
  clearNumber(scanner, press);
  // Who was added meanwhile has not started, and goes on waiting.
  for (const rider of riders) removeFromGroup(scanner, rider.regId);
  if (answer === QUEUED) return;
  vibrate(BUZZ.fixed);
  const words = group.length
    ? {
        title: `СТАРТ · ${hashed(numbers)}`,
        sub: dotted(ridersText(riders.length), fmtClock(start.startTime)),
      }
    : { title: `СТАРТ #${typed}`, sub: name };
  scanner.show({ tone: 'green', icon: 'play', ...words });
  void loadLines(scanner);
}

/** The button of the start: the typed number, or the group with it. */
export const fixStart = (scanner: Scanner) =>
  scanner.lock.run(() => pressed(scanner, (press) => startByNumber(scanner, press))).catch(startFailed);

export function turnLine({ state, change, answers }: Scanner, by: -1 | 1): void {
  const { lines, lineIndex } = state.get();
  answers.lines.forget(); // a late answer would put another line under the marshal's finger
  change({ lineIndex: Math.min(Math.max(0, lineIndex + by), lines?.list.length ?? 0) });
}

export function toggleAbsent({ state, change }: Scanner, id: Id): void {
  const { absent } = state.get();
  change({ absent: absent.includes(id) ? absent.filter((other) => other !== id) : [...absent, id] });
}

/** Without a network the next line is under the finger at once: a double tap must not start that one too. */
const DOUBLE_TAP_MS = 700;

async function startCurrentLine(scanner: Scanner, press: Press) {
  const line = currentLine(scanner);
  const { absent, lineIndex, turnedAt } = scanner.state.get();
  if (!line || Math.abs(Date.now() - turnedAt) < DOUBLE_TAP_MS) return;
  scanner.change({ turnedAt: Date.now() });
  const riders = waiting(line).filter(({ registrationId }) => !absent.includes(registrationId));
  if (!riders.length) return turnLine(scanner, 1);

  const registrationIds = riders.map(({ registrationId }) => registrationId);
  const body = { registrationIds, ...startedNow(scanner), lineNumber: line.line };
  const answer = await sendStart(scanner, press, {
    path: batchStartPath(scanner),
    body,
    num: `линия ${line.line}`,
    label: 'СТАРТ',
  });
  if (answer === QUEUED) return scanner.change({ absent: [], lineIndex: lineIndex + 1 });
  vibrate(BUZZ.groupStart);
  scanner.change({ absent: [], lineIndex: firstWaitingLine(scanner.state.get().lines) });
  scanner.show({
    tone: 'green',
    icon: 'play',
    title: `ЛИНИЯ ${line.line} · СТАРТ`,
    sub: dotted(hashed(riders.map(({ startNumber }) => startNumber)), fmtClock(body.startTime)),
  });
  await press.within(loadLines(scanner));
}

export const startLine = (scanner: Scanner) =>
  scanner.lock
    .run(() => pressed(scanner, (press) => startCurrentLine(scanner, press), { takesNumber: false }))
    .catch(startFailed);

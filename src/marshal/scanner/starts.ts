import { ApiError } from '@/core/api/client';
import { type Id, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { fmtClock } from '@/core/time/clock';
import { vibrate } from '@/platform/device/vibrate';
import { openConfirm, showError } from '@/ui/sheets';

import { STARTED_BEFORE } from '../queue/failures';
import { unsent } from '../queue/queue';
import { type Mark } from '../queue/queueFile';
import { saveLines } from '../queue/saved';
import { type MarshalMark } from '../records';
import { BUZZ, lookUp, QUEUED, sendMark } from './fixation';
import { hashed, lineOf, nextLine, ready, withStart, withStarts } from './lines';
import { dayOf, loadLines, loadLog } from './loads';
import { batchStartPath, startPath } from './paths';
import { type Press } from './press';
import {
  type Banner,
  clearNumber,
  isLineLeaving,
  isTaken,
  isTappedTwice,
  pressed,
  type Scanner,
  takesPress,
  type Typed,
} from './state';

export const ridersText = (count: number): string =>
  `${count} ${plural(count, 'участник', 'участника', 'участников')}`;

const currentLine = ({ state }: Scanner) => state.get().lines?.list[state.get().lineIndex];

/** The time of a start, and its day. */
export const startOf = ({ state }: Scanner, { at }: Press) => ({
  startTime: at,
  day: state.get().checkpoint?.day ?? undefined,
});

/** The lines show it at once, whether the server has it or the queue. */
export async function sendStart(scanner: Scanner, press: Press, mark: Omit<Mark, 'eventId'>) {
  const { eventId, state, answers, change } = scanner;
  const answer = await sendMark<{ count: number }>(scanner, press, mark);
  const { lines } = state.get();
  if (lines) {
    answers.lines.forget();
    const started = withStart(lines, { ...mark, eventId }, dayOf(scanner));
    change({ lines: started });
    void saveLines(eventId, dayOf(scanner), started);
  }
  if (answer !== QUEUED) void loadLog(scanner);
  return answer;
}

/** Nobody starts twice: who has gone before keeps his time, and the marshal learns of it. */
export function startBanner(title: string, sub: string, asked: number, count = asked): Banner {
  if (!count) return { tone: 'amber', title, sub: STARTED_BEFORE };
  return count < asked
    ? { tone: 'amber', title, sub: `${sub} · уже стартовали раньше: ${asked - count}` }
    : { tone: 'green', icon: 'play', title, sub };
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
  const { typed } = state.get();
  if (!typed || isTaken(state.get())) return;
  await pressed(scanner, {}, async (press) => {
    const rider = await lookUp(scanner, press, typed);
    if (!rider) return;
    change({ group: joined(state.get().group, rider) });
    clearNumber(scanner, press);
    if (!state.get().typed) change({ takenBy: null }); // the large button, a moment later, is no second tap
  }).catch(showError);
}

export const removeFromGroup = ({ state, change }: Scanner, id: Id): void =>
  change({ group: state.get().group.filter(({ regId }) => regId !== id) });

/** His line, if the marshal has to be asked: it is behind the current one. */
function laterLineOf(scanner: Scanner, { regId }: Typed): number | null {
  const current = currentLine(scanner)?.line;
  const his = lineOf(scanner.state.get().lines, regId);
  return current !== undefined && his !== null && his > current ? his : null;
}

const confirmEarlyStart = (scanner: Scanner, rider: Typed): Promise<boolean> =>
  openConfirm({
    unasked: true,
    title: `№${rider.num} стоит в линии ${laterLineOf(scanner, rider)}`,
    body: `Сейчас стартует линия ${currentLine(scanner)?.line}. Стартовать раньше своей линии? В результатах появится пометка — штраф решает организатор.`,
    confirmLabel: 'Стартовать с пометкой',
    tone: 'danger',
  });

/** False when the marshal calls it off. */
async function startRiders(
  scanner: Scanner,
  press: Press,
  { riders, isGroup, start }: { riders: Typed[]; isGroup: boolean; start: MarshalMark },
): Promise<boolean> {
  const numbers = riders.map(({ num }) => num);
  const { regId, name } = riders[0]!;
  const request = isGroup
    ? { path: batchStartPath(scanner), body: { registrationIds: riders.map((one) => one.regId), ...start } }
    : { path: startPath(scanner, regId), body: start };
  const mark = { ...request, num: numbers.join(', '), label: 'СТАРТ' } as const;

  const early = riders.filter((rider) => laterLineOf(scanner, rider));
  if (early.length) {
    const { eventId } = scanner;
    void press.mark.refuse({ ...mark, eventId }, new ApiError('Старт раньше своей линии не подтверждён'));
  }
  for (const rider of early) {
    if (await confirmEarlyStart(scanner, rider)) continue;
    void press.mark.drop();
    return false;
  }
  const answer = await sendStart(scanner, press, mark);
  clearNumber(scanner, press);
  if (answer === QUEUED) return true;
  vibrate(BUZZ.fixed);
  const sub = dotted(ridersText(answer.count ?? riders.length), fmtClock(start.startTime));
  scanner.show(
    isGroup
      ? startBanner(`СТАРТ · ${hashed(numbers)}`, sub, riders.length, answer.count)
      : startBanner(`СТАРТ ${hashed(numbers)}`, name, 1),
  );
  void loadLines(scanner);
  return true;
}

async function startByNumber(scanner: Scanner, press: Press) {
  const { state, change } = scanner;
  const start = { ...startOf(scanner, press), lineNumber: currentLine(scanner)?.line };
  const { group, typed } = state.get();
  let riders = group;
  if (typed || !group.length) {
    const num = [...group.map((one) => one.num), typed].join(', ');
    const rider = await lookUp(scanner, press, typed, { num, body: start, label: 'СТАРТ' });
    if (!rider) return;
    riders = joined(group, rider);
  }
  // They leave the group at the press: the next one, which need not wait for this one's answer, starts others.
  for (const { regId } of group) removeFromGroup(scanner, regId);
  let isStarted = false;
  try {
    isStarted = await startRiders(scanner, press, { riders, isGroup: group.length > 0, start });
  } finally {
    if (!isStarted) change({ group: state.get().group.reduce(joined, group) });
  }
}

/** The button of the start: the typed number, or the group with it. */
export async function fixStart(scanner: Scanner, heldMs?: number): Promise<void> {
  if (!takesPress(scanner)) return;
  await pressed(scanner, { heldMs }, (press) => startByNumber(scanner, press)).catch(startFailed);
}

export function turnLine({ state, change }: Scanner, by: -1 | 1): void {
  const { lines, lineIndex } = state.get();
  const most = lines?.list.length ?? 0;
  change({ lineIndex: Math.min(Math.max(0, lineIndex + by), most), isLineChosen: true });
}

export function toggleAbsent({ state, change }: Scanner, id: Id): void {
  const { absent } = state.get();
  change({ absent: absent.includes(id) ? absent.filter((other) => other !== id) : [...absent, id] });
}

async function startCurrentLine(scanner: Scanner, press: Press) {
  const { lines, absent, lineIndex } = scanner.state.get();
  // Who has just left by his number keeps that time, though his start may still be on its way.
  const line = lines && withStarts(lines, unsent(), dayOf(scanner)).list[lineIndex];
  if (!line) return;
  const riders = ready(line, absent);
  if (!riders.length) return turnLine(scanner, 1);

  const registrationIds = riders.map(({ registrationId }) => registrationId);
  const body = { registrationIds, ...startOf(scanner, press), lineNumber: line.line };
  const answer = await sendStart(scanner, press, {
    path: batchStartPath(scanner),
    body,
    num: `линия ${line.line}`,
    label: 'СТАРТ',
  });
  const now = scanner.state.get();
  // On, whoever has stayed behind: the next line waits for its time.
  if (now.lines && now.lineIndex === lineIndex)
    scanner.change({ lineIndex: nextLine(now.lines, lineIndex, now.absent), isLineChosen: true });
  if (answer === QUEUED) return;
  vibrate(BUZZ.groupStart);
  const sub = dotted(hashed(riders.map(({ startNumber }) => startNumber)), fmtClock(body.startTime));
  scanner.show(startBanner(`ЛИНИЯ ${line.line} · СТАРТ`, sub, riders.length, answer.count));
  void loadLines(scanner);
}

/** A start by number that still waits for the network gives way: a line leaves on its time. */
export async function startLine(scanner: Scanner, heldMs = 0): Promise<void> {
  const state = scanner.state.get();
  if (isLineLeaving(state) || isTappedTwice(state.turnedAt, heldMs)) return;
  const options = { heldMs, takesNumber: false, isLine: true };
  await pressed(scanner, options, (press) => startCurrentLine(scanner, press)).catch(startFailed);
  // A slow network shows nothing until now: who taps once more means the line that has just left.
  scanner.change({ turnedAt: performance.now() });
}

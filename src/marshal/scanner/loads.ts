import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { keepingSame } from '@/core/state/same';
import { wholeNumber } from '@/core/text/numbers';
import { type QualificationCheckpoint } from '@/race/course/records';

import { isOffline, isTriedAgain } from '../queue/failures';
import { flush, pending, refusedOf, whatStopped } from '../queue/queue';
import { type Mark } from '../queue/queueFile';
import { loadPost, loadSavedLines, saveLines, savePosts } from '../queue/saved';
import {
  type Checkpoint,
  type CheckpointLogRow,
  type HeldLines,
  type Post,
  type StartLines,
} from '../records';
import { heldLines, lineToStart, withStarts } from './lines';
import { STALLED_MS } from './press';
import { clearNumber, kindOf, type Scanner } from './state';

// What a scanner reads. None of it fails: the marshal goes on with what there is.

export const logFailure = (what: string, error: unknown): void =>
  console.log(`${what} error:`, (error as Error).message);

async function readCheckpoint({ eventId, checkpointId, mode }: Post): Promise<Checkpoint | null> {
  if (mode === 'race') {
    const path = apiPath`/events/${eventId}/race/checkpoints/${checkpointId}`;
    return (await readFresh<Sent<{ checkpoint: Checkpoint }>>(path)).checkpoint ?? null;
  }
  const path = apiPath`/events/${eventId}/qualification/checkpoints`;
  const all = listOf((await readFresh<Sent<{ checkpoints: QualificationCheckpoint[] }>>(path)).checkpoints);
  const found = all.find(({ id }) => id === wholeNumber(checkpointId));
  const numbered = all
    .filter(({ type }) => type === 'CP')
    .sort((a, b) => (a.position ?? 0) - (b.position ?? 0));
  return found ? { ...found, ordinal: numbered.indexOf(found) + 1 || null } : null;
}

/** Until the server has said what stands here, the scanner goes by what was heard of it before. */
export async function loadCheckpoint(scanner: Scanner): Promise<void> {
  const { eventId, state, change } = scanner;
  const stalled = setTimeout(() => change({ loading: false }), STALLED_MS);
  const reading = readCheckpoint(scanner);
  reading.catch(() => {}); // it may fail while the disk is being read
  const saved = await loadPost(scanner);
  if (saved && !state.get().checkpoint) {
    change({ checkpoint: saved, loading: false });
    void loadLines(scanner);
  }
  try {
    const checkpoint = await reading;
    if (checkpoint) {
      change({ checkpoint, isConfirmed: true });
      void savePosts(eventId, [{ ...scanner, checkpoint }]);
    }
  } catch (error) {
    logFailure('load', error);
  }
  clearTimeout(stalled);
  change({ loading: false });
  await loadLines(scanner);
}

export async function loadLog({
  eventId,
  checkpointId,
  mode,
  answers,
  state,
  change,
}: Scanner): Promise<void> {
  const counts = answers.log.ticket();
  try {
    const path = apiPath`/events/${eventId}/${mode}/checkpoints/${checkpointId}/logs`;
    const { logs } = await readFresh<Sent<{ logs: CheckpointLogRow[] }>>(path);
    if (counts()) change({ log: keepingSame(state.get().log, listOf(logs)) });
  } catch (error) {
    logFailure('logs', error);
  }
}

export const dayOf = ({ state }: Scanner): number => state.get().checkpoint?.day ?? 1;

export async function readLines(eventId: string, day: number): Promise<HeldLines | null> {
  const path = apiPath`/events/${eventId}/start-list/lines?day=${day}`;
  const lines = heldLines(await readFresh<StartLines>(path));
  void saveLines(eventId, day, lines);
  return lines;
}

export async function loadLines(scanner: Scanner): Promise<void> {
  const { eventId, mode, state, answers, change } = scanner;
  if (mode !== 'race' || kindOf(state.get().checkpoint) !== 'start') return;
  const day = dayOf(scanner);
  const counts = answers.lines.ticket();
  // The answer knows neither the starts that are still queued, nor those that left the queue while it was on its way.
  const queuedBefore = (await pending(eventId)).items;
  const show = (sent: HeldLines | null, queued: Mark[]) => {
    const { lines: before, lineIndex, isLineChosen } = state.get();
    const lines = sent && keepingSame(before, withStarts(sent, queued, day));
    const most = lines?.list.length ?? Infinity;
    change({
      lines,
      lineIndex: lines && !isLineChosen ? lineToStart(lines) : Math.min(lineIndex, most),
    });
  };
  const reading = readLines(eventId, day).catch((error) => void logFailure('lines', error));
  // A scanner that has been closed and opened again takes up the lines that it had.
  const saved = state.get().lines ? null : await loadSavedLines(eventId, day);
  if (saved && !state.get().lines) show(saved, queuedBefore);

  const sent = await reading;
  if (sent === undefined) return; // a failure: the lines stay, and so does the one that the marshal has turned to
  const queued = [...queuedBefore, ...(await pending(eventId)).items];
  if (!counts()) return;
  show(sent, queued);
  if (sent) change({ isLineChosen: true });
}

/** What was missing may have come while the marshal was thinking: his mark is taken, and a second one would be false. */
function forgetSettled(scanner: Scanner): void {
  const { prompt, takenBy } = scanner.state.get();
  if (prompt && !refusedOf(prompt.markId)) scanner.change({ prompt: null });
  if (takenBy?.mark.isSettled()) clearNumber(scanner, takenBy);
}

/** Only a scanner whose own event has marks to send sends the queue. It then sends all of it. */
export async function flushQueue(scanner: Scanner, isManual = false): Promise<void> {
  const { items, failed: refused } = await pending(scanner.eventId);
  if (!items.length && !refused.some(isTriedAgain)) return forgetSettled(scanner);
  const { sent, failed, left } = await flush();
  forgetSettled(scanner);
  if (sent || failed) void Promise.all([loadLog(scanner), loadLines(scanner)]);
  if (left && isManual) {
    const why = whatStopped();
    const title = !why ? 'Отметки другого маршала' : isOffline(why) ? 'Связи нет' : 'Сервер не ответил';
    const next = why ? 'Отправим автоматически' : 'Уйдут, когда он войдёт на этом телефоне';
    scanner.show({ tone: 'gold', icon: 'cloud-offline', title, sub: `Не отправлено: ${left}. ${next}` });
  } else if (sent && !left) {
    const sub = failed ? `Не принято: ${failed}` : 'Все отметки на сервере';
    scanner.show({ tone: 'green', icon: 'cloud-done', title: `Отправлено: ${sent}`, sub });
  }
}

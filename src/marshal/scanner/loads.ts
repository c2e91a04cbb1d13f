import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { wholeNumber } from '@/core/text/numbers';
import { type QualificationCheckpoint } from '@/race/course/records';

import { mayPassLater } from '../queue/failures';
import { flush, pending } from '../queue/queue';
import { type Mark } from '../queue/queueFile';
import { loadPost, savePosts } from '../queue/saved';
import { type Checkpoint, type CheckpointLogRow, type Post, type StartLines } from '../records';
import { firstWaitingLine, type HeldLines, heldLines, withStart } from './lines';
import { STALLED_MS } from './press';
import { kindOf, type Scanner } from './state';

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

export async function loadLog({ eventId, checkpointId, mode, answers, change }: Scanner): Promise<void> {
  const counts = answers.log.ticket();
  try {
    const path = apiPath`/events/${eventId}/${mode}/checkpoints/${checkpointId}/logs`;
    const { logs } = await readFresh<Sent<{ logs: CheckpointLogRow[] }>>(path);
    if (counts()) change({ log: listOf(logs) });
  } catch (error) {
    logFailure('logs', error);
  }
}

export const dayOf = ({ state }: Scanner): number => state.get().checkpoint?.day ?? 1;

export async function loadLines(scanner: Scanner): Promise<void> {
  const { eventId, mode, state, answers, change } = scanner;
  if (mode !== 'race' || kindOf(state.get().checkpoint) !== 'start') return;
  const day = dayOf(scanner);
  const counts = answers.lines.ticket();
  // The answer knows neither the starts that are still queued, nor those that left the queue while it was on its way.
  const queuedBefore = (await pending(eventId)).items;
  const path = apiPath`/events/${eventId}/start-list/lines?day=${day}`;
  const show = (sent: HeldLines | null, queued: Mark[]) => {
    const lines = sent && queued.reduce((held, mark) => withStart(held, mark, day), sent);
    change({ lines, lineIndex: firstWaitingLine(lines) });
  };
  // A scanner that has been closed and opened again takes up the lines that it had.
  const heard = !state.get().lines && api.peek<StartLines>(path);
  if (heard) show(heldLines(heard), queuedBefore);

  const sent = await readFresh<StartLines>(path).then(heldLines, (error) =>
    mayPassLater(error) ? undefined : null,
  );
  if (sent === undefined) return; // no answer: the lines stay, and so does the one that the marshal has turned to
  const queued = [...queuedBefore, ...(await pending(eventId)).items];
  if (counts()) show(sent, queued);
}

/** Only a scanner whose own event has marks waiting sends the queue. It then sends all of it. */
export async function flushQueue(scanner: Scanner, isManual = false): Promise<void> {
  if (!(await pending(scanner.eventId)).items.length) return;
  const { sent, failed, left } = await flush();
  if (sent || failed) void Promise.all([loadLog(scanner), loadLines(scanner)]);
  if (left && isManual) {
    const sub = `Не отправлено: ${left}. Отправим автоматически`;
    scanner.show({ tone: 'gold', icon: 'cloud-offline', title: 'Связи нет', sub });
  } else if (sent && !left) {
    const sub = failed ? `Не принято: ${failed}` : 'Все отметки на сервере';
    scanner.show({ tone: 'green', icon: 'cloud-done', title: `Отправлено: ${sent}`, sub });
  }
}

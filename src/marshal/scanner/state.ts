import { type Id } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { pressLock } from '@/core/load/pressLock';
import { createStore } from '@/core/state/store';
import { type IconName } from '@/ui/Icon';

import { type Checkpoint, type CheckpointLogRow, type MarshalParticipant, type Post } from '../records';
import { type HeldLines } from './lines';
import { newPress, type Press } from './press';
import { registrationsOf } from './registrations';

export type BannerTone = 'green' | 'gold' | 'accent' | 'amber' | 'info' | 'danger';
export type Banner = { tone: BannerTone; icon?: IconName; title: string; sub?: string | null };

/** A rider as the marshal has typed him. */
export type Typed = { num: string; regId: Id; name: string };

/** A pass that the server takes only with a penalty. */
export type MissedCpPrompt = { rider: Typed; text: string; finalFinish: boolean; passedAt: string };

export type ScannerState = {
  /** Until it is known what stands here, or that this takes too long. */
  loading: boolean;
  checkpoint: Checkpoint | null;
  /** The server has said it since the scanner was opened. */
  isConfirmed: boolean;
  typed: string;
  /** The press that has taken the typed number and is not over yet. The next key begins a new number. */
  takenBy: Press | null;
  /** Gathered for one common start. */
  group: Typed[];
  prompt: MissedCpPrompt | null;
  banner: Banner | null;
  log: CheckpointLogRow[];
  lines: HeldLines | null;
  /** The number of lines, once they have all gone. */
  lineIndex: number;
  /** Riders of the lines who are not in place. */
  absent: readonly Id[];
  /** When the line's button was last pressed, by the phone's clock. */
  turnedAt: number;
  admitted: MarshalParticipant[];
  massStart: 'closed' | 'open' | 'sending';
};

/** What one open scanner holds. Its actions are functions over it. */
export function createScanner(post: Post) {
  const state = createStore<ScannerState>({
    loading: true,
    checkpoint: null,
    isConfirmed: false,
    log: [],
    typed: '',
    group: [],
    prompt: null,
    banner: null,
    takenBy: null,
    lines: null,
    lineIndex: 0,
    absent: [],
    turnedAt: 0,
    admitted: [],
    massStart: 'closed',
  });
  const change = (part: Partial<ScannerState>) => state.set((now) => ({ ...now, ...part }));
  return {
    ...post,
    state,
    change,
    show: (banner: Banner) => change({ banner }),
    /** One fixation at a time. */
    lock: pressLock(),
    massStartLock: pressLock(),
    /** Those that are not over yet. */
    presses: new Set<Press>(),
    riders: registrationsOf(post.eventId),
    answers: { log: newestWins(), lines: newestWins() },
  };
}
export type Scanner = ReturnType<typeof createScanner>;

export type Kind = 'start' | 'finish' | 'checkpoint';

export const kindOf = (checkpoint: Checkpoint | null): Kind =>
  checkpoint?.type === 'START' ? 'start' : checkpoint?.type === 'FINISH' ? 'finish' : 'checkpoint';

/** Runs what a press does. With `takesNumber`, the number that stands typed is this press's. */
export async function pressed<T>(
  { state, change, presses }: Scanner,
  work: (press: Press) => Promise<T>,
  { takesNumber = true } = {},
): Promise<T> {
  const press = newPress();
  presses.add(press);
  if (takesNumber) change({ takenBy: press });
  try {
    return await work(press);
  } finally {
    presses.delete(press);
    if (state.get().takenBy === press) change({ takenBy: null });
  }
}

/** Only the number of that press: what has been typed since is the next rider's. */
export function clearNumber({ state, change }: Scanner, press: Press): void {
  if (state.get().takenBy === press) change({ typed: '', takenBy: null });
}

/** Nobody will be there for a question or a refusal: what is unanswered goes to the queue, which keeps both. */
export const leave = ({ presses }: Scanner): void => presses.forEach((press) => press.giveWay());

const MOST_DIGITS = 4;

function retype({ state, change, presses }: Scanner, edit: (typed: string) => string) {
  const { typed, takenBy } = state.get();
  change({ typed: edit(takenBy ? '' : typed), takenBy: null });
  presses.forEach((press) => press.hurry());
}

export const typeDigit = (scanner: Scanner, digit: string): void =>
  retype(scanner, (typed) => (typed + digit).slice(0, MOST_DIGITS));

export const erase = (scanner: Scanner): void => retype(scanner, (typed) => typed.slice(0, -1));

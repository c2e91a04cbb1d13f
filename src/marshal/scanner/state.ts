import { type Id } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { pressLock } from '@/core/load/pressLock';
import { createStore } from '@/core/state/store';
import { type IconName } from '@/ui/Icon';

import { nowMs } from '../queue/clock';
import { refusedOf } from '../queue/queue';
import {
  type Checkpoint,
  type CheckpointLogRow,
  type HeldLines,
  type MarshalParticipant,
  type Post,
} from '../records';
import { newPress, type Press, type PressOptions } from './press';
import { registrationsOf } from './registrations';

export type BannerTone = 'green' | 'gold' | 'accent' | 'amber' | 'info' | 'danger';
export type Banner = { tone: BannerTone; icon?: IconName; title: string; sub?: string | null };

/** A rider as the marshal has typed him. */
export type Typed = { num: string; regId: Id; name: string };

/** A pass that the server takes only with a penalty. Until the marshal has decided, it stands among the refused marks. */
export type MissedCpPrompt = {
  rider: Pick<Typed, 'num' | 'name'>;
  text: string;
  finalFinish: boolean;
  passedAt: string;
  markId: string;
};

export type ScannerState = {
  /** Until it is known what stands here, or that this takes too long. */
  loading: boolean;
  checkpoint: Checkpoint | null;
  /** The server has said it since the scanner was opened. */
  isConfirmed: boolean;
  typed: string;
  /** The newest press for the typed number, also once it is over. The next digit begins a new one. */
  takenBy: Press | null;
  /** The press for a number that nobody has, while a digit of it stands: what it is at once corrected to has its time. */
  corrected: Press | null;
  /** Those that are not over yet. */
  presses: readonly Press[];
  /** Gathered for one common start. */
  group: Typed[];
  prompt: MissedCpPrompt | null;
  banner: Banner | null;
  log: CheckpointLogRow[];
  lines: HeldLines | null;
  /** The number of lines, once they have all gone. */
  lineIndex: number;
  /** The server's first answer has chosen the line, or the marshal has: no later answer puts another under his finger. */
  isLineChosen: boolean;
  /** Riders of the lines who are not in place. */
  absent: readonly Id[];
  /** When a press of the line's button was last over, and the next line under the finger, by the running clock. */
  turnedAt: number | null;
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
    corrected: null,
    presses: [],
    lines: null,
    lineIndex: 0,
    isLineChosen: false,
    absent: [],
    turnedAt: null,
    admitted: [],
    massStart: 'closed',
  });
  const change = (part: Partial<ScannerState>) => state.set((now) => ({ ...now, ...part }));
  return {
    ...post,
    state,
    change,
    show: (banner: Banner) => change({ banner }),
    massStartLock: pressLock(),
    riders: registrationsOf(post.eventId),
    answers: { log: newestWins(), lines: newestWins() },
  };
}
export type Scanner = ReturnType<typeof createScanner>;

export type Kind = 'start' | 'finish' | 'checkpoint';

export const kindOf = (checkpoint: Checkpoint | null): Kind =>
  checkpoint?.type === 'START' ? 'start' : checkpoint?.type === 'FINISH' ? 'finish' : 'checkpoint';

type PressedOptions = PressOptions & {
  /** The number that stands typed is this press's. */
  takesNumber?: boolean;
};

/** Runs what a press does. An earlier one that still waits for the network leaves its mark to the queue. */
export async function pressed<T>(
  { state, change }: Scanner,
  { takesNumber = true, ...options }: PressedOptions,
  work: (press: Press) => Promise<T>,
): Promise<T> {
  const press = newPress(options);
  const { presses } = state.get();
  presses.forEach(({ giveWay }) => giveWay());
  change({ presses: [...presses, press], ...(takesNumber && { takenBy: press }) });
  try {
    return await work(press);
  } finally {
    press.mark.release();
    change({ presses: state.get().presses.filter((one) => one !== press) });
  }
}

/** The second tap of a glove comes sooner. It must neither note a rider twice nor start the next line. */
const DOUBLE_TAP_MS = 700;
export const isTappedTwice = (earlierAt: number | null, heldMs = 0): boolean =>
  earlierAt !== null && performance.now() - heldMs - earlierAt < DOUBLE_TAP_MS;

/** The typed number is being sent. */
export const isTaken = ({ takenBy, presses }: Pick<ScannerState, 'takenBy' | 'presses'>): boolean =>
  takenBy !== null && presses.includes(takenBy);

/** Until it has left, the next line is not to be started: it may stand under the finger already. */
export const isLineLeaving = ({ presses }: Pick<ScannerState, 'presses'>): boolean =>
  presses.some(({ isLine }) => isLine);

/** Whether a press of the large button counts: a number that is being sent is not sent again. */
export const takesPress = ({ state }: Scanner): boolean =>
  !isTaken(state.get()) && !isTappedTwice(state.get().takenBy?.pressedAt ?? null);

/** Of the typed number, if it was refused and its mark waits for what the marshal will do. */
export function refusedPress({
  takenBy,
  corrected,
}: Pick<ScannerState, 'takenBy' | 'corrected'>): Press | null {
  const press = takenBy ?? corrected;
  return press && refusedOf(press.mark.id) ? press : null;
}

/** The marshal has gone on to the next rider. */
export const isTypedOn = ({ state }: Scanner, press: Press): boolean => state.get().takenBy !== press;

/** Only the number of that press: what has been typed since is the next rider's. */
export function clearNumber(scanner: Scanner, press: Press): void {
  if (!isTypedOn(scanner, press)) scanner.change({ typed: '' });
}

/** Nobody will be there for a question or a refusal: what is unanswered goes to the queue, which keeps both. */
export const leave = ({ state }: Scanner): void => state.get().presses.forEach((press) => press.giveWay());

const MOST_DIGITS = 4;

/** A slip is corrected at once. What stands there for longer is turned into the next rider's number. */
const SLIP_MS = 15_000;
const isSlip = ({ mark }: Press): boolean =>
  nowMs() - Date.parse(refusedOf(mark.id)?.body.passedAt ?? '') < SLIP_MS;

function retype({ state, change }: Scanner, typed: string, corrected: Press | null) {
  change({ typed, takenBy: null, corrected: corrected && isSlip(corrected) ? corrected : null });
  state.get().presses.forEach((press) => press.hurry());
}

export function typeDigit(scanner: Scanner, digit: string): void {
  const { typed, takenBy, corrected } = scanner.state.get();
  if (takenBy) retype(scanner, digit, null);
  else retype(scanner, (typed + digit).slice(0, MOST_DIGITS), corrected);
}

/** Corrects a number that was refused. One that is still being sent is not the marshal's any more. */
export function erase(scanner: Scanner): void {
  const { typed, takenBy, corrected } = scanner.state.get();
  const left = isTaken(scanner.state.get()) ? '' : typed.slice(0, -1);
  const isNobodys = takenBy && refusedOf(takenBy.mark.id)?.path === '';
  retype(scanner, left, (left && (isNobodys ? takenBy : takenBy ? null : corrected)) || null);
}

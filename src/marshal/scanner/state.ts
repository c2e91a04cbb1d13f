import { type Id, type Sent } from '@/core/api/record';
import { newestWins } from '@/core/load/load';
import { pressLock } from '@/core/load/pressLock';
import { createStore } from '@/core/state/store';
import { type TimingMode } from '@/race/results/records';
import { type IconName } from '@/ui/Icon';

import { type CheckpointLogRow, type MarshalParticipant } from '../records';
import { type HeldLines } from './lines';
import { registrationsOf } from './registrations';

/** Where a marshal stands. */
export type Post = { eventId: string; checkpointId: string; mode: TimingMode };

export type Checkpoint = Sent<{ type: string; name: string; ordinal: number; day: number }>;

export type BannerTone = 'green' | 'gold' | 'accent' | 'amber' | 'info' | 'danger';
export type Banner = { tone: BannerTone; icon?: IconName; title: string; sub?: string | null };

/** A rider as the marshal has typed him. */
export type Typed = { num: string; regId: Id; name: string };

/** A pass that the server takes only with a penalty. */
export type MissedCpPrompt = { rider: Typed; text: string; finalFinish: boolean; passedAt: string };

export type ScannerState = {
  /** Until the first load of the checkpoint has ended. */
  loading: boolean;
  checkpoint: Checkpoint | null;
  typed: string;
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
  admitted: MarshalParticipant[];
  massStart: 'closed' | 'open' | 'sending';
};

/** What one open scanner holds. Its actions are functions over it. */
export function createScanner(post: Post) {
  const state = createStore<ScannerState>({
    ...{ loading: true, checkpoint: null, typed: '', group: [], prompt: null, banner: null, log: [] },
    ...{ lines: null, lineIndex: 0, absent: [], admitted: [], massStart: 'closed' },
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
    riders: registrationsOf(post.eventId),
    answers: { log: newestWins(), lines: newestWins() },
  };
}
export type Scanner = ReturnType<typeof createScanner>;

export type Kind = 'start' | 'finish' | 'checkpoint';

export const kindOf = (checkpoint: Checkpoint | null): Kind =>
  checkpoint?.type === 'START' ? 'start' : checkpoint?.type === 'FINISH' ? 'finish' : 'checkpoint';

const MOST_DIGITS = 4;

export function typeDigit({ state, change }: Scanner, digit: string): void {
  change({ typed: (state.get().typed + digit).slice(0, MOST_DIGITS) });
}

export const erase = ({ state, change }: Scanner): void => change({ typed: state.get().typed.slice(0, -1) });

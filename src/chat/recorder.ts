// What the voice recorder and the round one have in common.
import { type Ref } from 'react';

import { showToast } from '@/ui/sheets';

import { type Recorded } from './records';

/** Exactly one of `onSend` and `onCancel` is called, unless the recorder is removed first. */
export type RecorderHost = {
  /** The moment at which it really began; 0 when it begins anew with the other camera. */
  onStarted?: (startedAt: number) => void;
  onSend: (recorded: Recorded) => void;
  onCancel: () => void;
};

export type RecorderHandle = { finish(send: boolean): void };

export type RecorderProps = RecorderHost & { ref?: Ref<RecorderHandle> };

export const NOT_STARTED = 'Не получилось начать запись.';

export function giveUp(host: RecorderHost, text: string): void {
  showToast({ text, tone: 'danger' });
  host.onCancel();
}

/** Timers stand still in the background: the clock may be far past the limit when the app returns. */
export const recordedSeconds = (seconds: number, most: number): number =>
  Math.min(most, Math.max(1, Math.round(seconds)));

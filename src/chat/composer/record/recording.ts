import { createStore } from '@/core/state/store';
import { secureStore } from '@/platform/storage/secureStore';
import { hasVisionCamera } from '@/ui/camera';
import { press, sent, tap } from '@/ui/cues';

import { type RecorderHandle, type RecorderHost } from '../../recorder';
import { type ComposerRecording, type Recorded, type RecordingMode } from '../../records';
import { setChatRecording } from '../../round/chatRecording';

const MODE_KEY = 'chat_rec_mode';
const HINT_MS = 2200;
/** Anything shorter was a slip of the finger. */
const SHORTEST_MS = 700;

const HINTS: Record<RecordingMode, string> = {
  voice: 'Удерживайте, чтобы записать голосовое',
  round: 'Удерживайте, чтобы записать видеосообщение',
};

export type RecordingState = {
  /** What the next hold records. */
  mode: RecordingMode;
  rec: ComposerRecording | null;
  hint: string | null;
  /** Counts the recordings: each has a recorder of its own. */
  turn: number;
};

export type Recording = ReturnType<typeof createRecording>;

/** How a chat answers its record button, and its recorders. */
export function createRecording(onRecorded: (mode: RecordingMode, recorded: Recorded) => void) {
  const state = createStore<RecordingState>({ mode: 'voice', rec: null, hint: null, turn: 0 });
  const change = (fields: Partial<RecordingState>) => state.set((now) => ({ ...now, ...fields }));
  let recorder: RecorderHandle | null = null;
  let hinting: ReturnType<typeof setTimeout> | undefined;

  function setRec(rec: ComposerRecording | null) {
    change({ rec });
    setChatRecording(rec !== null);
  }

  function showHint(mode: RecordingMode) {
    clearTimeout(hinting);
    hinting = setTimeout(() => change({ hint: null }), HINT_MS);
    change({ hint: HINTS[mode] });
  }

  const throwAway = () => (recorder ? recorder.finish(false) : setRec(null));

  const button = {
    onTap(): void {
      const { rec, mode } = state.get();
      if (rec) return void (rec.locked && rec.started && recorder?.finish(true));
      if (!hasVisionCamera()) return showHint('voice');
      const other = mode === 'voice' ? 'round' : 'voice';
      tap();
      change({ mode: other });
      showHint(other);
      secureStore.write(MODE_KEY, other).catch(() => {}); // the next chat begins with the voice again
    },
    onBegin(): void {
      const { rec, mode, turn } = state.get();
      if (rec) return;
      press();
      recorder = null; // the last one may not have been removed yet
      change({ hint: null, turn: turn + 1 });
      setRec({ mode, locked: false, started: 0 });
    },
    /** A screen reader's double tap: the first one records without a finger, the second sends. */
    onActivate(): void {
      if (state.get().rec) return button.onTap();
      button.onBegin();
      button.onLock();
    },
    onRelease(): void {
      const { rec } = state.get();
      if (!rec || rec.locked) return;
      if (recorder && rec.started && Date.now() - rec.started >= SHORTEST_MS) {
        sent();
        return recorder.finish(true);
      }
      throwAway();
      showHint(rec.mode);
    },
    onLock(): void {
      const { rec } = state.get();
      if (!rec || rec.locked) return;
      tap();
      setRec({ ...rec, locked: true });
    },
    onCancel(): void {
      if (!state.get().rec) return;
      tap();
      throwAway();
    },
  };

  /** The callbacks of that turn's recorder: one that reports late touches no later recording. */
  function hostOf(turn: number, mode: RecordingMode): RecorderHost {
    const own = () => (state.get().turn === turn ? state.get().rec : null);
    const end = () => void (own() && setRec(null));
    return {
      onStarted(started) {
        const rec = own();
        if (rec) setRec({ ...rec, started });
      },
      onSend(recorded) {
        end();
        onRecorded(mode, recorded);
      },
      onCancel: end,
    };
  }

  /** For as long as the chat is open. Returns the function that ends it. */
  function open(): () => void {
    secureStore.read(MODE_KEY).then(
      (mode) => mode === 'round' && hasVisionCamera() && change({ mode }),
      () => {},
    );
    return () => {
      clearTimeout(hinting);
      setRec(null);
    };
  }

  const attach = (handle: RecorderHandle | null): void => void (recorder = handle);
  return { state, button, hostOf, attach, open };
}

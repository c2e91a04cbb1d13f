/*
 * Runs the recording of one round video as a small state machine without any view. `begin` asks
 * for permissions, `cameraReady` starts a clip after a pause, and `finish`, the time limit or a
 * failure ends it. `isDone` is set once and never cleared, which keeps the host from being called
 * back twice with an end. `clip` tells which recording still counts, so results that come late
 * from a dropped one are ignored.
 */
import { createStore } from '@/core/state/store';
import { camera } from '@/platform/camera/camera';
import { type CameraHandle, type CameraSide, type Video } from '@/platform/camera/camera.types';
import { fileAddress } from '@/ui/camera/capture';
import { tap } from '@/ui/cues';
import { openPermission } from '@/ui/sheets';

import { giveUp, NOT_STARTED, recordedSeconds, type RecorderHost } from '../recorder';

export const ROUND_MAX_S = 60;
/** A camera that has just opened is still finding its exposure. */
const SETTLE_MS = 700;
const TICK_MS = 100;

const NO_FILE = 'Видео не записалось. Удерживайте кнопку дольше.';

type Shooting = { allowed: boolean; sound: boolean; side: CameraSide; elapsed: number };

/** One round video, from the permissions to the file. It records through whatever `attach` has been given. */
export function recordRound(host: RecorderHost) {
  const shooting = createStore<Shooting>({ allowed: false, sound: false, side: 'front', elapsed: 0 });
  const change = (fields: Partial<Shooting>) => shooting.set((now) => ({ ...now, ...fields }));
  let pane: CameraHandle | null = null;
  let isDone = false;
  // Stays true after a flip. A send with no clip then explains itself with a toast, while one
  // before the first start cancels silently.
  let hasStarted = false;
  /** What the camera records now. Whatever it hands over for another clip is dropped. */
  let clip: { since: number } | null = null;
  let settling: ReturnType<typeof setTimeout> | undefined;
  let ticking: ReturnType<typeof setInterval> | undefined;

  // Leaves `clip` set: `finish` still needs the file that the stop will bring. `discard` clears it
  // as well, so that file is ignored.
  function stopCamera() {
    clearTimeout(settling);
    clearInterval(ticking);
    if (clip) pane?.stop();
  }

  function discard() {
    stopCamera();
    clip = null;
  }

  function drop() {
    if (isDone) return;
    isDone = true;
    discard();
  }

  // `drop` comes first, so `isDone` is already set when the host hears of it. `giveUp` calls
  // `onCancel` itself.
  function cancel(why?: string) {
    if (isDone) return;
    drop();
    if (why) giveUp(host, why);
    else host.onCancel();
  }

  function waitAnew() {
    discard();
    change({ elapsed: 0 });
    host.onStarted?.(0);
  }

  // Does not call `onSend`: it stops the camera, and `ended` sends once the file has come.
  function finish(send: boolean) {
    if (isDone) return;
    if (!send || !clip) return cancel(send && hasStarted ? NO_FILE : undefined);
    isDone = true;
    stopCamera();
  }

  // `isDone` tells a wanted end from an unexpected one. Zero `seconds` falls back on the clock,
  // and 61 becomes 60. The failure after `finish` goes to `giveUp` directly, because `cancel`
  // would return at once and the host would wait forever.
  function ended(since: number, video: Video | null) {
    if (isDone && video) {
      const durationS = recordedSeconds(video.seconds || (Date.now() - since) / 1000, ROUND_MAX_S);
      host.onSend({ uri: fileAddress(video.path), durationS });
    } else if (isDone) giveUp(host, NO_FILE);
    // The app has gone to the background. The camera opens again at its return.
    else if (video) waitAnew();
    else cancel('Не получилось записать видео. Попробуйте ещё раз.');
  }

  function start() {
    if (!pane) return;
    // A new object for each clip: `handOver` compares identity, so a late result cannot pass for
    // the clip that followed.
    const own = { since: Date.now() };
    const handOver = (video: Video | null) => void (clip === own && ended(own.since, video));
    try {
      pane.record().then(handOver, () => handOver(null));
    } catch {
      return cancel(NOT_STARTED);
    }
    clip = own;
    hasStarted = true;
    ticking = setInterval(() => {
      // Taken from the clock and not by counting ticks, as timers may be held up.
      const elapsed = (Date.now() - own.since) / 1000;
      change({ elapsed });
      if (elapsed >= ROUND_MAX_S) finish(true);
    }, TICK_MS);
    host.onStarted?.(own.since);
  }

  async function ask() {
    if (!(await camera.askCamera())) {
      openPermission({ title: 'Нужен доступ к камере', body: 'Без него не записать видеосообщение.' });
      return cancel();
    }
    const sound = await camera.askMicrophone();
    // The rider may have closed the recorder while the questions were open.
    if (!isDone) change({ allowed: true, sound });
  }

  return {
    shooting,
    begin: (): void => void ask().catch(() => cancel()),
    attach: (handle: CameraHandle | null): void => void (pane = handle),
    cameraReady: (): void => {
      // A repeated ready signal does not disturb a running clip; during the pause it starts the
      // 700 ms again.
      if (isDone || clip) return;
      clearTimeout(settling);
      settling = setTimeout(start, SETTLE_MS);
    },
    cameraFailed: (): void => cancel('Камера недоступна. Закройте другие приложения с камерой.'),
    flip: (): void => {
      if (isDone) return;
      tap();
      // Before the side changes, so the old clip is stopped through the handle that recorded it.
      waitAnew();
      change({ side: shooting.get().side === 'front' ? 'back' : 'front' });
    },
    finish,
    /** Ends it without a word to the host. */
    drop,
  };
}

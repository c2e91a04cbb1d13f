import { mediaUri } from '@/core/api/mediaHosts';
import { createStore } from '@/core/state/store';
import { openVoice } from '@/platform/sound/voicePlayer';
import { type Playback, type VoicePlayer } from '@/platform/sound/voicePlayer.types';
import { showToast } from '@/ui/sheets';

const STUCK_MS = 7000;
const ATTEMPTS = 3;
const LOADING: Playback = { loaded: false, playing: false, ended: false, position: 0, duration: 0 };

/** The playing of one voice message. It has a player only from the first tap to the end; until then `playback` is null. */
export function createListening(uri: string, durationS: number) {
  const playback = createStore<Playback | null>(null);
  let player: VoicePlayer | null = null;
  let stuck: ReturnType<typeof setTimeout> | undefined;
  /** The share of the message at which it begins, once it has loaded. */
  let from = 0;

  function stop() {
    clearTimeout(stuck);
    player?.close();
    player = null;
    playback.set(null);
  }

  function changed(now: Playback) {
    if (now.ended) return stop();
    // A player that waits for more data calls itself unloaded again.
    const wasLoaded = Boolean(playback.get()?.loaded);
    const duration = now.duration || durationS;
    playback.set({ ...now, duration, loaded: wasLoaded || now.loaded });
    if (wasLoaded || !now.loaded) return;
    clearTimeout(stuck);
    if (from * duration > 0) player?.seek(from * duration);
  }

  function open(attempt: number) {
    stop();
    if (attempt > ATTEMPTS) {
      return showToast({
        text: 'Голосовое не загрузилось. Проверьте связь и нажмите ещё раз.',
        tone: 'danger',
      });
    }
    playback.set(LOADING);
    stuck = setTimeout(() => open(attempt + 1), STUCK_MS);
    player = openVoice(mediaUri(uri), changed);
    player.play();
  }

  function playFrom(share: number) {
    from = share;
    const now = playback.get();
    if (!now) return open(1);
    if (now.loaded && now.duration) player?.seek(share * now.duration);
    if (!now.playing) player?.play();
  }

  /** What has not loaded yet is given up: it would begin to play whenever it arrives. */
  function pause() {
    if (playback.get()?.loaded) player?.pause();
    else stop();
  }

  function toggle() {
    if (!player) playFrom(0);
    else if (playback.get()?.playing) player.pause();
    else player.play();
  }

  return { playback, toggle, playFrom, pause, stop };
}

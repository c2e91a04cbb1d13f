/*
 * Plays a voice message with an audio element. Its events only say when to look: `tell` reads the
 * whole state anew each time.
 */
import { type OpenVoice } from './voicePlayer.types';

const EVENTS = ['canplay', 'durationchange', 'play', 'pause', 'timeupdate', 'seeked', 'ended'];

export const openVoice: OpenVoice = (uri, onChange) => {
  const audio = new Audio(uri);
  const tell = () =>
    onChange({
      loaded: audio.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA,
      playing: !audio.paused,
      ended: audio.ended,
      position: audio.currentTime,
      duration: Number.isFinite(audio.duration) ? audio.duration : 0,
    });
  for (const event of EVENTS) audio.addEventListener(event, tell);
  return {
    play: () => void audio.play().catch(() => {}),
    pause: () => audio.pause(),
    seek: (position) => void (audio.currentTime = position),
    close() {
      // Comes before the source is taken away, which can fire events itself: after closing,
      // nothing may be told.
      for (const event of EVENTS) audio.removeEventListener(event, tell);
      audio.removeAttribute('src');
      audio.load(); // ends the sound and the download
    },
  };
};

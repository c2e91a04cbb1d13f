/*
 * Plays one voice message through expo-audio and keeps the phone's audio mode in step with it.
 */
import { createAudioPlayer } from 'expo-audio';

import { setSpeaking } from './audioMode';
import { type OpenVoice } from './voicePlayer.types';

/**
 * The async wrapper turns a throw into a rejection, so one `catch` covers both.
 */
const quietly = (command: () => unknown) => void (async () => command())().catch(() => {});

export const openVoice: OpenVoice = (uri, onChange) => {
  const player = createAudioPlayer({ uri }, { updateInterval: 100 });
  const listening = player.addListener('playbackStatusUpdate', (status) =>
    onChange({
      loaded: status.isLoaded,
      playing: status.playing,
      ended: status.didJustFinish,
      position: status.currentTime,
      duration: Math.max(0, status.duration || 0),
    }),
  );
  return {
    play: () =>
      quietly(async () => {
        // False when `pause` or `close` came while the mode was being set: the player then must
        // not start.
        if (await setSpeaking(player, true)) player.play();
      }),
    pause() {
      void setSpeaking(player, false);
      quietly(() => player.pause());
    },
    seek: (position) => quietly(() => player.seekTo(position)),
    close() {
      listening.remove();
      // Needs `this`, so `close` has to be called on the player object.
      this.pause();
      quietly(() => {
        player.remove();
        player.release(); // `remove` alone only takes it off the package's list
      });
    },
  };
};

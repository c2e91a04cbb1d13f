import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

import { type OpenVoice } from './voicePlayer.types';

const speaking = new Set<AudioPlayer>();

/** The music in the rider's helmet pauses for a voice, but not for the app's short cues: there is one mode for both. */
function setSpeaking(player: AudioPlayer, speaks: boolean): Promise<void> {
  if (speaks) speaking.add(player);
  else speaking.delete(player);
  const interruptionMode = speaking.size ? 'doNotMix' : 'mixWithOthers';
  return setAudioModeAsync({ playsInSilentMode: true, interruptionMode }).catch(() => {});
}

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
        await setSpeaking(player, true);
        if (speaking.has(player)) player.play();
      }),
    pause() {
      void setSpeaking(player, false);
      quietly(() => player.pause());
    },
    seek: (position) => quietly(() => player.seekTo(position)),
    close() {
      listening.remove();
      this.pause();
      quietly(() => {
        player.remove();
        player.release(); // `remove` alone only takes it off the package's list
      });
    },
  };
};

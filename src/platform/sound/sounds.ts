import { type AudioPlayer } from 'expo-audio';

import { SOUND_FILES } from './soundFiles';
import { type PlaySound, type Sound } from './sounds.types';

// One player a sound, made when the sound is first wanted. A sound whose player failed once stays silent.
const players: Partial<Record<Sound, Promise<AudioPlayer | null>>> = {};

async function makePlayer(sound: Sound): Promise<AudioPlayer | null> {
  try {
    const audio = await import('expo-audio');
    const { setAudioMode } = await import('./audioMode');
    // Without this a cue of a fifth of a second pauses the music in the rider's helmet.
    await setAudioMode();
    const player = audio.createAudioPlayer(SOUND_FILES[sound]);
    player.volume = 1;
    return player;
  } catch {
    return null;
  }
}

async function play(sound: Sound): Promise<void> {
  const player = await (players[sound] ??= makePlayer(sound));
  await player?.seekTo(0);
  player?.play();
}

export const playSound: PlaySound = (sound) => void play(sound).catch(() => {});

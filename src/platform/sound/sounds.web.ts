import { Asset } from 'expo-asset';

import { SOUND_FILES } from './soundFiles';
import { type PlaySound, type Sound } from './sounds.types';

const players: Partial<Record<Sound, HTMLAudioElement>> = {};

export const playSound: PlaySound = (sound) => {
  try {
    const player = (players[sound] ??= new Audio(Asset.fromModule(SOUND_FILES[sound]).uri));
    player.currentTime = 0;
    player.play().catch(() => {}); // a browser refuses sounds until its owner has touched the page
  } catch {
    // No sound here.
  }
};

import { setAudioModeAsync } from 'expo-audio';
import * as Voice from 'expo-speech';

import { type Speech } from './speech.types';

let mixed = false;

/** Once a start: prompts are heard with the ringer off, and leave the music in the helmet playing. */
function mixWithMusic(): void {
  if (mixed) return;
  mixed = true;
  setAudioModeAsync({ playsInSilentMode: true, interruptionMode: 'mixWithOthers' }).catch(() => {});
}

const quietly = (work: () => void) => {
  try {
    work();
  } catch {
    // Silence, as promised.
  }
};
const stop = () => quietly(() => void Voice.stop().catch(() => {}));

export const speech: Speech = {
  available: true, // a part of every build for the phone
  say(text) {
    quietly(mixWithMusic);
    stop(); // the phone works off these calls in their order
    quietly(() => Voice.speak(text, { language: 'ru-RU' }));
  },
  stop,
};

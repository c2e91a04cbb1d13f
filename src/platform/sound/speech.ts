import * as Voice from 'expo-speech';

import { type Speech } from './speech.types';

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
    stop(); // the phone works off these calls in their order
    quietly(() => Voice.speak(text, { language: 'ru-RU' }));
  },
  stop,
};

/*
 * Speaks through the browser's speech synthesis, and stays silent where there is none.
 */
import { type Speech } from './speech.types';

const voice = 'speechSynthesis' in window ? window.speechSynthesis : null;

export const speech: Speech = {
  available: voice !== null,
  say(text) {
    if (!voice) return;
    const phrase = new SpeechSynthesisUtterance(text);
    phrase.lang = 'ru-RU';
    // `speak` only queues: without this the phrase would wait for the one before.
    voice.cancel();
    voice.speak(phrase);
  },
  stop: () => voice?.cancel(),
};

import { type Sound } from './sounds.types';

/** The asset numbers that the bundler gives out. */
export const SOUND_FILES: Record<Sound, number> = {
  'chat-out': require('../../../assets/sounds/chat-out.wav'),
  'chat-in': require('../../../assets/sounds/chat-in.wav'),
};

import { createStore } from '@/core/state/store';

/** While the rider records, round videos give up their players: the camera needs the decoders, and the microphone silence. */
export const chatRecording = createStore(false);

export const setChatRecording = (on: boolean): void => chatRecording.set(on);

import {
  AudioModule,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
} from 'expo-audio';

import { askUnlessGranted } from '../native/askUnlessGranted';
import { type Microphone } from './microphone.types';

const { android, ios, web, ...preset } = RecordingPresets.HIGH_QUALITY!;
// Speech needs no second channel, and five minutes of it must leave on one bar of signal: 2.4 MB.
const SPEECH = { ...preset, ...android, numberOfChannels: 1, bitRate: 64_000 };

// Android has no audio mode that allows or forbids recording.
export const microphone: Microphone = {
  ask: () => askUnlessGranted(getRecordingPermissionsAsync, requestRecordingPermissionsAsync),
  async open() {
    const recorder = new AudioModule.AudioRecorder(SPEECH);
    try {
      await recorder.prepareToRecordAsync();
    } catch (error) {
      recorder.release();
      throw error;
    }
    return {
      start: () => recorder.record(),
      async stop() {
        try {
          // Not `recorder.uri`, which names the file also when it could not be completed.
          const status = (await recorder.stop()) as unknown as { url?: string };
          return status.url || null;
        } catch {
          return null;
        } finally {
          recorder.release();
        }
      },
    };
  },
};

/*
 * Records speech with the browser's `MediaRecorder` and hands it over as a blob address. Each take
 * owns its stream until `stop` releases it.
 */
import { type Microphone } from './microphone.types';

/**
 * In order of preference. If neither is supported, `mimeType` is undefined and the browser
 * chooses.
 */
const FORMATS = ['audio/mp4', 'audio/webm'];

const listen = () => navigator.mediaDevices.getUserMedia({ audio: true });
const release = (stream: MediaStream) => stream.getTracks().forEach((track) => track.stop());

export const microphone: Microphone = {
  async ask() {
    // A browser asks only when a device is opened, and that takes a moment: not twice for every message.
    const known = await navigator.permissions.query({ name: 'microphone' }).catch(() => null);
    // A browser that cannot answer the query gives null, and the device is tried instead.
    if (known?.state === 'granted') return true;
    try {
      release(await listen());
      return true;
    } catch (error) {
      // Only a refusal is a no: a missing device, for example, rejects.
      if ((error as Error).name === 'NotAllowedError') return false;
      throw error;
    }
  },
  async open() {
    const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format));
    const stream = await listen();
    const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 64_000 });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => parts.push(data);
    return {
      start: () => recorder.start(),
      async stop() {
        // A take that was never started is inactive, and stopping it would throw.
        if (recorder.state !== 'inactive') {
          await new Promise((stopped) => {
            // The last data comes before this event, so `parts` is complete only after it.
            recorder.onstop = stopped;
            recorder.stop();
          });
        }
        release(stream);
        const file = new Blob(parts, { type: mimeType });
        return file.size ? URL.createObjectURL(file) : null;
      },
    };
  },
};

import { setAudioModeAsync } from 'expo-audio';

/** The voice messages that play. */
const voices = new Set<object>();

/**
 * The phone has one mode for all sounds. A voice message is heard with the ringer off, and the music in the rider's
 * helmet pauses for it; the short cues do neither.
 */
export async function setAudioMode(): Promise<void> {
  const isHeard = voices.size > 0;
  const interruptionMode = isHeard ? 'doNotMix' : 'mixWithOthers';
  await setAudioModeAsync({ playsInSilentMode: isHeard, interruptionMode }).catch(() => {});
}

/** Resolves with whether it still is to be heard. */
export async function setSpeaking(voice: object, speaks: boolean): Promise<boolean> {
  if (speaks) voices.add(voice);
  else voices.delete(voice);
  await setAudioMode();
  return voices.has(voice);
}

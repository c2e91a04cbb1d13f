import { useEffect, useMemo, useState } from 'react';

import { useStore } from '@/core/state/store';
import { keepAwake } from '@/platform/screen/keepAwake';

import { type Recorded, type RecordingMode } from '../../records';
import { RoundRecorder } from '../../round/RoundRecorder';
import { VoiceRecorder } from '../../voice/VoiceRecorder';
import { createRecording, type Recording } from './recording';

/** It keeps the `onRecorded` of its first drawing. */
export function useRecording(onRecorded: (mode: RecordingMode, recorded: Recorded) => void): Recording {
  const [recording] = useState(() => createRecording(onRecorded));
  useEffect(() => recording.open(), [recording]);
  return recording;
}

/**
 * The recorder of the recording that is on. It stands beside the composer, not in it: a locked recording goes on while
 * another bar takes the composer's place.
 */
export function Recorder({ recording: { state, hostOf, attach } }: { recording: Recording }) {
  const { rec, turn } = useStore(state);
  const mode = rec?.mode;
  const host = useMemo(() => mode && hostOf(turn, mode), [hostOf, turn, mode]);
  const isOn = Boolean(host);
  // When the screen goes dark, Android takes the microphone and the camera away.
  useEffect(() => (isOn ? keepAwake('chat recording') : undefined), [isOn]);
  if (!host) return null;
  const OfMode = mode === 'round' ? RoundRecorder : VoiceRecorder;
  return <OfMode key={turn} ref={attach} {...host} />;
}

import { useEffect, useImperativeHandle, useRef } from 'react';

import { type RecorderHandle, type RecorderProps } from '../recorder';
import { recordVoice } from './recordVoice';

/** Draws nothing, and records while it is mounted. Its callbacks must keep their identity. */
export function VoiceRecorder({ ref, onStarted, onSend, onCancel }: RecorderProps) {
  const running = useRef<RecorderHandle>(null);
  useEffect(() => {
    const recording = recordVoice({ onStarted, onSend, onCancel });
    running.current = recording;
    return recording.drop;
  }, [onStarted, onSend, onCancel]);
  useImperativeHandle(ref, () => ({ finish: (send) => running.current?.finish(send) }), []);
  return null;
}

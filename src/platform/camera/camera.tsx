import { type CameraView } from 'expo-camera';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { type CameraPaneProps, type CameraService, type Video } from './camera.types';

let loaded: typeof import('expo-camera') | null | undefined;

/** Loaded when first asked for. A build without it throws at that moment, and stays without a camera. */
function load() {
  if (loaded !== undefined) return loaded;
  try {
    // eslint-disable-next-line @typescript-eslint/no-require-imports -- the answer is needed at once
    loaded = require('expo-camera') as typeof import('expo-camera');
  } catch {
    loaded = null;
  }
  return loaded;
}

function CameraPane({ ref, side, mode, flash, torch, sound, zoom }: CameraPaneProps) {
  const View = load()!.CameraView;
  const camera = useRef<CameraView>(null);
  const running = useRef<{ since: number; end: number; fail: (error: unknown) => void } | null>(null);

  useImperativeHandle(ref, () => ({
    takePhoto: async () => (await camera.current?.takePictureAsync({ quality: 0.9 }))?.uri ?? null,
    record: () =>
      new Promise<Video | null>((resolve, reject) => {
        const now = { since: performance.now(), end: 0, fail: reject };
        running.current = now;
        // The component does not tell a video's length.
        const done = (file?: { uri: string }) =>
          resolve(
            file ? { path: file.uri, seconds: ((now.end || performance.now()) - now.since) / 1000 } : null,
          );
        if (camera.current) camera.current.recordAsync().then(done, reject);
        else resolve(null);
      }),
    stop() {
      if (running.current) running.current.end = performance.now();
      try {
        camera.current?.stopRecording();
      } catch (error) {
        running.current?.fail(error);
      }
    },
  }));

  return (
    <View
      ref={camera}
      style={StyleSheet.absoluteFill}
      facing={side}
      mode={mode === 'photo' ? 'picture' : 'video'}
      flash={flash}
      enableTorch={torch}
      mute={!sound}
      zoom={zoom}
    />
  );
}

export const camera: CameraService = {
  isThere: () => Boolean(load()?.CameraView),
  Pane: CameraPane,
  askCamera: async () => Boolean((await load()?.Camera.requestCameraPermissionsAsync())?.granted),
  askMicrophone: async () => Boolean((await load()?.Camera.requestMicrophonePermissionsAsync())?.granted),
};

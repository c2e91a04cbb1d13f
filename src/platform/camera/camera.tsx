import { type CameraView } from 'expo-camera';
import { hasPlatformFeatureAsync } from 'expo-device';
import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { askUnlessGranted } from '../native/askUnlessGranted';
import { optional } from '../native/optional';
import { type CameraPaneProps, type CameraService, SMALL_VIDEO_BITRATE, type Video } from './camera.types';

// eslint-disable-next-line @typescript-eslint/no-require-imports -- the answer is needed at once
const load = optional(() => require('expo-camera') as typeof import('expo-camera'));

/** The package tells neither whether there is a back camera nor whether it has a lamp. In doubt there is. */
const has = (feature: string) => hasPlatformFeatureAsync(`android.hardware.${feature}`).catch(() => true);

function CameraPane({ ref, side, mode, flash, torch, sound, zoom, onCodes, ...props }: CameraPaneProps) {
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
      {...(props.smallVideo && { videoQuality: '480p', videoBitrate: SMALL_VIDEO_BITRATE })}
      onCameraReady={props.onReady}
      onMountError={props.onError}
      barcodeScannerSettings={onCodes && { barcodeTypes: ['qr'] }}
      onBarcodeScanned={onCodes && (({ data }) => onCodes([data]))}
    />
  );
}

export const camera: CameraService = {
  isThere: () => Boolean(load()?.CameraView),
  Pane: CameraPane,
  backCamera: async () => ((await has('camera')) ? { hasTorch: await has('camera.flash') } : null),
  hasCameraAccess: async () => Boolean((await load()?.Camera.getCameraPermissionsAsync())?.granted),
  askCamera: () =>
    askUnlessGranted(
      () => load()?.Camera.getCameraPermissionsAsync(),
      () => load()?.Camera.requestCameraPermissionsAsync(),
    ),
  askMicrophone: () =>
    askUnlessGranted(
      () => load()?.Camera.getMicrophonePermissionsAsync(),
      () => load()?.Camera.requestMicrophonePermissionsAsync(),
    ),
};

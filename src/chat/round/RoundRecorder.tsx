/*
 * Shows the recording layer over the chat: the camera's round preview, a ring that fills with
 * time, and the flip button. The recording itself lives in `recordRound`; this view starts it on
 * mount, hands it the camera's handle and events, and draws from its store. The parent ends it
 * through `finish` on the ref, and removing the layer drops whatever is not finished.
 */
import { useImperativeHandle, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut, ZoomIn, ZoomOut } from 'react-native-reanimated';

import { useStore } from '@/core/state/store';
import { camera } from '@/platform/camera/camera';
import { hasVisionCamera } from '@/ui/camera';
import { IconButton } from '@/ui/controls/IconButton';
import { useCover } from '@/ui/Cover';
import { Spinner } from '@/ui/Spinner';
import { C, C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RecorderProps } from '../recorder';
import { ProgressRing } from './ProgressRing';
import { recordRound, ROUND_MAX_S } from './recordRound';

const PREVIEW = 280;
/**
 * 14 more than the preview, so 7 on each side remain for the ring with its stroke of 5.
 */
const BOX = 294;

/** Dims its parent, and records while it is mounted. It keeps the callbacks that it was mounted with. */
export const RoundRecorder = (props: RecorderProps) => (hasVisionCamera() ? <Layer {...props} /> : null);

/**
 * Apart from `RoundRecorder` so that no hook runs, and no permission is asked, where the camera is
 * not available.
 */
function Layer({ ref, ...host }: RecorderProps) {
  // The initialiser runs once per mount, so these functions stay the same through all renders.
  // Otherwise the effect below would drop the recording and begin another.
  const [{ shooting, begin, drop, finish, flip, attach, cameraReady, cameraFailed }] = useState(() =>
    recordRound(host),
  );
  // A layout effect ends while the camera's view is still there to be stopped.
  useLayoutEffect(() => {
    begin();
    // After `finish` this does nothing, so a clip that is still awaited can reach `onSend`.
    return drop;
  }, [begin, drop]);
  useImperativeHandle(ref, () => ({ finish }), [finish]);
  // `elapsed` changes about ten times a second while recording, and each change renders the layer.
  // `allowed` holds back the camera's view until the permissions are settled.
  const { allowed, sound, side, elapsed } = useStore(shooting);
  useCover();

  // The share is `elapsed` over 60, so 15 seconds fill a quarter of the ring. A refused microphone
  // brings up the hint but does not stop the recording.
  return (
    <Animated.View entering={FadeIn.duration(180)} exiting={FadeOut.duration(160)} style={styles.layer}>
      <Animated.View
        entering={ZoomIn.springify().damping(15).stiffness(180).mass(1)}
        exiting={ZoomOut.duration(160)}
        style={styles.box}
      >
        <View style={styles.preview}>
          {allowed ? (
            <camera.Pane
              ref={attach}
              side={side}
              sound={sound}
              mode={'video'}
              flash={'off'}
              torch={false}
              zoom={0}
              smallVideo
              onReady={cameraReady}
              onError={cameraFailed}
            />
          ) : (
            <Spinner color="#fff" />
          )}
        </View>
        <ProgressRing size={BOX} stroke={5} color={C.acc} share={elapsed / ROUND_MAX_S} />
      </Animated.View>
      <IconButton
        bare
        icon="camera-reverse-outline"
        label="Перевернуть камеру"
        size={46}
        color="#fff"
        onPress={flip}
        style={styles.flip}
      />
      {allowed && !sound ? (
        <Txt kind="bodySm" color={C_DARK.mu} center>
          Без доступа к микрофону видео будет без звука
        </Txt>
      ) : null}
    </Animated.View>
  );
}

/**
 * The flip button's radius of 23 is half its size of 46, which makes it a circle.
 */
const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 18,
    paddingBottom: 120,
    backgroundColor: 'rgba(6,7,9,0.86)',
  },
  box: { width: BOX, height: BOX, alignItems: 'center', justifyContent: 'center' },
  preview: {
    width: PREVIEW,
    height: PREVIEW,
    borderRadius: PREVIEW / 2,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#000',
  },
  flip: { borderRadius: 23, backgroundColor: 'rgba(255,255,255,0.16)' },
});

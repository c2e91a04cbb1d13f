/*
 * Shows a full-screen camera for photos and videos, or nothing where the app has no camera.
 * `Camera` keeps what the rider picks (side, flash, mode, zoom) and passes it down to the pane,
 * while `useShooting` owns permissions, the pane's ref and the recording clock. The shutter's
 * press goes to that hook, which drives the pane through the ref and hands captures to the caller.
 * The modal is shown for as long as it is mounted, so closing it is up to the caller.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { mmss } from '@/core/time/mmss';
import { camera } from '@/platform/camera/camera';
import { type CameraSide, type Flash } from '@/platform/camera/camera.types';
import { Pressable } from '@/platform/screen/Pressable';
import { type IconName } from '@/ui/Icon';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { Spinner } from '@/ui/Spinner';
import { C, C_DARK, T } from '@/ui/theme';

import { NEXT_FLASH, pinched } from './capture';
import { RoundButton } from './RoundButton';
import { type CameraModalProps, useShooting } from './useShooting';

/** Whether the camera inside the app can be used. Where not, callers open the phone's own. */
export const hasVisionCamera = (): boolean => camera.isThere();

/** A full-screen camera that leaves the rider on the screen that asked for it. */
export const CameraModal = (props: CameraModalProps) =>
  hasVisionCamera() ? (
    <SlideUpModal visible onClose={props.onClose} backgroundColor="#000">
      <Camera {...props} />
    </SlideUpModal>
  ) : null;

type Mode = 'photo' | 'video';
const MODES: [Mode, string][] = [
  ['photo', 'Фото'],
  ['video', 'Видео'],
];
const FLASH_ICON: Record<Flash, IconName> = { off: 'flash-off', on: 'flash', auto: 'flash-outline' };

/**
 * Mounted inside the modal, so side, flash, mode and zoom start afresh with each mounting. The
 * pane waits for `granted`; until then the spinner shows and the shutter is disabled.
 */
function Camera(props: CameraModalProps) {
  const { photoOnly = false, onClose } = props;
  // The bottom inset lifts the shutter above the system's bar: an inset of 34 puts it at 50, and
  // an inset of 0 leaves it at the minimum of 34.
  const insets = useSafeAreaInsets();
  // What remains in `shoot` is the three actions of the shutter: `takePhoto`, `recordVideo` and
  // `stop`.
  const { pane, granted, microphone, elapsed, maxVideoSec, taking, recording, ...shoot } = useShooting(props);
  const [side, setSide] = useState<CameraSide>('back');
  const [flash, setFlash] = useState<Flash>('off');
  // With `photoOnly` the mode switch is not drawn, so this stays 'photo' and the shutter cannot
  // start a recording.
  const [mode, setMode] = useState<Mode>('photo');
  const [zoom, setZoom] = useState(0);
  // The zoom at which the last pinch ended, and the base of the next one. It must not follow
  // `zoom` during a gesture: `scale` counts from the gesture's start, so a moving base would
  // multiply the same pinch again and again.
  const [zoomBefore, setZoomBefore] = useState(0);

  // Gesture callbacks run on the UI thread, so state is set through `scheduleOnRN`. From a zoom of
  // 0 a pinch to scale 2 gives 0.2; `onEnd` stores that, and a next pinch to scale 0.5 comes to
  // 0.1, which `pinched` turns into 0.
  const pinch = Gesture.Pinch()
    .onUpdate(({ scale }) => scheduleOnRN(setZoom, pinched(zoomBefore, scale)))
    .onEnd(({ scale }) => scheduleOnRN(setZoomBefore, pinched(zoomBefore, scale)));

  // Later children lie over earlier ones: the pane covers the spinner, and the buttons cover the
  // pane. While recording, any flash setting but 'off', 'auto' included, lights the torch. The
  // mode switch is hidden meanwhile, because the shutter looks at the mode first: in 'photo' it
  // would take a picture instead of stopping the video.
  return (
    <View style={styles.window}>
      <Spinner size="large" color={C.acc} style={StyleSheet.absoluteFill} />
      {granted ? (
        <GestureDetector gesture={pinch}>
          <View style={StyleSheet.absoluteFill}>
            <camera.Pane
              ref={pane}
              side={side}
              mode={mode}
              flash={flash}
              torch={recording && flash !== 'off'}
              sound={microphone && !photoOnly}
              zoom={zoom}
            />
          </View>
        </GestureDetector>
      ) : null}

      <View style={styles.top}>
        <RoundButton icon="close" label="Закрыть камеру" onPress={onClose} />
        {recording ? (
          <View style={styles.clock}>
            <View style={styles.dot} />
            <Text style={styles.clockText}>
              {mmss(elapsed)} / {mmss(maxVideoSec)}
            </Text>
          </View>
        ) : null}
        <View style={styles.right}>
          <RoundButton
            icon={FLASH_ICON[flash]}
            label="Вспышка"
            color={flash === 'off' ? C_DARK.mu : '#ffd166'}
            onPress={() => setFlash(NEXT_FLASH[flash])}
          />
          <RoundButton
            icon="camera-reverse-outline"
            label="Сменить камеру"
            disabled={recording}
            onPress={() => setSide(side === 'back' ? 'front' : 'back')}
          />
        </View>
      </View>

      <View style={[styles.bottom, { bottom: Math.max(34, insets.bottom + 16) }]}>
        {photoOnly || recording ? null : (
          <View style={styles.modes}>
            {MODES.map(([key, label]) => (
              <Pressable
                key={key}
                role="button"
                aria-label={label}
                aria-selected={mode === key}
                hitSlop={6}
                onPress={() => setMode(key)}
                style={[styles.mode, mode === key && styles.modeOn]}
              >
                <Text style={[styles.modeText, mode === key && { color: '#111' }]}>{label}</Text>
              </Pressable>
            ))}
          </View>
        )}
        <Shutter
          mode={mode}
          recording={recording}
          taking={taking}
          disabled={taking || !granted}
          onPress={mode === 'photo' ? shoot.takePhoto : recording ? shoot.stop : shoot.recordVideo}
        />
        {mode === 'video' && !recording && !microphone ? (
          <Text style={styles.hint}>Без доступа к микрофону видео запишется без звука</Text>
        ) : null}
      </View>
    </View>
  );
}

type ShutterProps = {
  mode: Mode;
  recording: boolean;
  taking: boolean;
  /**
   * Set while a photo is being taken and while the camera is not granted; `taking` comes
   * separately because it also puts a spinner in place of the core.
   */
  disabled: boolean;
  onPress: () => void;
};

function Shutter({ mode, recording, taking, disabled, onPress }: ShutterProps) {
  const label = mode === 'photo' ? 'Снять фото' : recording ? 'Остановить запись' : 'Начать запись';
  // Three looks: a white disc for a photo, a red disc for a video about to start, a small red
  // square while recording.
  const core = recording ? styles.stop : [styles.core, mode === 'video' && { backgroundColor: C_DARK.red }];
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={[styles.shutter, recording && { borderColor: C_DARK.red }]}
    >
      {taking ? <Spinner color="#fff" /> : <View style={core} />}
    </Pressable>
  );
}

// The camera is black in both appearances.
const plate = 'rgba(0,0,0,0.45)';
/**
 * Without `as const` these would widen to `string` and no longer fit the style types when spread.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * The shutter's border takes 4 of its 74 points on both sides, which leaves 66 for the core of 58:
 * a gap of 4 all around.
 */
const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: '#000' },
  top: {
    position: 'absolute',
    top: 54,
    left: 14,
    right: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  right: { flexDirection: 'row', gap: 10 },
  clock: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 12,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: C_DARK.red },
  clockText: { ...T.text.num, color: '#fff', fontSize: 12.5, fontWeight: '700' },
  bottom: { position: 'absolute', left: 0, right: 0, alignItems: 'center', gap: 14 },
  modes: { flexDirection: 'row', gap: 8 },
  mode: { paddingHorizontal: 16, paddingVertical: 7, borderRadius: 16, backgroundColor: plate },
  modeOn: { backgroundColor: 'rgba(255,255,255,0.92)' },
  modeText: { color: '#e5e7eb', fontSize: 12.5, fontWeight: '700' },
  shutter: { ...centred, width: 74, height: 74, borderRadius: 37, borderWidth: 4, borderColor: '#fff' },
  core: { width: 58, height: 58, borderRadius: 29, backgroundColor: '#fff' },
  stop: { width: 28, height: 28, borderRadius: 6, backgroundColor: C_DARK.red },
  hint: { color: C_DARK.mu, fontSize: 11 },
});

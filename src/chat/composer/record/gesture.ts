/*
 * Turns touches on the record button into reports. A press that lasts `HOLD_MS` begins a
 * recording, and the hold then ends in one of three ways: cancelled, locked or released. The
 * callbacks run on the display thread and hand each report to the JS thread; `isUndecided` lets a
 * hold report only one ending.
 */
import { useEffect, useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { type ComposerRecording } from '../../records';

/**
 * Distances from where the finger was; up and left are negative.
 */
const CANCEL_X = -110;
export const LOCK_Y = -80;
const HOLD_MS = 200;
const TAP_MS = 260;
export const SPRING = { damping: 16, stiffness: 220, mass: 1 };

export type RecordReports = {
  onBegin: () => void;
  onCancel: () => void;
  onLock: () => void;
  /** The hold has ended without a cancel or a lock. */
  onRelease: () => void;
  onTap: () => void;
};

/** The finger on the record button, followed on the display thread. `held` is 1 while it holds a recording. */
export function useRecordGesture(rec: ComposerRecording | null, reports: RecordReports) {
  const { onBegin, onCancel, onLock, onRelease, onTap } = reports;
  const held = useSharedValue(0);
  const dragX = useSharedValue(0);
  const dragY = useSharedValue(0);
  /** A hold runs, and has reported neither a cancel nor a lock. */
  const isUndecided = useSharedValue(false);

  // A lock or an end can come while the finger is still down, so the button springs home on the
  // recording's state and doesn't wait for the finger to lift.
  const isFree = !rec || rec.locked;
  useEffect(() => {
    if (isFree) for (const value of [held, dragX, dragY]) value.set(withSpring(0, SPRING));
  }, [isFree, held, dragX, dragY]);

  const gesture = useMemo(() => {
    const hold = Gesture.Pan()
      .activateAfterLongPress(HOLD_MS)
      .shouldCancelWhenOutside(false)
      .onStart(() => {
        isUndecided.set(true);
        held.set(withSpring(1, SPRING));
        scheduleOnRN(onBegin);
      })
      .onUpdate(({ translationX, translationY }) => {
        if (!isUndecided.get()) return;
        dragX.set(Math.min(0, translationX));
        dragY.set(Math.min(0, translationY));
        // Exactly on a limit is still undecided. If both are passed in one update, cancel wins:
        // (-115, -90) cancels.
        if (translationX >= CANCEL_X && translationY >= LOCK_Y) return;
        isUndecided.set(false);
        scheduleOnRN(translationX < CANCEL_X ? onCancel : onLock);
      })
      .onFinalize(() => {
        // Runs for a pan that never started too, such as a short tap; the flag is false then, so
        // no release is reported.
        if (isUndecided.get()) scheduleOnRN(onRelease);
        isUndecided.set(false);
        held.set(withSpring(0, SPRING));
        dragX.set(withSpring(0, SPRING));
        dragY.set(withSpring(0, SPRING));
      });
    const tap = Gesture.Tap()
      .maxDuration(TAP_MS)
      .onEnd((_, isTap) => {
        if (isTap) scheduleOnRN(onTap);
      });
    // The tap waits until the hold has failed, so a press of 230 ms, within both limits, counts as
    // a hold.
    return Gesture.Exclusive(hold, tap);
  }, [held, dragX, dragY, isUndecided, onBegin, onCancel, onLock, onRelease, onTap]);

  return { gesture, held, dragX, dragY };
}

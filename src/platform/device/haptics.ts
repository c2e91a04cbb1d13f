import * as Haptics from 'expo-haptics';

/** What the hand feels. `selection` is the tick of a choice, the impacts grow with the weight of the action. */
export type HapticCue = 'selection' | 'light' | 'medium' | 'heavy' | 'success' | 'warning' | 'error';

const CUES: Record<HapticCue, () => Promise<void>> = {
  selection: () => Haptics.selectionAsync(),
  light: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light),
  medium: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium),
  heavy: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Heavy),
  success: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  warning: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Warning),
  error: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
};

/** Never throws and never fails: a phone without a motor stays still, and the action goes on. */
export function haptic(cue: HapticCue): void {
  try {
    CUES[cue]().catch(() => {});
  } catch {
    // As above.
  }
}

import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { usePressTime } from '@/ui/controls/pressTime';
import { Spinner } from '@/ui/Spinner';
import { C, HUE, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Kind } from '../state';

export const KIND_COLOR: Record<Kind, string> = { start: HUE.green, finish: C.gold, checkpoint: C.acc };

type BigButtonProps = {
  label: string;
  kind: Kind;
  disabled: boolean;
  busy?: boolean;
  /** Learns how long ago the finger came down. */
  onPress: (heldMs: number) => unknown;
};

/** What takes a time: large enough for a wet glove. */
export function BigButton({ label, kind, disabled, busy, onPress }: BigButtonProps) {
  const ink = kind === 'start' ? tone(C.onAcc, '#ffffff') : C.onAcc;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={disabled}
      {...usePressTime((heldMs) => void onPress(heldMs))}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: KIND_COLOR[kind], opacity: disabled ? 0.4 : pressed ? 0.8 : 1 },
      ]}
    >
      {busy ? (
        <Spinner color={ink} />
      ) : (
        <Txt kind="h1" weight="900" color={ink} center lines={2} maxFontSizeMultiplier={1.3}>
          {label}
        </Txt>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { minHeight: 56, justifyContent: 'center', paddingHorizontal: 12, borderRadius: T.radius.lg },
});

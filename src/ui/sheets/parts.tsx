/*
 * The building blocks of the dialogs: the question with its heading and text, the filled main
 * button and the outlined way out. They hold no request and close nothing themselves; labels, tone
 * and the busy state come from the dialog, and presses go back to it. While an action runs, both
 * buttons refuse touches and the main one turns into a spinner.
 */
import { StyleSheet, Text } from 'react-native';

import { own } from '@/core/ownKey';
import { Pressable } from '@/platform/screen/Pressable';
import { Spinner } from '@/ui/Spinner';

import { usePressTime } from '../controls/pressTime';
import { C, T, tone as byScheme } from '../theme';
import { type SheetTone } from './requests';
import { SheetHeading } from './SheetHeading';

// What the dialogs have in common: heading, text, main button and the way out.

/** Numbered lines are read down their left edge. */
const NUMBERED = /^1\. .*\n2\. /;

type QuestionProps = { title: string; body?: string };

/**
 * The text is centred unless it begins with «1. » and its very next line with «2. ». A sentence
 * before the list, or a line between the two numbers, keeps it centred.
 */
export function Question({ title, body }: QuestionProps) {
  return (
    <>
      <SheetHeading style={[T.text.title, styles.title]}>{title}</SheetHeading>
      {body ? (
        <Text style={[T.text.body, styles.body, NUMBERED.test(body) && styles.list]}>{body}</Text>
      ) : null}
    </>
  );
}

/** The dark ink of the other fills cannot be read in the sun on the light scheme's deep red. */
export const ON_DANGER = byScheme(C.onAcc, T.color.onPhoto);

/**
 * Each fill goes with an ink that is used for the label and for the spinner.
 */
const FILLS = {
  accent: { backgroundColor: C.acc, color: C.onAcc },
  danger: { backgroundColor: C.red, color: ON_DANGER },
  default: { backgroundColor: C.bg3, color: C.text },
};

type MainButtonProps = {
  label: string;
  tone: SheetTone;
  busy: boolean;
  /**
   * Not ready to be pressed, such as a prompt without an answer: the button is dimmed. `busy`
   * blocks it as well, but leaves the fill at full strength.
   */
  disabled?: boolean;
  /**
   * Gets how long the button was held, which a confirm dialog passes on to its `onConfirm`.
   */
  onPress: (heldMs: number) => void;
};

export function MainButton({ label, tone, busy, disabled = false, onPress }: MainButtonProps) {
  // A tone that has no fill of its own is drawn as accent.
  const { backgroundColor, color } = own(FILLS, tone) ?? FILLS.accent;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={disabled || busy}
      {...usePressTime(onPress)}
      style={({ pressed }) => [
        styles.button,
        styles.main,
        { backgroundColor },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {busy ? <Spinner color={color} /> : <Text style={[T.text.h2, styles.label, { color }]}>{label}</Text>}
    </Pressable>
  );
}

type CancelButtonProps = { label: string | null; busy: boolean; onPress: () => void };

export function CancelButton({ label, busy, onPress }: CancelButtonProps) {
  // A null or empty label means a dialog without this button.
  if (!label) return null;
  return (
    <Pressable
      role="button"
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        styles.cancel,
        pressed && styles.pressed,
        busy && styles.disabled,
      ]}
    >
      <Text style={[T.text.h2, styles.label, { color: C.mu }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * Buttons have a least height, not a fixed one, so a long label can wrap and make them taller.
 */
const styles = StyleSheet.create({
  title: { color: C.text, textAlign: 'center' },
  body: { marginTop: 8, color: C.mu, textAlign: 'center' },
  list: { textAlign: 'left' },
  button: {
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    alignItems: 'center',
    justifyContent: 'center',
  },
  main: { marginTop: 20 },
  cancel: { marginTop: 8, borderWidth: 1, borderColor: C.brd2 },
  label: { textAlign: 'center' },
  pressed: { opacity: 0.75 },
  disabled: { opacity: 0.5 },
});

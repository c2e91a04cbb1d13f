/*
 * Draws the bar at the bottom edge of a form and the two buttons meant for it. The bar adds 12 to
 * the bottom inset: an inset of 34 gives a padding of 46, and no inset gives 12. Both buttons call
 * `endTyping` first and their own `onPress` after it.
 */
import { type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Spinner } from '@/ui/Spinner';
import { C, inkOn } from '@/ui/theme';

import { endTyping } from './newLine';
import { fk } from './styles';

/** Pinned to the bottom edge: the form's scroll view leaves room for it at its end. */
export const Footer = ({ insets, children }: { insets?: { bottom: number }; children: ReactNode }) => (
  <View style={[fk.footer, { paddingBottom: (insets?.bottom ?? 0) + 12 }]}>{children}</View>
);

type CtaProps = {
  label: string;
  sub?: string;
  onPress: () => void;
  accent?: string;
  /**
   * Blocks the button and puts a spinner in place of both texts; `aria-label` still gives the
   * button its name meanwhile.
   */
  busy?: boolean;
  disabled?: boolean;
  flex?: number;
};

/** The form's main button. */
export function Cta({
  label,
  sub,
  onPress,
  accent = C.acc,
  busy = false,
  disabled = false,
  flex = 1,
}: CtaProps) {
  // Derived from the accent, so the texts and the spinner change along with the background.
  const color = inkOn(accent);
  // Either flag blocks the press, but only `disabled` dims the button to 0.45. A busy one keeps
  // full opacity, so the spinner stays easy to see.
  const off = busy || disabled;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={off}
      disabled={off}
      onPress={() => {
        endTyping();
        onPress();
      }}
      style={({ pressed }) => [
        fk.cta,
        { flex, backgroundColor: accent, opacity: disabled ? 0.45 : pressed ? 0.85 : 1 },
      ]}
    >
      {busy ? (
        <Spinner color={color} />
      ) : (
        <>
          <Text maxFontSizeMultiplier={1.3} style={[fk.ctaTxt, { color }]}>
            {label}
          </Text>
          {sub ? (
            <Text maxFontSizeMultiplier={1.3} style={[fk.ctaSub, { color }]}>
              {sub}
            </Text>
          ) : null}
        </>
      )}
    </Pressable>
  );
}

/**
 * There is no `busy` or `disabled` here: an owner that must hold this button back has to do so in
 * its handler or leave the button out.
 */
type SecondaryBtnProps = { label: string; onPress: () => void; flex?: number };

/** A second way out of the form, such as "Черновик". */
export const SecondaryBtn = ({ label, onPress, flex = 1 }: SecondaryBtnProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => {
      endTyping();
      onPress();
    }}
    style={({ pressed }) => [fk.secondary, { flex }, pressed && { opacity: 0.85 }]}
  >
    <Text maxFontSizeMultiplier={1.3} style={fk.secondaryTxt}>
      {label}
    </Text>
  </Pressable>
);

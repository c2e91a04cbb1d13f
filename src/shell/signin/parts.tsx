/*
 * Stateless pieces for building a sign-in form: what they show and whether they can be pressed
 * comes from props alone, and a press goes back through the `onPress` they are given. Sizes stand
 * in the style sheet at the end, while colours and text styles are taken from the theme.
 */
import { type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { PressScale } from '@/ui/lux';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';

export const Heading = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.heading}>
    <Text role="heading" style={[T.text.title, styles.title]}>
      {title}
    </Text>
    <Text style={[T.text.body, styles.under]}>{children}</Text>
  </View>
);

/**
 * An empty `text` renders nothing, so a caller can pass its error string at all times and the box
 * takes no room until there is one.
 */
export const Failure = ({ text }: { text: string }) =>
  text ? (
    <View role="alert" aria-live="polite" style={styles.failure}>
      <Icon name="alert-circle" size={20} color={C.red} />
      <Text style={[T.text.body, styles.reason]}>{text}</Text>
    </View>
  ) : null;

type MainButtonProps = { label: string; busy: boolean; disabled?: boolean; onPress: () => void };

/**
 * Both `busy` and `disabled` block the press, but only `disabled` dims the button. While busy the
 * spinner replaces the words, so `aria-label` keeps the button's name for screen readers.
 */
export const MainButton = ({ label, busy, disabled = false, onPress }: MainButtonProps) => (
  <PressScale role="button" aria-label={label} aria-busy={busy} disabled={busy || disabled} onPress={onPress}>
    <View style={[styles.main, disabled && styles.dimmed]}>
      {busy ? <Spinner color={C.onAcc} /> : <Text style={styles.mainLabel}>{label}</Text>}
    </View>
  </PressScale>
);

/**
 * `spoken` is what a screen reader says in place of the visible words. Its default is read from
 * `label`, which therefore has to be destructured before it.
 */
type TextButtonProps = { label: string; spoken?: string; disabled?: boolean; onPress: () => void };

/** A quiet action with room for a glove around its words. */
export const TextButton = ({ label, spoken = label, disabled = false, onPress }: TextButtonProps) => (
  <Pressable role="button" aria-label={spoken} disabled={disabled} onPress={onPress} style={styles.quiet}>
    <Text style={[T.text.h2, T.text.num, { color: disabled ? C.mu : C.accTxt }]}>{label}</Text>
  </Pressable>
);

/** A link inside a sentence. */
export const Link = ({ onPress, children }: { onPress: () => void; children: ReactNode }) => (
  <Text role="link" onPress={onPress} style={styles.link}>
    {children}
  </Text>
);

/**
 * The two digits added to a colour are its alpha in hex: '55' is 85/255, about 33%, and '1c' is
 * 28/255, about 11%. This needs theme colours written as six hex digits.
 */
const styles = StyleSheet.create({
  heading: { gap: 6 },
  title: { color: C.text, textAlign: 'center' },
  under: { paddingHorizontal: 20, color: C.mu, textAlign: 'center' },
  failure: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.red + '55',
    backgroundColor: C.red + '1c',
  },
  reason: { flex: 1, color: C.text },
  main: {
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.lg,
    backgroundColor: C.acc,
  },
  dimmed: { opacity: 0.45 },
  mainLabel: { ...T.text.h1, color: C.onAcc },
  quiet: { minHeight: 48, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  link: { color: C.accTxt, fontWeight: '600' },
});

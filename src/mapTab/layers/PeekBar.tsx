/*
 * Draws the bar above the start button that says what the map holds. The text comes ready from the
 * caller; with onPress it is drawn in the main text colour, without it in the muted one.
 */
import { StyleSheet, View } from 'react-native';

import { MaybeButton } from '@/ui/controls/MaybeButton';
import { C, ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { START, useDockHeight } from '../dockHeight';

/** Counts what the map shows. Without `onPress` there is nothing to list. */
export function PeekBar({ text, onPress }: { text: string; onPress?: () => void }) {
  // This puts the bar 10 + 54 + 8 = 72 above the dock's top. At its minimum height of 36 it ends
  // at 108, inside the 116 that useCovered reckons with.
  const bottom = useDockHeight() + START.lift + START.height + 8;
  return (
    <MaybeButton
      hitSlop={{ top: 8 }}
      onPress={onPress}
      style={({ pressed }) => [styles.bar, { bottom }, pressed && styles.pressed]}
    >
      <View style={styles.handle} />
      <Txt kind="caption" center lines={1} maxFontSizeMultiplier={1.2} color={onPress ? C.text : C.mu}>
        {text}
      </Txt>
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 12,
    right: 12,
    minHeight: 36,
    gap: 5,
    paddingTop: 5,
    paddingHorizontal: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  pressed: { backgroundColor: C.bg3 },
  handle: { width: 28, height: 3, borderRadius: 2, alignSelf: 'center', backgroundColor: ink(0.28) },
});

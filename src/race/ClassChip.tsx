import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type ClassChipProps = { label: string; on: boolean; color: string; sign?: ReactNode; onPress: () => void };

/** Narrows a list of riders down. The chosen one takes its class's colour. */
export const ClassChip = ({ label, on, color, sign, onPress }: ClassChipProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-selected={on}
    hitSlop={4}
    onPress={onPress}
    style={[styles.chip, on && { borderColor: color, backgroundColor: color + '22' }]}
  >
    {sign}
    <Txt kind="bodySm" weight="700" color={on ? readable(color) : C.mu} lines={1} maxFontSizeMultiplier={1.4}>
      {label}
    </Txt>
  </Pressable>
);

const styles = StyleSheet.create({
  chip: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
});

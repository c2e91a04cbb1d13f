import { ScrollView, StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type TrackMode } from '../stats/scales';
import { type ModeChoice } from './analysis';

type ModeChipsProps = {
  modes: ModeChoice[];
  value: TrackMode;
  onChange: (mode: TrackMode) => void;
  /** Before each label, for a screen reader. */
  spoken?: string;
};

/** What to colour the track by. Smaller than the kit's chips, so that all five are in sight. */
export const ModeChips = ({ modes, value, onChange, spoken = '' }: ModeChipsProps) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
    {modes.map(({ mode, label }) => (
      <Pressable
        key={label}
        role="button"
        aria-label={spoken + label}
        aria-selected={mode === value}
        hitSlop={2}
        onPress={() => onChange(mode)}
        style={[styles.chip, mode === value && styles.chosen]}
      >
        <Txt kind="caption" weight="700" color={mode === value ? C.onAcc : C.mu} maxFontSizeMultiplier={1.3}>
          {label}
        </Txt>
      </Pressable>
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  row: { gap: 4, paddingHorizontal: 14 },
  chip: {
    height: 34,
    justifyContent: 'center',
    paddingHorizontal: 9,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
  },
  chosen: { borderColor: C.acc, backgroundColor: C.acc },
});

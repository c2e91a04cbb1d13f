import { StyleSheet } from 'react-native';

import { DIFF_LIST } from '@/maps/difficulty';
import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type LevelChipsProps = { value?: number; onChange: (level: number) => void };

/** The choice of a trail's difficulty. */
export const LevelChips = ({ value, onChange }: LevelChipsProps) => (
  <Row role="radiogroup" aria-label="Сложность" gap={6} style={styles.row}>
    {DIFF_LIST.map(({ v, label, color }) => (
      <Pressable
        key={v}
        role="radio"
        aria-checked={v === value}
        onPress={() => onChange(v)}
        style={[styles.chip, { borderColor: color + '99' }, v === value && { backgroundColor: color }]}
      >
        <Txt
          kind="bodySm"
          weight="700"
          color={v === value ? C.bg : color}
          lines={1}
          maxFontSizeMultiplier={1.2}
        >
          {label}
        </Txt>
      </Pressable>
    ))}
  </Row>
);

const styles = StyleSheet.create({
  row: { marginBottom: 16 },
  chip: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
    borderWidth: 1,
  },
});

import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { ExtraIcon } from '@/ui/icons/ExtraIcon';
import { C, ink, T } from '@/ui/theme';

import { BigTime } from '../figures/BigTime';
import { type Timer } from '../figures/timer';
import { type RidePanelProps } from '../state';

type PanelHeadProps = {
  timer: Timer;
  width: number;
  landscape: boolean;
  vehicle: RidePanelProps['vehicle'];
  onChooseVehicle: () => void;
  /** The column can be put aside. */
  onCollapse?: () => void;
};

const COLLAPSE = 40;
const GAP = 8;

export function PanelHead({ timer, width, landscape, vehicle, ...act }: PanelHeadProps) {
  const { onChooseVehicle, onCollapse } = act;
  const row = width - (onCollapse ? COLLAPSE + GAP : 0);
  return (
    <View style={styles.head}>
      <View style={styles.texts}>
        <Text numberOfLines={1} allowFontScaling={false} style={styles.label}>
          {timer.label}
        </Text>
        <View style={styles.row}>
          <BigTime value={timer.value} most={landscape ? 34 : 42} room={vehicle ? row * 0.56 : row} />
          {vehicle ? (
            <VehicleChip text={vehicle.text} label={vehicle.label} onPress={onChooseVehicle} />
          ) : null}
        </View>
      </View>
      {onCollapse ? (
        <Pressable
          onPress={onCollapse}
          accessibilityRole="button"
          accessibilityLabel="Свернуть колонку, показать карту на всю ширину"
          hitSlop={{ top: 12, bottom: 12, left: 4, right: 14 }}
          style={({ pressed }) => [styles.collapse, pressed && styles.dim]}
        >
          <Icon name="chevron-forward" size={22} />
        </Pressable>
      ) : null}
    </View>
  );
}

const VehicleChip = memo(function VehicleChip(props: { text: string; label: string; onPress: () => void }) {
  const { text, label, onPress } = props;
  return (
    <Pressable
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      style={({ pressed }) => [styles.chip, pressed && styles.dim]}
    >
      <ExtraIcon name="motorbike" size={18} color={C.text} aria-hidden />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.chipText}>
        {text}
      </Text>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-end', gap: GAP },
  texts: { flex: 1 },
  label: { fontSize: 12, lineHeight: 16, fontWeight: '700', color: C.mu },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  collapse: {
    width: COLLAPSE,
    height: COLLAPSE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: COLLAPSE / 2,
    backgroundColor: ink(0.08),
  },
  chip: {
    flexShrink: 1,
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 10,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: ink(0.05),
  },
  chipText: { ...T.text.bodySm, fontWeight: '700', flexShrink: 1, color: C.text },
  dim: { opacity: 0.55 },
});

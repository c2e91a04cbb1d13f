/*
 * Lays out the top row of the ride panel: the timer, the warning and vehicle chips beside it, and
 * round buttons at the end for locking or collapsing. The space for the big time is computed from
 * the row's full width and handed to BigTime, so the constants below feed both that sum and the
 * styles. A missing vehicle or optional callback removes its chip or button. No state is kept
 * here: presses go to callbacks from the parent.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { ExtraIcon } from '@/ui/icons/ExtraIcon';
import { C, ink } from '@/ui/theme';

import { BigTime } from '../figures/BigTime';
import { type Timer } from '../figures/timer';
import { chip, StatusChip } from '../health/StatusChip';
import { type RidePanelProps } from '../state';

type PanelHeadProps = {
  timer: Timer;
  /**
   * Of the whole row in pixels, chips and buttons included.
   */
  width: number;
  landscape: boolean;
  vehicle: RidePanelProps['vehicle'];
  onChooseVehicle: () => void;
  health: RidePanelProps['health'];
  onShowWarnings: () => void;
  /** The lock stands here, not among the controls. */
  onLock?: () => void;
  /** The column can be put aside. */
  onCollapse?: () => void;
};

/**
 * Used by the styles and by the sum for `room`; writing a number in one of them alone would let
 * the time run into its neighbours.
 */
const ROUND = 40;
const GAP = 8;
/** Room for the longest warning. */
const CHIPS = 140;

export function PanelHead({ timer, width, landscape, vehicle, health, ...act }: PanelHeadProps) {
  const { onChooseVehicle, onShowWarnings, onLock, onCollapse } = act;
  // With a width of 350 and a lock, 350 - 140 - 8 - 48 leaves 154 px for the time; with neither
  // button it is 202.
  const room = width - CHIPS - GAP - (onLock || onCollapse ? ROUND + GAP : 0);
  return (
    <View style={styles.head}>
      <View style={styles.timer}>
        <Text numberOfLines={2} allowFontScaling={false} style={styles.label}>
          {timer.label}
        </Text>
        <BigTime value={timer.value} most={landscape ? 34 : 42} room={room} />
      </View>
      <View style={styles.chips}>
        <StatusChip health={health} onPress={onShowWarnings} />
        {vehicle ? <VehicleChip text={vehicle.text} label={vehicle.label} onPress={onChooseVehicle} /> : null}
      </View>
      {onLock ? <HeadButton icon="lock-closed" label="Заблокировать экран" onPress={onLock} /> : null}
      {onCollapse ? (
        <HeadButton
          icon="chevron-forward"
          label="Свернуть колонку, показать карту на всю ширину"
          onPress={onCollapse}
        />
      ) : null}
    </View>
  );
}

/**
 * The circle is 40 px, but the slop makes the touch area 58 by 64. The 4 px on the left meet the 4
 * px of the vehicle chip in the middle of the 8 px gap, so the two areas do not overlap.
 */
const HeadButton = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Pressable
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={{ top: 12, bottom: 12, left: 4, right: 14 }}
    style={({ pressed }) => [styles.round, pressed && styles.dim]}
  >
    <Icon name={icon} size={20} />
  </Pressable>
);

/**
 * Takes the two strings rather than the vehicle object: a new object with the same words then does
 * not redraw the chip, provided `onPress` stays the same function.
 */
const VehicleChip = memo(function VehicleChip(props: { text: string; label: string; onPress: () => void }) {
  const { text, label, onPress } = props;
  return (
    <Pressable
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={{ top: 3, bottom: 8, left: 8, right: 4 }}
      style={({ pressed }) => [chip.frame, pressed && styles.dim]}
    >
      <ExtraIcon name="motorbike" size={18} color={C.text} aria-hidden />
      <Text numberOfLines={1} allowFontScaling={false} style={chip.text}>
        {text}
      </Text>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: GAP },
  timer: { flex: 1 },
  label: { fontSize: 12, lineHeight: 15, fontWeight: '700', color: C.mu },
  chips: { maxWidth: CHIPS, alignItems: 'flex-end', gap: 6 },
  round: {
    width: ROUND,
    height: ROUND,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ROUND / 2,
    backgroundColor: ink(0.08),
  },
  dim: { opacity: 0.55 },
});

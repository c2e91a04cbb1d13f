/*
 * Shows up to three chips: the GPS, one piece of advice and the watch. Advice and watch arrive
 * already worded in the health notes, while the GPS is judged here from `acc`. Pressing the advice
 * opens its remedy; the other chips take no press.
 */
import { type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, HUE, readable } from '@/ui/theme';

import { GOOD_GPS_M, type HealthNotes } from './notes';
import { openRemedy } from './remedy';
import { chip } from './StatusChip';

const GOLD = readable(C.gold);

/** Before the start: is the phone fit to record? */
export function ReadyChips({ acc, health: { advice, watch } }: { acc: number | null; health: HealthNotes }) {
  // Null means no position yet and shows the waiting chip. The limit is inclusive: ±25 m is ready,
  // ±26 m is weak.
  return (
    <View style={styles.chips}>
      {acc === null ? (
        <Chip color={C.mu}>Ищем GPS-сигнал…</Chip>
      ) : acc <= GOOD_GPS_M ? (
        <Chip icon="locate" color={HUE.green}>{`GPS готов · ±${acc} м`}</Chip>
      ) : (
        <Chip icon="locate" color={GOLD}>{`GPS слабый · ±${acc} м`}</Chip>
      )}
      {advice ? (
        <Pressable
          onPress={() => openRemedy(advice.remedy)}
          accessibilityRole="button"
          hitSlop={6}
          style={styles.advice}
        >
          <Chip icon="alert-circle" color={GOLD} lines={2}>{`${advice.text} →`}</Chip>
        </Pressable>
      ) : null}
      {watch ? (
        <Chip icon={watch.transmits ? 'watch' : 'watch-outline'} color={watch.transmits ? HUE.green : C.mu2}>
          {watch.title}
        </Chip>
      ) : null}
    </View>
  );
}

/** Without an icon it waits. */
type ChipProps = { icon?: IconName; color: string; lines?: number; children: ReactNode };

/**
 * A chip for a settled state must pass an icon, or it will spin. `styles.chip` comes after the
 * shared frame, so its padding and radius win. The advice asks for two lines because it may join
 * several reasons.
 */
const Chip = ({ icon, color, lines = 1, children }: ChipProps) => (
  <View style={[chip.frame, styles.chip]}>
    {icon ? <Icon name={icon} size={16} color={color} /> : <Spinner size={16} color={color} />}
    <Text numberOfLines={lines} maxFontSizeMultiplier={1.2} style={[chip.text, { color }]}>
      {children}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  chips: { alignSelf: 'stretch', alignItems: 'center', gap: 6, marginTop: 12 },
  chip: { paddingHorizontal: 12, paddingVertical: 4, borderRadius: 16 },
  advice: { maxWidth: '100%' },
});

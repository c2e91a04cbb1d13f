import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { haptic } from '@/platform/device/haptics';
import { Cover } from '@/ui/Cover';
import { SheetHeading } from '@/ui/sheets/SheetHeading';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { HoldUnlockButton } from '../HoldRing';
import { type Ride } from '../ride';

export function toggleLock(ride: Ride, locked: boolean): void {
  ride.change({ locked });
  haptic(locked ? 'medium' : 'light');
}

type LockOverlayProps = {
  ride: Ride;
  /** Width of the panel's column, in landscape. */
  right: number;
};

/** Against mud, rain and pockets: takes every touch, and leaves the map and the figures in sight. */
export const LockOverlay = memo(function LockOverlay({ ride, right }: LockOverlayProps) {
  const insets = useSafeAreaInsets();
  const place = {
    left: insets.left + 16,
    right: Math.max(right, insets.right) + 16,
    bottom: insets.bottom + 20,
  };
  return (
    <Cover onStartShouldSetResponder={() => true} style={styles.layer}>
      <View style={[styles.card, place]}>
        <HoldUnlockButton onComplete={() => toggleLock(ride, false)} />
        <View style={styles.texts}>
          <SheetHeading style={styles.title}>Экран заблокирован</SheetHeading>
          <Txt kind="bodySm" color={C.mu}>
            Удерживайте замок, чтобы снять. Запись идёт.
          </Txt>
        </View>
      </View>
    </Cover>
  );
});

const styles = StyleSheet.create({
  // On Android the gestures of views below reach through a layer that has no colour at all.
  layer: { backgroundColor: 'rgba(0,0,0,0.01)' },
  card: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 16,
    paddingVertical: 28,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
    ...T.shadow.card,
  },
  texts: { flex: 1, gap: 2 },
  title: { ...T.text.h1, color: C.text },
});

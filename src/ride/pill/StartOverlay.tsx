/*
 * Covers the wait before the map with a card whose text turns from searching for satellites to
 * drawing the map once `located` is true.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';

/** Between the dock's button and the first point. Touches pass through. */
export const StartOverlay = ({ located }: { located: boolean }) => (
  <View style={styles.overlay}>
    <View style={styles.card}>
      <Icon name="planet" size={36} color={C.mu} />
      <Spinner color={C.acc} />
      <Text accessibilityLiveRegion="polite" style={styles.text}>
        {located ? 'Рисуем карту…' : 'Ищем спутники…'}
      </Text>
    </View>
  </View>
);

/**
 * The overlay fills its parent to centre the card, so without `pointerEvents: 'none'` it would
 * block everything beneath it.
 */
const styles = StyleSheet.create({
  overlay: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  card: { alignItems: 'center', gap: 10, padding: 18, borderRadius: 22, backgroundColor: C.bg2 },
  text: { ...T.text.h1, color: C.text },
});

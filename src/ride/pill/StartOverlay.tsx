import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';

/** Between the dock's button and the first point. Touches pass through. */
export const StartOverlay = ({ located }: { located: boolean }) => (
  <View style={styles.overlay}>
    <Icon name="planet" size={44} color={C.mu} />
    <Spinner color={C.acc} />
    {located ? null : (
      <Text accessibilityLiveRegion="polite" style={styles.text}>
        Ищем спутники…
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  overlay: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, pointerEvents: 'none' },
  text: { ...T.text.h1, color: C.text },
});

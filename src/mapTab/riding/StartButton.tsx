/*
 * Draws the button that starts a track recording or returns to a running one, and shows the three
 * lights while a start counts down. Presses go to start.onStartPress, which begins a countdown or
 * cancels it; this component mirrors the lights store and looks up whether a recording runs.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { usePolling } from '@/core/load/polling';
import { useStore } from '@/core/state/store';
import { Pressable } from '@/platform/screen/Pressable';
import { isLiveActive } from '@/recording';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { START, useDockHeight } from '../dockHeight';
import { PANEL_TONE } from './MorphPanel';
import { type Start } from './start';

const LOOK_MS = 1500;

export function StartButton({ start }: { start: Start }) {
  const lights = useStore(start.lights);
  const reducedMotion = useReducedMotion();
  const navigation = useNavigation();
  // The same sum as in MorphPanel, whose panel must begin exactly over this button.
  const bottom = useDockHeight() + START.lift;
  // Passed as a function, so that it is called for the first render and not on each one.
  const [records, setRecords] = useState(isLiveActive);
  // The label may lag behind the recording until the next look; the press does not, as
  // onStartPress asks isLiveActive again.
  usePolling('recording', LOOK_MS, () => setRecords(isLiveActive()));

  const label = records ? 'Вернуться к записи' : 'Начать запись трека';
  // At 2 the first two lights are white and the third is dim; at 3 the green style, later in the
  // array, turns all of them green.
  return (
    <Pressable
      role="button"
      aria-label={lights ? 'Запуск записи. Нажмите, чтобы отменить' : label}
      // Until the ride screen has covered the tab, a second tap finds the same button.
      onPress={() => navigation.isFocused() && start.onStartPress(reducedMotion)}
      style={({ pressed }) => [styles.button, { bottom }, records && styles.back, pressed && styles.pressed]}
    >
      {lights ? (
        <View style={styles.lights}>
          {[1, 2, 3].map((n) => (
            <View key={n} style={[styles.light, n <= lights && styles.lit, lights === 3 && styles.green]} />
          ))}
        </View>
      ) : (
        <>
          <View style={[styles.dot, records && styles.red]} />
          <Txt kind="h1" color={records ? C.text : C.onAcc} lines={1} maxFontSizeMultiplier={1.3}>
            {label}
          </Txt>
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    left: START.side,
    right: START.side,
    height: START.height,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    borderRadius: START.radius,
    backgroundColor: C.acc,
    ...T.shadow.card,
  },
  back: { backgroundColor: PANEL_TONE, borderWidth: 1.5, borderColor: C.acc },
  pressed: { transform: [{ scale: 0.98 }] },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: '#ffffff' },
  red: { backgroundColor: '#ff3b30' },
  lights: { flexDirection: 'row', gap: 14 },
  light: { width: 14, height: 14, borderRadius: 7, backgroundColor: 'rgba(255,255,255,0.3)' },
  lit: { backgroundColor: '#ffffff', boxShadow: '0 0 10px rgba(255,255,255,0.9)' },
  green: { backgroundColor: '#3ddc84' },
});

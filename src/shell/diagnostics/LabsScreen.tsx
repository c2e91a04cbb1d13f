import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { AppBackground } from '@/ui/backdrop/AppBackground';
import { Icon } from '@/ui/Icon';
import { LuxCard, PressScale } from '@/ui/lux';
import { C, ink, T } from '@/ui/theme';

import { probeAll, type ProbeRow } from './probe';
import { Canvas, GradientBar, PulsingDot, Sample } from './samples';

/** For the people who build and test the app: what this installation can draw, move and feel. Opens by its path only. */
export function LabsScreen() {
  const goBack = useGoBack();
  const insets = useSafeAreaInsets();
  const [rows, setRows] = useState<ProbeRow[]>([]);
  useEffect(() => void probeAll().then(setRows), []);

  return (
    <View style={styles.screen}>
      <AppBackground />
      <View style={[styles.header, { paddingTop: insets.top }]}>
        <Pressable role="button" aria-label="Назад" onPress={goBack} style={styles.back}>
          <Icon name="chevron-back" size={26} />
        </Pressable>
        <Text role="heading" numberOfLines={1} style={[T.text.title, styles.title]}>
          LABS · пакет 1.4.0
        </Text>
      </View>
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + T.space.xxl }]}>
        <LuxCard>
          {rows.map((row, i) => (
            <Row key={row.use} {...row} first={i === 0} />
          ))}
        </LuxCard>
        <Text role="heading" style={[T.text.label, styles.heading]}>
          Живые пробы
        </Text>
        <LuxCard style={styles.samples}>
          <Sample name="svg">
            <Canvas />
          </Sample>
          <Sample name="gradient">
            <GradientBar />
          </Sample>
          <Sample name="reanimated">
            <PulsingDot />
          </Sample>
          <PressScale role="button" haptic={false} onPress={() => haptic('medium')}>
            <View style={styles.button}>
              <Text style={[T.text.h2, { color: C.text }]}>Haptic</Text>
            </View>
          </PressScale>
        </LuxCard>
      </ScrollView>
    </View>
  );
}

function Row({ name, use, result, first }: ProbeRow & { first: boolean }) {
  const ok = result === 'ok';
  const color = ok ? C.grn : C.red;
  return (
    <View style={[styles.row, !first && styles.line]}>
      <Icon name={ok ? 'checkmark-circle' : 'close-circle'} size={22} color={color} />
      <Text style={[T.text.h2, { color: C.text }]}>{name}</Text>
      <Text style={[T.text.bodySm, { color: C.mu }]}>{use}</Text>
      <Text style={[T.text.bodySm, styles.result, { color: ok ? C.mu : color }]}>{result}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: C.bg },
  header: { flexDirection: 'row', alignItems: 'center', paddingRight: T.space.lg },
  back: { width: 52, height: 56, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, color: C.text },
  content: { padding: T.space.lg, paddingTop: T.space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 52, padding: T.space.md },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: C.brd },
  result: { flex: 1, textAlign: 'right' },
  heading: { color: C.mu, marginTop: T.space.xxl, marginBottom: T.space.sm, marginLeft: T.space.xs },
  samples: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: T.space.md,
    padding: T.space.lg,
  },
  button: {
    height: 48,
    paddingHorizontal: T.space.lg,
    justifyContent: 'center',
    borderRadius: T.radius.md,
    backgroundColor: ink(0.1),
  },
});

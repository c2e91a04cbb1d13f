import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { AppBackground } from '@/ui/backdrop/AppBackground';
import { Grad } from '@/ui/backdrop/Grad';
import { LoadFailed } from '@/ui/LoadFailed';
import { LuxButton, LuxCard, ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Reveal } from '@/ui/motion/Reveal';
import { C, T } from '@/ui/theme';

const RIDES = ['Утро на карьере', 'Через перевал к озеру', 'Эндуро-кросс «Глина»'];

export default function Backdrop() {
  const [ready, setReady] = useState(false);
  const [busy, setBusy] = useState(false);
  const [round, setRound] = useState(0);
  return (
    <View style={{ flex: 1 }}>
      <AppBackground />
      <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.lg }}>
        <View style={{ flexDirection: 'row', gap: T.space.sm }}>
          <LuxButton
            label={ready ? 'Снова ждать' : 'Показать'}
            onPress={() => setReady(!ready)}
            style={{ flex: 1 }}
          />
          <LuxButton
            label="Въезд"
            ghost
            tone="blue"
            onPress={() => setRound(round + 1)}
            style={{ flex: 1 }}
          />
        </View>
        <View style={{ height: 240 }}>
          <Reveal ready={ready} placeholder={<ShimmerList />}>
            <View style={{ gap: 10 }}>
              {RIDES.map((ride, row) => (
                <FadeInUp key={`${ride}${round}`} delay={row * 60}>
                  <LuxCard style={{ height: 72, justifyContent: 'center', paddingHorizontal: 16 }}>
                    <Text style={[T.text.h2, { color: C.text }]}>{ride}</Text>
                  </LuxCard>
                </FadeInUp>
              ))}
            </View>
          </Reveal>
        </View>
        <View style={{ flexDirection: 'row', gap: T.space.sm }}>
          {(['top', 'bottom', 'h', 'symmetric'] as const).map((kind) => (
            <View key={kind} style={[styles.photo, { borderRadius: T.radius.md }]}>
              <Grad
                from={kind === 'bottom' ? 'bottom' : 'top'}
                dir={kind === 'h' ? 'h' : 'v'}
                symmetric={kind === 'symmetric'}
                alpha={0.8}
                style={StyleSheet.absoluteFill}
              />
              <Text style={[T.text.micro, styles.caption]}>{kind}</Text>
            </View>
          ))}
        </View>
        <LoadFailed
          busy={busy}
          onRetry={() => {
            setBusy(true);
            setTimeout(setBusy, 1500, false);
          }}
        />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { flex: 1, height: 90, backgroundColor: '#7fa36b', overflow: 'hidden', justifyContent: 'flex-end' },
  caption: { color: '#fff', padding: 6 },
});

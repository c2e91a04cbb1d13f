/*
 * Shows backdrops, loading placeholders and failure views on one scrolling page, with a pretended
 * load behind them. Pulling the page down and both retry controls call the same `load`, which
 * turns `busy` on, waits and then raises `round`. The switch between placeholder and content hangs
 * on `ready` alone, which only its button changes, so it can be tried apart from loading.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { AppBackground } from '@/ui/backdrop/AppBackground';
import { Grad } from '@/ui/backdrop/Grad';
import { LoadFailed } from '@/ui/LoadFailed';
import { LuxButton, LuxCard, ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Reveal } from '@/ui/motion/Reveal';
import { NotLoaded } from '@/ui/NotLoaded';
import { PullToRefresh } from '@/ui/PullToRefresh';
import { C, T } from '@/ui/theme';

import { Show } from '../Show';

const RIDES = ['Утро на карьере', 'Через перевал к озеру', 'Эндуро-кросс «Глина»'];
/**
 * `as const` keeps values such as 'bottom' and 'h' as exact literals, so that each object can be
 * spread into the props of Grad. The labels serve as React keys too and must differ.
 */
const SCRIMS = [
  ['сверху', {}],
  ['снизу', { from: 'bottom' }],
  ['слева', { dir: 'h' }],
  ['посередине', { symmetric: true }],
] as const;

export default function Backdrop() {
  const [ready, setReady] = useState(false);
  const [busy, setBusy] = useState(false);
  // Counts finished loads and is part of each FadeInUp key: a new number makes React mount the
  // rows afresh, so their entrance plays again, with delays of 0, 60 and 120 ms. At 0 the page
  // shows the hint to pull instead of a count.
  const [round, setRound] = useState(0);
  // Nothing is fetched: 1.2 seconds of `busy` stand for a request. The updater form matters
  // because loads can overlap: two begun at round 2 end at 4, while a `round` remembered from the
  // render would give 3.
  const load = () => {
    setBusy(true);
    setTimeout(() => {
      setBusy(false);
      setRound((now) => now + 1);
    }, 1200);
  };
  return (
    <View style={{ flex: 1 }}>
      <AppBackground />
      <ScrollView
        refreshControl={<PullToRefresh refreshing={busy} onRefresh={load} />}
        contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}
      >
        <Show name="PullToRefresh">
          <Text testID="said" style={[T.text.bodySm, { color: C.mu }]}>
            {round ? `Обновлено: ${round}` : 'Потяните страницу вниз'}
          </Text>
        </Show>
        <Show name="Reveal, ShimmerList, FadeInUp">
          <View style={{ height: 236 }}>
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
          <LuxButton
            ghost
            label={ready ? 'Снова загружать' : 'Показать загруженное'}
            onPress={() => setReady(!ready)}
          />
        </Show>
        <Show name="Grad" style={{ flexDirection: 'row' }}>
          {SCRIMS.map(([label, scrim]) => (
            <View key={label} style={styles.photo}>
              <Grad {...scrim} alpha={0.8} style={StyleSheet.absoluteFill} />
              <Text numberOfLines={1} style={[T.text.micro, styles.caption]}>
                {label}
              </Text>
            </View>
          ))}
        </Show>
        <Show name="LoadFailed">
          <LoadFailed busy={busy} onRetry={load} />
        </Show>
        <Show name="NotLoaded">
          <NotLoaded reload={async () => load()}>Не удалось загрузить команду</NotLoaded>
        </Show>
      </ScrollView>
    </View>
  );
}

/**
 * The clipping cuts the Grad, which fills the whole tile, to the rounded corners. Both colours are
 * written out instead of taken from the theme, so the tiles look the same in either appearance.
 */
const styles = StyleSheet.create({
  photo: {
    flex: 1,
    height: 90,
    borderRadius: T.radius.md,
    backgroundColor: '#7fa36b',
    overflow: 'hidden',
    justifyContent: 'flex-end',
  },
  caption: { color: '#fff', padding: 6 },
});

/*
 * Lays out samples of the Lux components one under another, with fixed texts and numbers. Only the
 * tabs and the chip row keep state, as each needs its chosen key handed back to it; the two don't
 * affect each other or the cards below. The buttons have no press handler and are there for their
 * looks: plain, busy, ghost and toned.
 */
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { ChipRow } from '@/ui/controls/ChipRow';
import { LuxButton, LuxCard, LuxEmpty, LuxTabs, type LuxTone, MetricStrip, Shimmer } from '@/ui/lux';
import { C, T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * One card is drawn per entry, in this order. The tone is also the React key, so an entry must not
 * repeat.
 */
const TONES: LuxTone[] = ['accent', 'gold', 'green', 'violet', 'blue'];
/**
 * `moto` holds one of these keys. The counts are fixed numbers and are not worked out from
 * anything. The last label is far longer than the rest, which puts the row's handling of a wide
 * chip to the test.
 */
const MOTOS = [
  { key: 'a', label: 'Все', count: 12 },
  { key: 'b', label: 'Эндуро 250', count: 7 },
  { key: 'c', label: 'Питбайк сына', count: 2 },
  { key: 'd', label: 'Квадроцикл с очень длинным именем', count: 3 },
];

export default function Lux() {
  // The union has to match the first element of each pair in `items`; a new tab needs its key in
  // both places. The page opens on the middle one.
  const [tab, setTab] = useState<'day' | 'week' | 'year'>('week');
  // Null is the state with no chip chosen. `setMoto` is passed straight as `onChange`, so whatever
  // key the row reports becomes the selected one. The start value 'b' selects the second chip.
  const [moto, setMoto] = useState<string | null>('b');
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}>
      <Show name="LuxTabs">
        <LuxTabs
          value={tab}
          onChange={setTab}
          items={[
            ['day', 'Сегодня'],
            ['week', 'Неделя'],
            ['year', 'Весь сезон'],
          ]}
        />
      </Show>
      <Show name="ChipRow">
        <ChipRow items={MOTOS} value={moto} onChange={setMoto} inset={0} />
      </Show>
      <Show name="LuxCard, MetricStrip">
        <LuxCard strong style={{ padding: T.space.lg, gap: T.space.md }}>
          <Text style={[T.text.h1, { color: C.text }]}>Через перевал к озеру</Text>
          <MetricStrip
            items={[
              { label: 'Путь, км', value: '128,4' },
              { label: 'В движении', value: '4:12' },
              { label: 'Набор, м', value: '1 840', tone: C.accTxt },
            ]}
          />
        </LuxCard>
        {TONES.map((tone) => (
          <LuxCard key={tone} tone={tone} style={{ padding: T.space.lg }}>
            <Text style={[T.text.h2, { color: C.text }]}>Карточка «{tone}»</Text>
            <Text style={[T.text.bodySm, { color: C.mu }]}>Замена масла через 3,5 моточаса</Text>
          </LuxCard>
        ))}
      </Show>
      <Show name="LuxButton">
        <LuxButton label="Начать поездку" icon="play" />
        <LuxButton label="Сохранить" busy />
        <LuxButton label="Позвать друзей" icon="people-outline" ghost />
        <LuxButton label="Стать участником" tone="gold" />
      </Show>
      <Show name="Shimmer" style={{ flexDirection: 'row' }}>
        <Shimmer style={{ flex: 1 }} />
        <LuxCard style={{ flex: 1, height: 64 }}>
          <Shimmer overlay strength={0.12} />
        </LuxCard>
      </Show>
      <Show name="LuxEmpty">
        <LuxEmpty
          icon="trail-sign-outline"
          title="Поездок пока нет"
          sub="Запишите первую: трек сохранится и без сети"
          action={<LuxButton label="Начать запись" style={{ marginTop: 16, alignSelf: 'stretch' }} />}
        />
      </Show>
    </ScrollView>
  );
}

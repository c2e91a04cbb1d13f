import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Column, SectionTitle } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Tab } from './figures';

const TABS = [
  ['schedule', 'График работ'],
  ['history', 'История'],
  ['analytics', 'Аналитика'],
] as const;

/** The head of the service book. */
export const BookTabs = ({ tab, onChange }: { tab: Tab; onChange: (tab: Tab) => void }) => (
  <Column gap={3}>
    <SectionTitle>Электронная сервисная книжка</SectionTitle>
    <Txt kind="note" style={styles.sub}>
      Ведётся автоматически: работы регламента, заказ-наряды и расходы
    </Txt>
    <View role="tablist" style={styles.tabs}>
      {TABS.map(([key, label]) => (
        <Pressable
          key={key}
          role="tab"
          aria-selected={key === tab}
          onPress={() => onChange(key)}
          style={[styles.tab, key === tab && styles.current]}
        >
          <Txt weight="700" color={key === tab ? C.text : C.mu2} lines={1} maxFontSizeMultiplier={1.15}>
            {label}
          </Txt>
        </Pressable>
      ))}
    </View>
  </Column>
);

const styles = StyleSheet.create({
  sub: { paddingHorizontal: 2 },
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: C.brd },
  tab: {
    flex: 1,
    height: 48,
    marginBottom: -1,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  current: { borderBottomColor: C.acc },
});

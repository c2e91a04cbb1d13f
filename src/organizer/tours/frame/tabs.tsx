import { ScrollView, StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { useChosenInSight } from '@/ui/controls/chosenInSight';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, ACC_INK, tick } from './look';

type TabsProps<Key extends string> = {
  tabs: readonly { key: Key; label: string; badge?: number }[];
  value: Key;
  onChange: (key: Key) => void;
};

const asTab = <Key extends string>(key: Key, { value, onChange }: TabsProps<Key>) => ({
  role: 'tab' as const,
  'aria-selected': key === value,
  onPress() {
    if (key === value) return;
    tick();
    onChange(key);
  },
});

export const Segmented = <Key extends string>(props: TabsProps<Key>) => (
  <Row role="tablist" gap={2} style={styles.segments}>
    {props.tabs.map(({ key, label, badge }) => {
      const on = key === props.value;
      return (
        <Pressable
          key={key}
          {...asTab(key, props)}
          aria-label={badge ? `${label}, ${badge}` : label}
          style={[styles.segment, on && { backgroundColor: ACC }]}
        >
          <Txt kind="bodySm" weight="700" lines={1} maxFontSizeMultiplier={1.2} color={on ? ACC_INK : C.mu}>
            {label}
          </Txt>
          {badge ? (
            <Txt
              kind="micro"
              center
              allowFontScaling={false}
              color={on ? ACC : ACC_INK}
              style={[styles.badge, { backgroundColor: on ? ACC_INK : ACC }]}
            >
              {badge}
            </Txt>
          ) : null}
        </Pressable>
      );
    })}
  </Row>
);

export function SubTabs<Key extends string>(props: TabsProps<Key>) {
  const [ref, onLayoutOf] = useChosenInSight(props.value);
  return (
    <ScrollView
      ref={ref}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.subTabs}
      contentContainerStyle={styles.subRow}
    >
      {props.tabs.map(({ key, label }) => (
        <Pressable
          key={key}
          {...asTab(key, props)}
          aria-label={label}
          onLayout={onLayoutOf(key)}
          style={[styles.subTab, key === props.value && { borderBottomColor: ACC }]}
        >
          <Txt kind="bodySm" weight="700" color={key === props.value ? C.text : C.mu2}>
            {label}
          </Txt>
        </Pressable>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  segments: {
    padding: 3,
    marginBottom: 12,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  segment: {
    flex: 1,
    minHeight: 42,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    borderRadius: 9,
  },
  badge: {
    minWidth: 17,
    paddingHorizontal: 4,
    paddingVertical: 2,
    borderRadius: 9,
    overflow: 'hidden',
    flexShrink: 0,
  },
  subTabs: {
    flexGrow: 0,
    marginHorizontal: -16,
    marginTop: -6,
    marginBottom: 12,
    borderBottomWidth: 1,
    borderBottomColor: C.brd,
  },
  subRow: { paddingHorizontal: 8 },
  subTab: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
});

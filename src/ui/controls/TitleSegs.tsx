import { useEffect, useEffectEvent, useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';

import { countText } from '@/core/text/numbers';
import { placeOf } from '@/platform/screen/placeOf';
import { Pressable } from '@/platform/screen/Pressable';

import { useReducedMotion } from '../reducedMotion';
import { C, M, tone } from '../theme';

export type TitleSeg<K extends string = string> = {
  key: K;
  label: string;
  badge?: number;
  /** What a screen reader says that the badge counts; requests unless told. */
  counted?: string;
  /** The badge only says how many there are: nothing waits for the rider. */
  plain?: boolean;
};

type TitleSegsProps<K extends string> = {
  items: readonly TitleSeg<K>[];
  value: K;
  onChange: (key: K) => void;
};

/** The large title tabs at the top of a tab screen, with a line that slides under the selected one. */
export function TitleSegs<K extends string>({ items, value, onChange }: TitleSegsProps<K>) {
  const still = useReducedMotion();
  const places = useRef(new Map<K, () => { x: number }>());
  const placed = useSharedValue(false);
  const lineX = useSharedValue(0);
  const pop = useSharedValue(1);
  const line = useAnimatedStyle(() => ({
    opacity: placed.get() ? 1 : 0,
    transform: [{ translateX: lineX.get() }],
  }));
  const popped = useAnimatedStyle(() => ({ transform: [{ scale: pop.get() }] }));

  const moveTo = (key: K) => {
    const x = places.current.get(key)?.().x;
    if (x === undefined) return;
    lineX.set(still || !placed.get() ? x : withSpring(x, M.spring.settle));
    placed.set(true);
  };
  // The selected label is larger, so every change of the selection moves all tabs once more.
  const onLayout = (key: K, event: LayoutChangeEvent) => {
    places.current.set(key, placeOf(event));
    if (items.every((item) => places.current.has(item.key))) moveTo(value);
  };
  // A tab that goes moves the others without changing their size.
  const settle = useEffectEvent(() => moveTo(value));
  useEffect(() => settle(), [items.length]);
  // At the touch, not at the release. A screen reader only presses: by then the touch has selected the tab.
  const choose = (key: K) => {
    if (key === value) return;
    onChange(key);
    moveTo(key);
    if (still) return;
    pop.set(0.94);
    pop.set(withSpring(1, M.spring.settle));
  };

  return (
    <View accessibilityRole="tablist" style={styles.row}>
      {items.map(({ key, label, badge = 0, counted = 'заявок', plain }) => (
        <Pressable
          key={key}
          hitSlop={7}
          onLayout={(event) => onLayout(key, event)}
          onPressIn={() => choose(key)}
          onPress={() => choose(key)}
          accessibilityRole="tab"
          aria-selected={key === value}
          accessibilityLabel={badge > 0 ? `${label}, ${plain ? '' : `${counted}: `}${badge}` : label}
          style={({ pressed }) => [styles.item, key !== value && styles.yielding, pressed && styles.pressed]}
        >
          {key === value ? (
            <Animated.Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.selected, popped]}>
              {label}
            </Animated.Text>
          ) : (
            <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.label}>
              {label}
            </Text>
          )}
          {badge ? (
            <View style={[styles.badge, plain && styles.plain]}>
              <Text allowFontScaling={false} style={styles.count}>
                {countText(badge, 9)}
              </Text>
            </View>
          ) : null}
        </Pressable>
      ))}
      <Animated.View testID="underline" style={[styles.line, line]} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 14, paddingBottom: 6 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  yielding: { flexShrink: 1 },
  pressed: { opacity: 0.85 },
  selected: { flexShrink: 1, fontSize: 22, fontWeight: '900', color: C.text, letterSpacing: -0.3 },
  label: { flexShrink: 1, fontSize: 14.5, fontWeight: '700', color: C.mu, letterSpacing: -0.1 },
  badge: {
    minWidth: 16,
    height: 16,
    borderRadius: 8,
    paddingHorizontal: 4,
    backgroundColor: C.red,
    alignItems: 'center',
    justifyContent: 'center',
  },
  plain: { backgroundColor: C.mu },
  count: { fontSize: 9.5, fontWeight: '800', color: tone(C.onAcc, '#fff') },
  line: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    width: 26,
    height: 3,
    borderRadius: 1.5,
    backgroundColor: C.acc,
    pointerEvents: 'none',
  },
});

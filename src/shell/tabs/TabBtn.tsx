/*
 * Renders one tab button of the dock: a glyph with a mark on it and a label that folds away as the
 * dock turns compact. A non-null rec switches the button from its tab to the running ride, which
 * changes the label, the spoken name, the mark and the target of a press together. The fold runs
 * on the shared value cv, so it needs no render, and each layout is reported to the parent through
 * onMeasure.
 */
import { memo } from 'react';
import { type LayoutRectangle, StyleSheet, Text, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import { scrollTopFor } from '@/core/dock/dock';
import { UNIFIED_RUNTIME } from '@/core/session/unifiedMap';
import { Icon } from '@/ui/Icon';
import { PressScale } from '@/ui/lux';
import { C, T } from '@/ui/theme';

import { DockIcon } from './DockIcon';
import { DOCK_H_C, LABEL_H, PILL, PILL_TOP, type TabName, TABS } from './tabs';

type TabBtnProps = {
  name: TabName;
  active: boolean;
  navigation: { navigate(name: string): void };
  badge?: number;
  onMeasure: (name: TabName, frame: LayoutRectangle) => void;
  /** Lets the label shrink to its button. */
  fit?: boolean;
  /** The distance of the ride that is being recorded: the button then leads to it. */
  rec?: string | null;
  onRide: () => void;
  /** 0 for the full dock, 1 for the compact one. */
  cv: SharedValue<number>;
};

/**
 * The memo compares props by identity, so it saves renders only while the parent passes the same
 * onMeasure, onRide and navigation each time.
 */
export const TabBtn = memo(function TabBtn({
  name,
  active,
  navigation,
  badge = 0,
  onMeasure,
  fit = false,
  rec = null,
  onRide,
  cv,
}: TabBtnProps) {
  const { label, icon } = TABS[name];
  // Tested against null, not for truthiness: any string counts as a ride, one for zero kilometres
  // too.
  const riding = rec !== null;
  const colour = active ? C.accTxt : C.mu;
  // The text is gone before its row has closed. At cv 0.6 the opacity reaches 0 while the row
  // still has 40% of its height, 7.2 of 18. Past that the quotient exceeds 1, and Math.max keeps
  // the opacity from going negative.
  const labelRow = useAnimatedStyle(() => ({
    height: LABEL_H * (1 - cv.get()),
    opacity: Math.max(0, 1 - cv.get() / 0.6),
  }));

  // The ride comes first, even on the active tab. scrollTopFor is asked only when the tab is
  // already active, because the || stops earlier for the others, so a tap that switches tabs
  // scrolls nothing. When it answers with a falsy value, the press navigates as usual.
  const press = () => {
    if (riding) onRide();
    else if (!active || !scrollTopFor(name)) navigation.navigate(name);
  };
  // The same precedence as for the mark on the icon: a ride hides the unread count. The count is
  // spoken in full, where the badge stops at 99+.
  const spoken = riding
    ? `Запись идёт, ${rec} км. Открыть экран записи`
    : badge > 0
      ? `${label}, непрочитанных: ${badge}`
      : label;

  return (
    <PressScale
      accessibilityRole="tab"
      accessibilityLabel={spoken}
      aria-selected={active}
      onLayout={({ nativeEvent }) => onMeasure(name, nativeEvent.layout)}
      onPress={press}
      style={styles.button}
    >
      <View style={styles.column}>
        <View style={[PILL, styles.icon]}>
          {UNIFIED_RUNTIME ? (
            <DockIcon name={name} color={colour} accent={C.acc} active={active} />
          ) : (
            <Icon name={icon} size={21} color={colour} style={styles.shadow} />
          )}
          {riding ? <View style={styles.recording} /> : badge > 0 ? <Badge count={badge} /> : null}
        </View>
        <Animated.View style={[styles.labelRow, labelRow]}>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit={fit}
            minimumFontScale={0.8}
            maxFontSizeMultiplier={1.2}
            style={[styles.label, { color: riding ? C.accTxt : colour }]}
          >
            {riding ? `${rec} км` : label}
          </Text>
        </Animated.View>
      </View>
    </PressScale>
  );
});

/**
 * 99 is still shown as it is, 100 becomes "99+", which keeps the badge narrow.
 */
function Badge({ count }: { count: number }) {
  return (
    <View style={styles.badge}>
      <Text allowFontScaling={false} style={styles.count}>
        {count > 99 ? '99+' : count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  button: { flex: 1 },
  column: { alignItems: 'center', paddingTop: PILL_TOP, paddingBottom: DOCK_H_C - PILL_TOP - PILL.height },
  icon: { alignItems: 'center', justifyContent: 'center' },
  shadow: {
    textShadowColor: T.color.glyphShadow,
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 3,
  },
  // A little wider than the button: "Календарь" fits beside the record button on the narrowest phones, too.
  labelRow: {
    alignSelf: 'stretch',
    marginHorizontal: -3,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  label: { fontSize: 10, lineHeight: 14, fontWeight: '600' },
  recording: {
    position: 'absolute',
    top: 1,
    left: PILL.width / 2 + 5,
    width: 10,
    height: 10,
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: C.bg,
    backgroundColor: '#ff3b30',
  },
  badge: {
    position: 'absolute',
    top: -2,
    left: PILL.width / 2 + 3,
    minWidth: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 1.5,
    borderColor: C.bg,
    backgroundColor: C.acc,
    paddingHorizontal: 3,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { color: '#fff', fontSize: 9, lineHeight: 12, fontWeight: '800', fontVariant: ['tabular-nums'] },
});

import { type ReactNode } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';

type PagerProps = { width: number; height: number; onPage: (index: number) => void; children: ReactNode };

/** Pictures side by side, turned one at a time. Each child is as wide as the pager. */
export function Pager({ width, height, onPage, children }: PagerProps) {
  const settled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    onPage(Math.round(nativeEvent.contentOffset.x / width));
  return (
    <ScrollView
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      style={{ width, height, flexGrow: 0 }}
      onMomentumScrollEnd={settled}
      scrollEventThrottle={32}
      // A browser tells of no fling's end: there a page has settled when it stands on its edge.
      onScroll={(event) => {
        const { x } = event.nativeEvent.contentOffset;
        if (Math.abs(x - Math.round(x / width) * width) < 2) settled(event);
      }}
    >
      {children}
    </ScrollView>
  );
}

/** Lies over the bottom of a pager. One page has none. */
export const Dots = ({ count, shown, color = '#fff' }: { count: number; shown: number; color?: string }) =>
  count > 1 ? (
    <View style={styles.dots}>
      {Array.from({ length: count }, (_, i) => (
        <View key={i} style={[styles.dot, i === shown && { backgroundColor: color }]} />
      ))}
    </View>
  ) : null;

const styles = StyleSheet.create({
  dots: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 10,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 5,
    pointerEvents: 'none',
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255,255,255,0.35)' },
});

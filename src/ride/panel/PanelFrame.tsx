import { type ReactNode, useEffect } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { type EdgeInsets, useSafeAreaInsets } from 'react-native-safe-area-context';

import { FadeInUp } from '@/ui/motion/FadeInUp';

import { type PanelCover } from '../state';
import { PanelBackdrop, PanelScrim } from './PanelBackdrop';

/** The bottom of an upright screen, the right side of one in landscape, or a card in its corner. */
export type PanelPlace = 'bottom' | 'column' | 'corner';

/** Where it stands, and what it leaves free around its content. */
const placesFor = (insets: EdgeInsets, width: number, below: number) =>
  ({
    bottom: [
      { left: 0, right: 0, bottom: 0 },
      { paddingHorizontal: 20, paddingTop: 8, paddingBottom: insets.bottom + below },
    ],
    column: [
      { top: 0, right: 0, bottom: 0, width },
      {
        flex: 1,
        paddingLeft: 14,
        paddingTop: insets.top + 12,
        paddingRight: insets.right + 14,
        paddingBottom: insets.bottom + 10,
      },
    ],
    corner: [{ right: insets.right + 14, bottom: insets.bottom + 10, width: 360 }, {}],
  }) satisfies Record<PanelPlace, [ViewStyle, ViewStyle]>;

type PanelFrameProps = {
  place: PanelPlace;
  /** Of the column. */
  width: number;
  /** Only the card that it holds, without a ground of its own. */
  bare: boolean;
  /** A small phone: nothing is left free that need not be. */
  tight: boolean;
  /** How far a finger has drawn it from its place. */
  offset: SharedValue<number>;
  /** Floats over the map, and is no part of what the panel covers. */
  above: ReactNode;
  onCover: (cover: PanelCover) => void;
  children: ReactNode;
};

/** Holds the panel at its edge of the screen, and tells how much of the map it covers. */
export function PanelFrame(props: PanelFrameProps) {
  const { place, width, bare, tight, offset, above, onCover, children } = props;
  const insets = useSafeAreaInsets();
  const pulled = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  const upright = place === 'bottom';
  useEffect(() => {
    if (!upright) onCover({ bottom: 0, right: width });
  }, [upright, width, onCover]);
  const measure = ({ nativeEvent }: LayoutChangeEvent) => {
    if (upright) onCover({ bottom: Math.round(nativeEvent.layout.height), right: 0 });
  };
  const [position, room] = placesFor(insets, width, bare || tight ? 8 : 18)[place];
  return (
    <>
      {upright && !bare ? <PanelScrim /> : null}
      <FadeInUp style={[styles.panel, position]}>
        {above ? <View style={[styles.above, upright && styles.aboveUpright]}>{above}</View> : null}
        <Animated.View onLayout={measure} style={[styles.through, room, pulled]}>
          {bare ? null : <PanelBackdrop upright={upright} />}
          {place === 'column' ? (
            <ScrollView
              bounces={false}
              overScrollMode="never"
              showsVerticalScrollIndicator={false}
              contentContainerStyle={styles.content}
            >
              {children}
            </ScrollView>
          ) : (
            children
          )}
        </Animated.View>
      </FadeInUp>
    </>
  );
}

const styles = StyleSheet.create({
  panel: { position: 'absolute', pointerEvents: 'box-none' },
  through: { pointerEvents: 'box-none' },
  above: { alignItems: 'flex-start', marginBottom: 12, pointerEvents: 'none' },
  // Clear of the map's buttons on the right; the panel begins 8 px above its card.
  aboveUpright: { marginLeft: 20, marginRight: 72, marginBottom: 4 },
  content: { flexGrow: 1, justifyContent: 'center', paddingBottom: 6 },
});

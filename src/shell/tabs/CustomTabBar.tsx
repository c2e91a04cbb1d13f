/*
 * Draws a floating dock with two tabs on either side of a middle place, which holds the map tab
 * when `unified` is on and otherwise a gap under a raised record button. Two shared values drive
 * its motion: `dockA` runs to 1 as the dock hides and `cv` as it becomes compact, and the animated
 * styles follow them without a render per frame. The buttons report their frames, from which the
 * light behind the active one gets its position. Tabs, shelf and record button all open the
 * recording through `ride`.
 */
import { type Tabs } from 'expo-router';
import { type ComponentProps, useCallback, useEffect, useRef, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  type EasingFunction,
  type EasingFunctionFactory,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useAttention, useChatBadge } from '@/core/dock/counters';
import { showDock, useDockCompact, useDockHidden } from '@/core/dock/dock';
import { hasJustLeftRide, openRide, type RideLaunchParams } from '@/core/dock/rideRequest';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { Grad } from '@/ui/backdrop/Grad';
import { holdStyle } from '@/ui/controls/hold';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, DOCK, ink, M, T } from '@/ui/theme';

import { GlassView } from './GlassView';
import { RecordFab } from './RecordFab';
import { RecShelf } from './RecShelf';
import { shortKm, useRidingKm } from './riding';
import { TabBtn } from './TabBtn';
import { DOCK_H, DOCK_H_C, LABEL_H, PILL, PILL_TOP, SHRINK, type TabName } from './tabs';

type TabBarProps = Parameters<NonNullable<ComponentProps<typeof Tabs>['tabBar']>>[0];

const SHELF_DROP = 90;
/**
 * Left and right of the middle place, in drawing order. The order in the dock comes from here and
 * not from the navigator's routes.
 */
const AROUND_FAB: TabName[][] = [
  ['index', 'calendar'],
  ['community', 'profile'],
];

/** The floating dock. It keeps to itself what it shows: the tabs are not drawn anew for it. */
export function CustomTabBar({ state, navigation }: Pick<TabBarProps, 'state' | 'navigation'>) {
  const insets = useSafeAreaInsets();
  const unified = useUnifiedMap();
  const km = useRidingKm();
  const chat = useChatBadge();
  const attention = useAttention();
  const hidden = useDockHidden();
  const dockA = useSwitch(hidden, HIDE);
  const cv = useSwitch(useDockCompact(), SHRINKING);

  const current = state.routes[state.index]!.name;
  useEffect(showDock, [current]);

  // Until the ride screen has covered the tabs, a second tap finds the same button.
  const ride = useCallback(
    (params?: RideLaunchParams) => {
      if (navigation.isFocused() && !hasJustLeftRide()) openRide(params);
    },
    [navigation],
  );
  // Drops whatever its caller passes, so that a press event, for example, cannot be taken for
  // launch parameters.
  const openRecording = useCallback(() => ride(), [ride]);

  // A bottom inset of 0 is replaced by 10, while an inset of 34 stays 34; the gap is added to
  // either.
  const bottom = (insets.bottom || 10) + DOCK.gap;
  const lift = unified ? 0 : DOCK.fabLift;
  // Moving down by `bottom` plus the wrapper's full height brings its top edge to the screen's
  // bottom edge, and 12 more takes it clear of it.
  const away = bottom + DOCK_H + lift + 12;
  const sink = useAnimatedStyle(() => ({
    opacity: 1 - dockA.get(),
    transform: [{ translateY: away * dockA.get() }],
  }));
  // The scrim leaves together with the dock, but also sinks by `LABEL_H + 6` when the dock is
  // compact and covers less height.
  const fade = useAnimatedStyle(() => ({
    opacity: 1 - dockA.get(),
    transform: [{ translateY: away * dockA.get() + (LABEL_H + 6) * cv.get() }],
  }));
  const shrink = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(cv.get(), [0, 1], [1, SHRINK]) }],
  }));
  const height = useAnimatedStyle(() => ({ height: interpolate(cv.get(), [0, 1], [DOCK_H, DOCK_H_C]) }));
  // The record button comes down by the height of a label as the dock gets lower. It stands inside
  // the group that `shrink` already scales, so its own scale multiplies with that one: at `cv` 1
  // it is drawn at `SHRINK` squared.
  const follow = useAnimatedStyle(() => ({
    transform: [{ translateY: LABEL_H * cv.get() }, { scale: interpolate(cv.get(), [0, 1], [1, SHRINK]) }],
  }));

  const { pill, measure } = useActivePill(current);
  // The community badge adds unread chats to the attention total: 3 and 2 give 5, or 2 with the
  // chat disabled. A ride of 0 km is still a ride, hence the comparison of `km` with null.
  const button = (name: TabName) => (
    <TabBtn
      key={name}
      name={name}
      active={name === current}
      navigation={navigation}
      badge={name === 'community' ? (chat.enabled ? chat.unread : 0) + attention.total : 0}
      onMeasure={measure}
      fit={unified}
      rec={name === 'map' && km !== null ? shortKm(km) : null}
      onRide={openRecording}
      cv={cv}
    />
  );

  // Wrapper and group are `box-none`, so a touch on the empty strip beside the raised button
  // reaches the content below. A hidden dock stays mounted, and `aria-hidden` keeps it from screen
  // readers.
  return (
    <>
      <Animated.View style={[styles.scrim, fade]}>
        <Scrim height={bottom + DOCK_H + 26} />
      </Animated.View>
      {km !== null && !unified ? (
        <RecShelf
          bottom={bottom + DOCK_H + DOCK.fabLift + 10}
          km={km}
          dockA={dockA}
          drop={SHELF_DROP}
          cv={cv}
          onRide={openRecording}
        />
      ) : null}
      <Animated.View aria-hidden={hidden} style={[styles.wrapper, { bottom, height: DOCK_H + lift }, sink]}>
        <Animated.View style={[styles.group, holdStyle, shrink]}>
          <Animated.View style={[styles.body, height]}>
            <GlassView intensity={34} tint={T.color.glassTint} style={StyleSheet.absoluteFill}>
              <View style={[StyleSheet.absoluteFill, { backgroundColor: T.color.dockGlass }]} />
            </GlassView>
            <Animated.View style={[PILL, styles.pill, pill]} />
            <View accessibilityRole="tablist" style={styles.row}>
              {AROUND_FAB[0]!.map(button)}
              {unified ? button('map') : <View style={styles.slot} />}
              {AROUND_FAB[1]!.map(button)}
            </View>
            <View style={styles.edge} />
          </Animated.View>
          {unified ? null : (
            <Animated.View style={[styles.fab, follow]}>
              <RecordFab recording={km !== null} onRide={ride} />
            </Animated.View>
          )}
        </Animated.View>
      </Animated.View>
    </>
  );
}

const Scrim = ({ height }: { height: number }) => (
  <Grad rgb={T.color.canvasRgb} alpha={0.92} curve={1.6} from="bottom" style={{ height }} />
);

/**
 * `there` is the time in milliseconds for the way to 1 and `back` for the way to 0: hiding takes
 * 180 and returning 220.
 */
type Motion = { there: number; back: number; easing: EasingFunction | EasingFunctionFactory };
const HIDE: Motion = { there: 180, back: 220, easing: M.ease.out };
const SHRINKING: Motion = { there: 240, back: 280, easing: Easing.out(Easing.cubic) };

/** Runs to 1 when something is switched on and back to 0; with reduced motion it jumps. */
function useSwitch(on: boolean, { there, back, easing }: Motion) {
  const still = useReducedMotion();
  // Starts at its end value, so a dock mounted hidden or compact does not animate into that state.
  const progress = useSharedValue(on ? 1 : 0);
  useEffect(() => {
    const end = on ? 1 : 0;
    progress.set(still ? end : withTiming(end, { duration: on ? there : back, easing }));
  }, [progress, on, still, there, back, easing]);
  return progress;
}

/**
 * The damping ratio is 28 / (2 · √411), about 0.69. Being below 1, it lets the light run slightly
 * past its target before it settles.
 */
const PILL_SPRING = { stiffness: 411, damping: 28, mass: 1 };

/** The light behind the active button. A tab without a button leaves it where it was. */
function useActivePill(current: string) {
  const still = useReducedMotion();
  const [frames, setFrames] = useState<Partial<Record<string, { x: number; width: number }>>>({});
  const measure = useCallback((name: TabName, { x, width }: LayoutRectangle) => {
    // An unchanged frame returns the same object, which spares a render for a repeated layout
    // report. For a button not yet measured the first comparison fails, so the second one never
    // reads from undefined.
    setFrames((now) =>
      now[name]?.x === x && now[name].width === width ? now : { ...now, [name]: { x, width } },
    );
  }, []);

  const frame = frames[current];
  // Centres the light on the button: a frame at 80 with a width of 60 and a light 50 wide give 80
  // + 30 − 25 = 85. It is undefined until the button is measured.
  const target = frame && frame.x + frame.width / 2 - PILL.width / 2;
  const left = useSharedValue(0);
  const opacity = useSharedValue(0);
  const under = useRef<string | null>(null);
  useEffect(() => {
    if (target === undefined) return;
    // Only a change of tab springs. The first placing, and a new frame for the same button, put
    // the light there directly. `under` is written after the early return, so it keeps naming the
    // button the light really stands behind.
    const moves = under.current !== null && under.current !== current && !still;
    under.current = current;
    left.set(moves ? withSpring(target, PILL_SPRING) : target);
    opacity.set(still ? 1 : withTiming(1, { duration: 140 }));
  }, [current, target, still, left, opacity]);

  const pill = useAnimatedStyle(() => ({ opacity: opacity.get(), transform: [{ translateX: left.get() }] }));
  return { pill, measure };
}

/**
 * The light begins at `left: 0` because `translateX` carries its whole offset. Its alpha digits
 * '8c' and '38' are about 55% and 22%.
 */
const styles = StyleSheet.create({
  scrim: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  wrapper: { position: 'absolute', left: DOCK.side, right: DOCK.side, pointerEvents: 'box-none' },
  group: { flex: 1, justifyContent: 'flex-end', transformOrigin: 'bottom', pointerEvents: 'box-none' },
  body: { borderRadius: DOCK.radius, overflow: 'hidden' },
  row: { flexDirection: 'row', paddingHorizontal: 8 },
  slot: { width: 66 },
  // Over the content, so that the frames of the buttons begin at the same edge as the light behind them.
  edge: {
    ...StyleSheet.absoluteFill,
    borderRadius: DOCK.radius,
    borderWidth: 1,
    borderColor: ink(0.1),
    pointerEvents: 'none',
  },
  pill: {
    position: 'absolute',
    top: PILL_TOP,
    left: 0,
    borderWidth: 0.5,
    borderColor: C.acc + '8c',
    backgroundColor: C.acc + '38',
  },
  fab: { position: 'absolute', top: 0, alignSelf: 'center' },
});

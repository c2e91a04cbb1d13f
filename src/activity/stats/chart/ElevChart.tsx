/*
 * Draws the height profile of a ride with its pin, the distances under it and a readout of the
 * pointed place. Gestures change the shared value `touch`, and the three inner components derive
 * their positions and texts from it on the display thread, without a React render. React renders
 * only for new props: another profile, other colours, or the pin and window as the owner holds
 * them. The readout looks its numbers up in a table built beforehand from the points.
 */
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle, useDerivedValue } from 'react-native-reanimated';
import { LinearGradient, Path, Stop } from 'react-native-svg';

import { LiveSvg, LiveText } from '@/platform/screen/live';
import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { C, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { centreOf, isZoomed, WHOLE_RIDE } from '../axis';
import { type ChartBand, type ChartPin, type ElevChartPath } from '../profile';
import { type ElevPoints } from '../rideStats';
import { ACCENT } from '../scales';
import { axisText, readoutAt, type ReadoutTable, readoutTable } from './readout';
import { pinAcross, pinnedAt, type Touch } from './touch';
import { type ChartOwner, useChartTouch } from './useChartTouch';

/**
 * Without a `chartPin` the whole row under the chart is absent, the readout as well as the button
 * that resets the zoom.
 */
type ElevChartProps = ChartOwner & {
  elevChart: ElevChartPath;
  elevPts: ElevPoints;
  chartPaint: ChartBand[] | null;
  chartPin: ChartPin | null;
};

/** The profile of a ride under the finger: a tap or a drag points, a pinch zooms, a double tap shows it whole. */
export default function ElevChart({ elevChart, elevPts, chartPaint, chartPin, ...owner }: ElevChartProps) {
  const { touch, gesture, setWidth } = useChartTouch(owner, chartPin?.frac);
  // Kept between renders because `Readout` is in `memo` and compares the table by identity: a new
  // one each time would render it again with every move of the pin.
  const table = useMemo(() => readoutTable(elevPts, elevChart.maxD), [elevPts, elevChart.maxD]);
  // The button goes by the owner's `view`, not by the live `touch`, so it appears once the owner
  // has taken over the zoomed window. The width from `onLayout` is what turns finger positions in
  // pixels into fractions of the chart.
  return (
    <View>
      <GestureDetector gesture={gesture} touchAction="pan-y">
        <View
          role="img"
          aria-label="График высот"
          onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        >
          <Drawing touch={touch} elevChart={elevChart} chartPaint={chartPaint} />
        </View>
      </GestureDetector>
      <Distances touch={touch} maxD={elevChart.maxD} />
      {chartPin ? (
        <Row wrap gap={10} style={styles.readout}>
          <Readout touch={touch} table={table} />
          {isZoomed(owner.view) ? (
            <Pressable
              role="button"
              aria-label="Показать весь трек"
              hitSlop={8}
              onPress={() => owner.onViewChange?.(WHOLE_RIDE)}
              style={styles.reset}
            >
              <Txt color={C.accTxt} weight="700" style={styles.resetText}>
                весь трек
              </Txt>
            </Pressable>
          ) : null}
        </Row>
      ) : null}
    </View>
  );
}

// All three in `memo`: the owner's pin comes back ten times a second, and changes nothing of them.

type Live = { touch: SharedValue<Touch> };

/**
 * The memo holds only while the owner passes the same `elevChart` and `chartPaint` objects; its
 * gesture value `touch` changes inside without changing identity.
 */
const Drawing = memo(function Drawing({
  touch,
  elevChart: { line, area, W, H },
  chartPaint,
}: Live & Pick<ElevChartProps, 'elevChart' | 'chartPaint'>) {
  // By its two numbers, so that a moving pin does not repaint the paths.
  const x = useDerivedValue(() => touch.get().from * W);
  // The width is kept above 0, as a view of no width would draw nothing. With W = 1000 and a
  // window from 0.2 to 0.4, the visible part starts at 200 and is 200 wide.
  const width = useDerivedValue(() => Math.max(0.001, (touch.get().to - touch.get().from) * W));
  const window = useDerivedValue(() => ({ x: x.get(), width: width.get() }));
  // Half of the pin's 2 px is taken off to centre it: on a zoomed chart 200 px wide it is moved by
  // 0.5 * 200 - 1 = 99 and covers 99 to 101. Without a place to show it stays mounted at opacity
  // 0, since this thread can change a style but not the React tree.
  const pin = useAnimatedStyle(() => ({
    opacity: pinnedAt(touch.get()) >= 0 ? 0.7 : 0,
    transform: [{ translateX: pinAcross(touch.get()) * touch.get().w - 1 }],
  }));
  // Only a null `chartPaint` brings the gradient ground; an empty list of bands draws no ground at
  // all. Over bands the line takes the text colour to stand out from them. Its stroke does not
  // scale, or zooming along one axis would thicken the steep parts.
  return (
    <>
      <LiveSvg window={window} height={H}>
        <LinearGradient id="profileGround" x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={ACCENT} stopOpacity={0.35} />
          <Stop offset="1" stopColor={ACCENT} stopOpacity={0} />
        </LinearGradient>
        {chartPaint?.map(({ d, color }, i) => <Path key={i} d={d} fill={color} fillOpacity={0.5} />) ?? (
          <Path d={area} fill="url(#profileGround)" />
        )}
        <Path
          d={line}
          fill="none"
          stroke={chartPaint ? C.text : ACCENT}
          strokeOpacity={chartPaint ? 0.9 : 1}
          strokeWidth={2}
          strokeLinejoin="round"
          strokeLinecap="round"
          vectorEffect="non-scaling-stroke"
        />
      </LiveSvg>
      <Animated.View style={[styles.pin, pin]} />
    </>
  );
});

/**
 * The ends and the middle of the window, not of the ride: with 12 km and a window from 0.2 to 0.4
 * they read 2.4, 3.6 and 4.8 km. On a zoomed chart the middle text is also the distance at the
 * pin.
 */
const Distances = memo(function Distances({ touch, maxD }: Live & { maxD: number }) {
  const from = useDerivedValue(() => axisText(touch.get().from, maxD));
  const centre = useDerivedValue(() => axisText(centreOf(touch.get()), maxD));
  const to = useDerivedValue(() => axisText(touch.get().to, maxD));
  return (
    <Row style={styles.distances}>
      <LiveText text={from} style={styles.distance} />
      <LiveText text={centre} style={[styles.distance, { textAlign: 'center' }]} />
      <LiveText text={to} style={[styles.distance, { textAlign: 'right' }]} />
    </Row>
  );
});

const Readout = memo(function Readout({ touch, table }: Live & { table: ReadoutTable }) {
  // The nearest point is searched for once per move, and the three texts are picked from that one
  // result. Each is a derived value of its own, so a text that stays the same, such as an absent
  // pulse, gives its `LiveText` nothing to update.
  const texts = useDerivedValue(() => readoutAt(table, pinnedAt(touch.get())));
  const where = useDerivedValue(() => texts.get().where);
  const speed = useDerivedValue(() => texts.get().speed);
  const pulse = useDerivedValue(() => texts.get().pulse);
  return (
    <>
      <LiveText text={where} style={styles.where} />
      <LiveText text={speed} style={styles.speed} />
      <LiveText text={pulse} style={styles.pulse} />
    </>
  );
});

/**
 * The readout's columns have fixed widths, so that they do not shift as the digits change under a
 * moving finger. The pin takes no pointer events and leaves the touch to the chart beneath it.
 */
const styles = StyleSheet.create({
  pin: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    width: 2,
    borderRadius: 1,
    backgroundColor: tone('#ffffff', C.text),
    pointerEvents: 'none',
  },
  distances: { marginTop: 4 },
  distance: { flex: 1, fontSize: 10, color: C.mu2, ...T.text.num },
  readout: { marginTop: 6, minHeight: 18, rowGap: 4 },
  where: { width: 122, fontSize: 12.5, fontWeight: '800', color: C.text, ...T.text.num },
  speed: { width: 50, fontSize: 12, color: C.mu2, ...T.text.num },
  pulse: { width: 66, fontSize: 12, color: C.red, ...T.text.num },
  reset: { marginLeft: 'auto' },
  resetText: { fontSize: 11.5, lineHeight: 16 },
});

/*
 * Draws strokes: the finished ones from the list of layers, the current one from points gathered
 * on the UI thread. A pan collects the points, the animated path follows them without a React
 * render, and the end of the pan hands them to the parent. The live stroke stays visible until the
 * parent's list has grown and the finished one has taken over.
 */
import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedProps, useSharedValue } from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import { scheduleOnRN } from 'react-native-worklets';

import { type Brush, type Canvas, type EditorLayer, isStroke, pathD, type Point } from './layers';

const LivePath = Animated.createAnimatedComponent(Path);

const inkOf = ({ color, width }: Brush) =>
  ({
    stroke: color,
    strokeWidth: width,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
    fill: 'none',
  }) as const;

/** The finished strokes. */
export const Strokes = memo(function Strokes({ layers, canvas }: { layers: EditorLayer[]; canvas: Canvas }) {
  return (
    <View style={styles.untouched}>
      <Svg width={canvas.w} height={canvas.h}>
        {layers.filter(isStroke).map((stroke) => (
          <Path key={stroke.id} d={pathD(stroke.points)} {...inkOf(stroke)} />
        ))}
      </Svg>
    </View>
  );
});

type DrawingSurfaceProps = {
  canvas: Canvas;
  brush: Brush;
  /** How many finished strokes are shown. */
  strokes: number;
  /**
   * Gets at least two points, measured from the top left corner of the canvas.
   */
  onStroke: (points: Point[]) => void;
};

/** Takes every touch of the canvas, and shows the stroke that is being drawn. */
export function DrawingSurface({ canvas, brush, strokes, onStroke }: DrawingSurfaceProps) {
  const live = useSharedValue<Point[]>([]);
  const isDown = useSharedValue(false);

  // Only once the finished stroke is on the screen, or it would blink; and not if the next one has begun.
  useEffect(() => {
    // If a finger is already down, the points belong to the next stroke, which replaced the old
    // ones when it began.
    if (!isDown.get()) live.set([]);
  }, [strokes, live, isDown]);

  const draw = Gesture.Pan()
    .minDistance(1)
    .maxPointers(1)
    .onBegin(({ x, y }) => {
      isDown.set(true);
      live.set([{ x, y }]);
    })
    .onUpdate(({ x, y }) => live.set([...live.get(), { x, y }]))
    .onFinalize(() => {
      // Finalize also comes for a touch that never began here; it must not send the points of the
      // stroke before once more.
      if (!isDown.get()) return;
      isDown.set(false);
      // A single point is no stroke. It is cleared here, because the number of strokes does not
      // change and the effect above would not run.
      if (live.get().length > 1) scheduleOnRN(onStroke, live.get());
      else live.set([]);
    });
  // With fewer than two points the path is a bare move to a spot outside the canvas, which shows
  // nothing.
  const path = useAnimatedProps(() => ({ d: live.get().length > 1 ? pathD(live.get()) : 'M-9 -9' }));

  return (
    <GestureDetector gesture={draw}>
      <View collapsable={false} style={StyleSheet.absoluteFill}>
        <View style={styles.untouched}>
          <Svg width={canvas.w} height={canvas.h}>
            <LivePath animatedProps={path} {...inkOf(brush)} />
          </Svg>
        </View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  untouched: { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' },
});

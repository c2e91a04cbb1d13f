/*
 * Lets a finger choose a piece of a video over a strip of its frames. Three pan gestures, for the
 * start, the end and the window between them, turn a movement in points into seconds and write the
 * result to `clip`, a shared value that the parent owns and also reads. The shades, the window,
 * the handles and the readout are all derived from `clip` and the measured width of the bar, so
 * they follow the finger without a React render.
 */
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';

import { LiveText } from '@/platform/screen/live';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Clip, clipOf, dragged, type Grip, readout, sourceLength } from './clip';
import { type RideMediaItem } from './records';

/**
 * Wider than the visible knob, so that a finger can catch it.
 */
const HANDLE_W = 26;
/** How much of a handle lies outside the window. */
const OVERHANG = 8;

/** The frames of a video with the clip's window over them. A drag draws nothing anew: it only moves `clip`. */
export function TrimBar({ media, clip }: { media: RideMediaItem; clip: SharedValue<Clip> }) {
  // Divides the positions below, so it must not be zero; the editor shows this bar only when
  // canTrim has found a source longer than 2 seconds.
  const total = sourceLength(media);
  // Stands at 1 until onLayout has measured the bar.
  const width = useSharedValue(1);
  // The clip as it was when the finger came down. translationX counts from the start of the
  // gesture, so adding it to the current clip would count the same movement again with every
  // update.
  const grabbed = useSharedValue(clipOf(media));

  const drag = (grip: Grip) =>
    Gesture.Pan()
      .minDistance(1)
      .onBegin(() => {
        grabbed.set(clip.get());
      })
      .onUpdate(({ translationX }) => {
        // On a bar 300 wide with a video of 30 s, 20 points make 2 s: the end grip takes a clip of
        // 10–15 to 10–17. dragged() keeps the piece between 2 and 8 s and inside the video.
        clip.set(dragged(grabbed.get(), grip, (translationX / Math.max(1, width.get())) * total, total));
      });

  // The edges of the window in points: with the same 300 and 30 s, a clip of 10–15 lies from 100
  // to 150.
  const from = useDerivedValue(() => (clip.get().start / total) * width.get());
  const to = useDerivedValue(() => (clip.get().end / total) * width.get());
  const before = useAnimatedStyle(() => ({ left: 0, width: from.get() }));
  const after = useAnimatedStyle(() => ({ right: 0, width: Math.max(0, width.get() - to.get()) }));
  const window = useAnimatedStyle(() => ({ left: from.get(), width: Math.max(0, to.get() - from.get()) }));
  // Each handle reaches 8 outside the window and 18 into it: for edges at 100 and 150 they cover
  // 92–118 and 132–158. A window of 2 s is only 20 wide there, so the handles overlap and the end
  // one, drawn last, lies on top.
  const first = useAnimatedStyle(() => ({ left: from.get() - OVERHANG }));
  const last = useAnimatedStyle(() => ({ left: to.get() + OVERHANG - HANDLE_W }));
  // readout() is a worklet, so it can run here during a drag; a clip of 10–15 gives "5.0 с ·
  // 10.0–15.0 из 30 с".
  const text = useDerivedValue(() => readout(clip.get(), total));

  return (
    <Column>
      <Row wrap style={styles.head}>
        <Txt kind="label" color={C_DARK.mu} lines={1}>
          ФРАГМЕНТ ДЛЯ ФИЛЬМА
        </Txt>
        <LiveText text={text} style={styles.readout} />
      </Row>
      {/* Away from the edge of the screen, where a drag is the system’s "back". */}
      <View style={styles.margin}>
        <View style={styles.bar} onLayout={({ nativeEvent }) => width.set(nativeEvent.layout.width)}>
          {media.stripUrl ? <SmartImage uri={media.stripUrl} style={styles.frames} /> : null}
          <Animated.View style={[styles.over, styles.dim, before]} />
          <Animated.View style={[styles.over, styles.dim, after]} />
          <GestureDetector gesture={drag('window')}>
            <Animated.View aria-label="Окно фрагмента" style={[styles.over, styles.window, window]} />
          </GestureDetector>
          <GestureDetector gesture={drag('start')}>
            <Animated.View aria-label="Начало фрагмента" style={[styles.over, styles.handle, first]}>
              <View style={styles.knob} />
            </Animated.View>
          </GestureDetector>
          <GestureDetector gesture={drag('end')}>
            <Animated.View aria-label="Конец фрагмента" style={[styles.over, styles.handle, last]}>
              <View style={styles.knob} />
            </Animated.View>
          </GestureDetector>
        </View>
      </View>
      <Txt kind="note" color={C_DARK.mu2}>
        Плеер повторяет выбранный фрагмент. Тяните края за ручки, середину — чтобы сдвинуть окно.
      </Txt>
    </Column>
  );
}

/**
 * The margin equals the overhang, so a handle at either end of the bar stays within the parent's
 * width. The bar must not hide its overflow, or the outer part of the handles would be cut off.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', rowGap: 2 },
  readout: {
    ...T.text.caption,
    ...T.text.num,
    width: 150,
    flexGrow: 1,
    textAlign: 'right',
    color: C_DARK.accTxt,
  },
  margin: { marginHorizontal: OVERHANG },
  bar: { height: 56, borderRadius: T.radius.sm, backgroundColor: C_DARK.bg4 },
  frames: { flex: 1, borderRadius: T.radius.sm },
  over: { position: 'absolute', top: 0, bottom: 0 },
  dim: { backgroundColor: 'rgba(12,13,17,0.72)' },
  window: { borderWidth: 2, borderRadius: T.radius.sm, borderColor: C_DARK.acc },
  handle: { width: HANDLE_W, alignItems: 'center', justifyContent: 'center' },
  knob: {
    width: 4,
    height: 26,
    borderRadius: 2,
    backgroundColor: '#fff',
    boxShadow: '0 0 3px rgba(0,0,0,0.7)',
  },
});

/*
 * Renders each piece as a text of its own in a hidden box, collects the widths from the layout
 * events and reports them in the order of the pieces.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FONT_SIZE } from './lettering';
import { LETTERS } from './letterStyles';

type RulerProps = { pieces: readonly string[]; onMeasured: (widths: number[]) => void };

/** Lays texts out unseen, to learn how wide this phone's font makes them. Tells once. */
export function Ruler({ pieces, onMeasured }: RulerProps) {
  const widths = useRef(new Map<number, number>());
  // Layout events may come in any order and repeat, so widths are kept by index: a repeat
  // overwrites its entry and is not counted twice. Once all are known, later events are ignored.
  // With no pieces nothing is reported.
  function note(index: number, width: number) {
    const known = widths.current;
    if (known.size === pieces.length) return;
    known.set(index, width);
    if (known.size === pieces.length) onMeasured(pieces.map((_, i) => known.get(i)!));
  }
  return (
    <View aria-hidden style={styles.hidden}>
      <View style={styles.endless}>
        {pieces.map((piece, i) => (
          <Text
            key={i}
            allowFontScaling={false}
            onLayout={({ nativeEvent }) => note(i, nativeEvent.layout.width)}
            style={styles.piece}
          >
            {piece}
          </Text>
        ))}
      </View>
    </View>
  );
}

/**
 * The great width and flex-start let each piece take its natural width, neither wrapped nor
 * stretched.
 */
const styles = StyleSheet.create({
  hidden: {
    position: 'absolute',
    width: 1,
    height: 1,
    opacity: 0,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  endless: { position: 'absolute', width: 20_000, alignItems: 'flex-start' },
  piece: { ...LETTERS, fontSize: FONT_SIZE, height: FONT_SIZE * 1.25 },
});

import { StyleSheet, Text, type TextProps, View } from 'react-native';

import { type MovableLayer, STICKER_SIZE } from './layers';
import { type ArcLetter, FONT_SIZE, NEON_PAD, oneLine, SHOWN } from './lettering';
import { glow, LETTERS, pillLook, plainLook } from './letterStyles';

const SIZE = FONT_SIZE * SHOWN;

/** A story looks the same to everybody, whatever size of letters its author's phone is set to. */
const Fixed = (text: TextProps) => <Text allowFontScaling={false} {...text} />;

/** How a text or a sticker looks on the canvas. */
export function LayerFace({ layer, canvasWidth }: { layer: MovableLayer; canvasWidth: number }) {
  if (layer.type === 'sticker') return <Fixed style={styles.sticker}>{layer.char}</Fixed>;
  const { text, color, img } = layer;
  if (!img) {
    return (
      <Fixed
        style={[
          LETTERS,
          layer.pill ? pillLook(color, 10) : plainLook(color),
          { maxWidth: 0.8 * canvasWidth },
        ]}
      >
        {text}
      </Fixed>
    );
  }
  return (
    <View accessible role="img" aria-label={text} style={{ width: img.w * SHOWN, height: img.h * SHOWN }}>
      {img.letters ? (
        <Arc letters={img.letters} color={color} />
      ) : (
        <Neon text={oneLine(text)} color={color} />
      )}
    </View>
  );
}

/** A text has one shadow only: a wide glow, a tight one and the white letters lie over each other. */
const Neon = ({ text, color }: { text: string; color: string }) =>
  [{ color, ...glow(color, 0.44 * SIZE) }, { color, ...glow(color, 0.16 * SIZE) }, { color: '#ffffff' }].map(
    (look, i) => (
      <Fixed key={i} numberOfLines={1} style={[StyleSheet.absoluteFill, styles.line, styles.neon, look]}>
        {text}
      </Fixed>
    ),
  );

/** Each letter in a square whose centre is the middle of its baseline, so that it turns about that point. */
const Arc = ({ letters, color }: { letters: ArcLetter[]; color: string }) =>
  letters.map(({ char, x, y, angle }, i) => (
    <Fixed
      key={i}
      style={[
        styles.line,
        styles.letter,
        {
          color,
          left: x * SHOWN - SIZE,
          top: y * SHOWN - SIZE,
          transform: [{ rotate: `${angle.toFixed(2)}deg` }],
        },
      ]}
    >
      {char}
    </Fixed>
  ));

const styles = StyleSheet.create({
  sticker: { fontSize: STICKER_SIZE, color: '#ffffff' },
  line: { ...LETTERS, lineHeight: 1.25 * SIZE },
  neon: { paddingTop: NEON_PAD * SHOWN },
  letter: {
    position: 'absolute',
    width: 2 * SIZE,
    height: 2 * SIZE,
    ...glow('rgba(0,0,0,0.55)', 0.12 * SIZE, 0.04 * SIZE),
  },
});

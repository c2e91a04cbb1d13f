import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { T } from '@/ui/theme';

import { type Brush, PALETTE, STICKERS, STROKE_WIDTHS } from './layers';

export const Palette = ({ value, onChange }: { value: string; onChange: (color: string) => void }) => (
  <Row role="radiogroup" aria-label="Цвет" gap={0} style={styles.palette}>
    {Object.entries(PALETTE).map(([color, name]) => (
      <Pressable
        key={color}
        role="radio"
        aria-label={name}
        aria-checked={color === value}
        onPress={() => onChange(color)}
        style={styles.color}
      >
        <View style={[styles.dot, { backgroundColor: color }, color === value && styles.chosenDot]} />
      </Pressable>
    ))}
  </Row>
);

export const DRAW_BAR_HEIGHT = 48;

export const DrawBar = ({ brush, onChange }: { brush: Brush; onChange: (brush: Brush) => void }) => (
  <Row gap={4} style={styles.bar}>
    <Palette value={brush.color} onChange={(color) => onChange({ ...brush, color })} />
    <Row role="radiogroup" aria-label="Толщина" gap={0}>
      {STROKE_WIDTHS.map((width) => (
        <Pressable
          key={width}
          role="radio"
          aria-label={`Толщина ${width}`}
          aria-checked={width === brush.width}
          hitSlop={{ top: 6, bottom: 6 }}
          onPress={() => onChange({ ...brush, width })}
          style={[styles.width, width === brush.width && styles.chosenWidth]}
        >
          <View
            style={{ width: width + 4, height: width + 4, borderRadius: width, backgroundColor: '#fff' }}
          />
        </Pressable>
      ))}
    </Row>
  </Row>
);

export function StickerSheet({ onPick }: { onPick: (char: string) => void }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      style={styles.sheet}
      contentContainerStyle={[styles.stickers, { paddingBottom: bottom + 12 }]}
    >
      {STICKERS.map((char) => (
        <Pressable key={char} role="button" onPress={() => onPick(char)} style={styles.sticker}>
          <Text allowFontScaling={false} style={styles.emoji}>
            {char}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

const centred = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  bar: { justifyContent: 'center', paddingHorizontal: 6 },
  palette: { flexShrink: 1, justifyContent: 'center' },
  color: { ...centred, width: 44, flexShrink: 1, height: DRAW_BAR_HEIGHT },
  dot: { width: 26, height: 26, borderRadius: 13, borderWidth: 1, borderColor: 'rgba(255,255,255,0.35)' },
  chosenDot: { borderWidth: 2.5, borderColor: '#fff', transform: [{ scale: 1.18 }] },
  width: { ...centred, width: 38, height: 38, borderRadius: 19 },
  chosenWidth: { backgroundColor: 'rgba(255,255,255,0.25)' },
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    maxHeight: 300,
    borderTopLeftRadius: T.radius.sheet,
    borderTopRightRadius: T.radius.sheet,
    backgroundColor: '#14171d',
  },
  stickers: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', padding: 12 },
  sticker: { ...centred, width: 56, height: 56 },
  emoji: { fontSize: 34, color: '#fff' },
});

/*
 * Shows the chosen figures as tiles, two in a row or, when narrow, four. The parent owns the
 * choice and the inputs; here only the position being edited is kept. A long press on a tile sets
 * it, TilePicker then offers the kinds and reports a pick through pickTile, and closing sets it
 * back to null.
 */
import { memo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { haptic } from '@/platform/device/haptics';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { Pressable } from '@/platform/screen/Pressable';
import { holdStyle } from '@/ui/controls/hold';
import { C, ink, T } from '@/ui/theme';

import { fitSize, PLAIN } from './fit';
import { TilePicker } from './TilePicker';
import { type ChosenTiles, type TileInputs, type TileKind, tileOf } from './tiles';

type StatTilesProps = {
  tiles: ChosenTiles;
  inputs: TileInputs;
  pickTile: (position: number, kind: TileKind) => void;
  /** Of all tiles together. */
  width: number;
  /** All four in one row, with the unit below. */
  narrow: boolean;
};

/** The four figures of the full panel. A long press on one of them changes what it shows. */
export function StatTiles({ tiles, inputs, pickTile, width, narrow }: StatTilesProps) {
  // Null and not 0 stands for none, since 0 is the position of the first tile.
  const [edited, setEdited] = useState<number | null>(null);
  const gap = narrow ? 6 : 8;
  const inRow = narrow ? 4 : 2;
  // Only the gaps between tiles count, one fewer than the tiles. A narrow width of 320 gives (320
  // - 18) / 4 = 75.5, so 75. Rounded up, the four would need 322 and the last would wrap to a
  // second row.
  const tileWidth = Math.floor((width - (inRow - 1) * gap) / inRow);
  return (
    <View style={[styles.tiles, { gap }]}>
      {tiles.map((kind, position) => (
        <StatTile
          key={position}
          {...tileOf(kind, inputs)}
          position={position}
          onEdit={setEdited}
          width={tileWidth}
          narrow={narrow}
        />
      ))}
      <TilePicker
        tiles={tiles}
        edited={edited}
        inputs={inputs}
        onPick={pickTile}
        onClose={() => setEdited(null)}
      />
    </View>
  );
}

/**
 * Handed over as separate strings and not as the object from tileOf: memo compares prop by prop,
 * so a new object with equal strings draws nothing. onEdit must keep its identity for the same
 * reason, as a state setter does.
 */
type StatTileProps = {
  l: string;
  v: string;
  u: string;
  position: number;
  onEdit: (position: number) => void;
  width: number;
  narrow: boolean;
};

/** Drawn again only when its own figure has changed. */
const StatTile = memo(function StatTile({ l, v, u, position, onEdit, width, narrow }: StatTileProps) {
  const edit = () => {
    ignoreClickAfterDrag(); // the finger lifts over the picker, and must not choose there
    haptic('light');
    onEdit(position);
  };
  // Beside the figure the unit takes room, reckoned at 8 a character: a tile of 176 with a unit of
  // three leaves 176 - 24 - 24 = 128. In a narrow tile the unit stands below, so its length does
  // not matter.
  const room = width - (narrow ? 5 : 24 + u.length * 8);
  // 20 or 26 is the size asked for at most; room is what a long value has to fit into.
  const fontSize = fitSize(v, PLAIN, narrow ? 20 : 26, room);
  return (
    <Pressable
      onLongPress={edit}
      delayLongPress={450}
      accessibilityRole="button"
      accessibilityLabel={`${l}: ${v} ${u}`.trim()}
      accessibilityHint="Удерживайте, чтобы выбрать другую цифру"
      style={({ pressed }) => [
        holdStyle,
        styles.tile,
        narrow && styles.narrow,
        { width },
        pressed && styles.pressed,
      ]}
    >
      <Text numberOfLines={1} allowFontScaling={false} style={[styles.label, narrow && styles.small]}>
        {l}
      </Text>
      <View style={narrow ? styles.stacked : styles.figure}>
        <Text numberOfLines={1} allowFontScaling={false} style={[styles.value, { fontSize }]}>
          {v}
        </Text>
        <Text numberOfLines={1} allowFontScaling={false} style={[styles.unit, narrow && styles.small]}>
          {u}
        </Text>
      </View>
    </Pressable>
  );
});

/**
 * The line height of value is fixed, so a figure set smaller to fit does not change the height of
 * its tile. In the tile's style list narrow comes after tile, and must, to override its padding
 * and height.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: {
    minHeight: 60,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: ink(0.05),
  },
  narrow: { minHeight: 46, paddingHorizontal: 1, paddingVertical: 5, alignItems: 'center' },
  pressed: { backgroundColor: ink(0.12) },
  label: { fontSize: 12, lineHeight: 15, fontWeight: '700', color: C.mu },
  small: { fontSize: 10, lineHeight: 12, letterSpacing: -0.2 },
  figure: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  stacked: { alignItems: 'center' },
  value: { ...T.text.num, lineHeight: 30, fontWeight: '900', color: C.text },
  unit: { fontSize: 13, fontWeight: '700', color: C.mu },
});

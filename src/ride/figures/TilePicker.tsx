/*
 * Shows a sheet in which the rider swaps one tile of the ride panel for another figure. The sheet
 * is open exactly while `edited` holds a position, and each cell previews its figure with the
 * current inputs through `tileOf`. A tap closes the sheet and hands the position and the new kind
 * to the caller; no choice is stored here.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, ink, T } from '@/ui/theme';

import { type ChosenTiles, TILE_KINDS, type TileInputs, type TileKind, tileOf } from './tiles';

type TilePickerProps = {
  tiles: ChosenTiles;
  /** The position of the tile that is being changed; null while the sheet is closed. */
  edited: number | null;
  inputs: TileInputs;
  onPick: (position: number, kind: TileKind) => void;
  onClose: () => void;
};

/**
 * Cells is mounted only for a non-null position, so inside it `edited` is a plain number; position
 * 0 is valid, hence the comparison with null.
 */
export function TilePicker({ edited, onClose, ...rest }: TilePickerProps) {
  return (
    <AppSheet visible={edited !== null} onClose={onClose} title="Что показывать в плитке" scroll>
      {edited === null ? null : <Cells {...rest} edited={edited} onClose={onClose} />}
    </AppSheet>
  );
}

function Cells({ tiles, edited, inputs, onPick, onClose }: TilePickerProps & { edited: number }) {
  return (
    <View style={styles.cells}>
      {TILE_KINDS.map((kind) => {
        const { l, v, u } = tileOf(kind, inputs);
        const chosen = tiles[edited] === kind;
        // A repeated kind is marked but not forbidden. With dist, speed, dist, gain and `edited`
        // 0, dist is both chosen and marked as present elsewhere.
        const elsewhere = tiles.some((shown, position) => shown === kind && position !== edited);
        return (
          <Pressable
            key={kind}
            onPress={() => {
              // Closing first loses nothing: `edited` is the value captured by this render, so the
              // pick below still gets the right position.
              onClose();
              onPick(edited, kind);
            }}
            role="button"
            aria-selected={chosen}
            style={({ pressed }) => [styles.cell, chosen && styles.chosen, pressed && styles.pressed]}
          >
            <Text numberOfLines={1} style={styles.label}>
              {elsewhere ? `${l} · уже есть` : l}
            </Text>
            <Text numberOfLines={1} style={styles.value}>
              {u ? `${v} ${u}` : v}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Two cells of 48.8% leave 2.4% between the columns. The accent must stay a six-digit hex colour,
 * because '22' is appended to it as the alpha.
 */
const styles = StyleSheet.create({
  cells: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 8,
    paddingHorizontal: 16,
  },
  cell: {
    width: '48.8%',
    minHeight: 58,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: ink(0.04),
  },
  chosen: { borderColor: C.acc, backgroundColor: C.acc + '22' },
  pressed: { opacity: 0.7 },
  label: { ...T.text.caption, color: C.mu },
  value: { ...T.text.h1, ...T.text.num, color: C.text },
});

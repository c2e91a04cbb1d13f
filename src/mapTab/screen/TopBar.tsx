/*
 * Draws the floating row over the map: a wide plate that leads to the search and a square one that
 * leads to the layers. It keeps no state; taps go out through the two callbacks, and `marked`
 * decides whether the dot is drawn. `useTopCovered` adds up the same inset, gap and height that
 * place the row, so whoever frames the map can keep that strip free.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type TopBarProps = {
  /** The rider's choice hides a part of the map. */
  marked: boolean;
  onSearch: () => void;
  onLayers: () => void;
};

/**
 * Both plates and `useTopCovered` read it, so the reported strip follows the drawn one. With a top
 * inset of 47 the hook gives 47 + 8 + 48 = 103.
 */
const HEIGHT = 48;
/**
 * Used both above the row and between its plates.
 */
const GAP = 8;

/** How much of the map it covers. */
export const useTopCovered = (): number => useSafeAreaInsets().top + GAP + HEIGHT;

export function TopBar({ marked, onSearch, onLayers }: TopBarProps) {
  const { top, left, right } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { top: top + GAP, left: left + 12, right: right + 12 }]}>
      <Pressable
        role="button"
        aria-label="Поиск мест, троп, жилья и гидов"
        onPress={onSearch}
        style={({ pressed }) => [styles.plate, styles.search, pressed && styles.pressed]}
      >
        <Icon name="search" size={18} color={C.mu} />
        <Txt kind="h2" weight="500" color={C.mu} lines={1} maxFontSizeMultiplier={1.3}>
          Места, тропы, жильё, гиды
        </Txt>
      </Pressable>
      <Pressable
        role="button"
        aria-label="Слои карты"
        onPress={onLayers}
        style={({ pressed }) => [styles.plate, styles.layers, pressed && styles.pressed]}
      >
        <Icon name="layers" size={21} />
        {marked ? <View style={styles.dot} /> : null}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', flexDirection: 'row', gap: GAP },
  plate: {
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 14,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
    ...T.shadow.card,
  },
  pressed: { backgroundColor: C.bg3 },
  search: { flex: 1, gap: 10, paddingHorizontal: 14 },
  layers: { width: 48, justifyContent: 'center' },
  dot: {
    position: 'absolute',
    top: 7,
    right: 7,
    width: 7,
    height: 7,
    borderRadius: 4,
    backgroundColor: C.acc,
  },
});

/*
 * A sheet that lists regions with their counts and narrows them by a search. Only the typed text
 * is its own state; whether it is open and which region is chosen belong to the parent. A tap
 * merely reports the region, and the parent has to close the sheet.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { matches } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { SearchField } from '@/ui/controls/SearchField';
import { Icon } from '@/ui/Icon';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RegionCount } from './useEvents';

type RegionModalProps = {
  visible: boolean;
  cities: readonly RegionCount[];
  /**
   * Null means all regions and ticks the first row.
   */
  value: string | null;
  onPick: (region: string | null) => void;
  onClose: () => void;
};

/** The regions in which something is on. */
export function RegionModal({ visible, cities, value, onPick, onClose }: RegionModalProps) {
  const [query, setQuery] = useState('');
  // The component stays mounted while the sheet is closed, so the text would still be there at the
  // next opening. Clearing it during the render stops by itself, since an empty query no longer
  // meets the condition.
  if (!visible && query) setQuery('');
  // Taps count as handled so that a region can be picked at once with the keyboard open, where the
  // first tap would otherwise only close it. The row for all regions stands outside the filter and
  // stays whatever is typed.
  return (
    <AppSheet visible={visible} onClose={onClose} title="Регион" contentPan={false}>
      <SearchField placeholder="Регион…" value={query} onChangeText={setQuery} style={styles.search} />
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
        <Choice name="Все регионы" on={!value} onPress={() => onPick(null)} />
        {cities
          .filter(({ city }) => matches(query, city))
          .map(({ city, cnt }) => (
            <Choice key={city} name={city} count={cnt} on={city === value} onPress={() => onPick(city)} />
          ))}
      </ScrollView>
    </AppSheet>
  );
}

/**
 * The count is left out for the row of all regions; a count of 0 would still be shown, as only
 * undefined hides it.
 */
type ChoiceProps = { name: string; count?: number; on: boolean; onPress: () => void };

const Choice = ({ name, count, on, onPress }: ChoiceProps) => (
  <Pressable
    role="button"
    aria-selected={on}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <Txt kind="h2" weight={on ? '700' : '500'} color={on ? C.accTxt : C.text} lines={1} grow>
      {name}
    </Txt>
    {count === undefined ? null : (
      <Txt kind="bodySm" color={C.mu2}>
        {count}
      </Txt>
    )}
    {on ? <Icon name="checkmark" size={18} color={C.accTxt} /> : null}
  </Pressable>
);

const styles = StyleSheet.create({
  search: { marginHorizontal: 18, marginBottom: 6 },
  list: { maxHeight: 340, flexShrink: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, paddingHorizontal: 20 },
  pressed: { backgroundColor: ink(0.05) },
});

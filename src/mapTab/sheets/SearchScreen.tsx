/*
 * Covers the tab with a search field and the hits under it, group by group. The typed text lives
 * here and goes through `useSearch`; `foundGroups` says which groups to draw, and `GROUPS` gives
 * each its title and the look of its rows. A tap hands the hit to `pickResult`, which works on the
 * tab. Closing is a change of the tab's state, not a step of navigation.
 */
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/ui/controls/Button';
import { SearchField } from '@/ui/controls/SearchField';
import { useKeyboardInset } from '@/ui/keyboard';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useDismissKey } from '@/ui/sheets/ModalWindow';
import { C, dockClearance } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type MapProvider } from '../records';
import { type Tab } from '../tab';
import { foundGroups, GROUPS, pickResult, useSearch } from './search';

/**
 * What `GROUPS[group].row` returns is spread after the hit's own title, so it may replace that
 * title.
 */
export function SearchScreen({ tab, providers }: { tab: Tab; providers: readonly MapProvider[] }) {
  const insets = useSafeAreaInsets();
  // Added to the dock's clearance under the list, so the last row can be scrolled clear of the
  // keyboard.
  const keyboard = useKeyboardInset();
  const [text, setText] = useState('');
  const { tooShort, results, loading } = useSearch(text);
  const groups = foundGroups(results);

  function close() {
    Keyboard.dismiss();
    tab.change({ searching: false });
  }
  // Listens only while the tab is in front: the key must not close the search under another
  // screen.
  useDismissKey(useIsFocused(), close);

  // Without `results` there is no answer yet, and during `loading` a newer one is on its way; in
  // both cases saying that nothing was found would be too early.
  const isEmpty = results && !groups.length && !loading;
  return (
    <View style={[styles.screen, { paddingTop: insets.top + 8 }]}>
      <Row gap={10} style={styles.top}>
        <SearchField
          autoFocus
          value={text}
          onChangeText={setText}
          placeholder="Места, тропы, жильё, гиды, события"
          busy={loading}
          style={styles.field}
        />
        <Button look="link" label="Отмена" spoken="Закрыть поиск" onPress={close} />
      </Row>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.list, { paddingBottom: keyboard + dockClearance(insets) }]}
      >
        {tooShort || isEmpty ? (
          <Txt color={C.mu} center style={styles.hint}>
            {tooShort ? 'Введите название места, тропы, базы, гида или события' : 'Ничего не найдено'}
          </Txt>
        ) : null}
        {groups.map((group) => (
          <Column key={group}>
            <SectionTitle>{GROUPS[group].title}</SectionTitle>
            <Panel flush>
              {results?.[group]?.map((hit, i) => (
                <ListRow
                  key={hit.id}
                  title={hit.name || hit.title || ''}
                  {...GROUPS[group].row(hit)}
                  oneLine
                  divided={i > 0}
                  onPress={() => {
                    // The list lets a tap through to a row while the keyboard is up, so the row
                    // has to put it away itself.
                    Keyboard.dismiss();
                    pickResult(tab, providers, group, hit);
                  }}
                />
              ))}
            </Panel>
          </Column>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * The bottom padding set at render overrides the 12 of `list`, as it depends on the keyboard and
 * the insets.
 */
const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, backgroundColor: C.bg },
  top: { paddingHorizontal: 12 },
  field: { flex: 1 },
  list: { gap: 8, padding: 12 },
  hint: { marginTop: 32, marginHorizontal: 24 },
});

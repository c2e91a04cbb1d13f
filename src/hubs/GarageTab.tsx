/*
 * Switches the garage tab between the rider's own vehicles and the shop. The view comes from the
 * route's query if it names one, then from a request to add a vehicle, and last from the choice
 * kept in secureStore. A press therefore updates local state, the query where there is one, and
 * the store, while leaving the screen clears a spent add request.
 */
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';

import { scrollTopFor } from '@/core/dock/dock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useLatest } from '@/core/state/useLatest';
import { GarageList } from '@/garage/list/GarageList';
import { useGarage } from '@/garage/useGarage';
import { Pressable } from '@/platform/screen/Pressable';
import { secureStore } from '@/platform/storage/secureStore';
import { ShopHome } from '@/shop/home/ShopHome';
import { HeaderActions } from '@/ui/HeaderActions';
import { Row } from '@/ui/layout';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const VIEWS = [
  ['mine', 'Моя техника'],
  ['shop', 'Магазин'],
] as const;
type GarageView = (typeof VIEWS)[number][0];
type Query = { view?: string; add?: string };

const STORED_VIEW = 'garage_view';
/**
 * Narrows free text to a known view. Anything else, null and undefined included, gives undefined,
 * so callers can chain a fallback with ??.
 */
const asView = (text: string | null | undefined) => VIEWS.find(([view]) => view === text)?.[0];

/**
 * Runs as the initialiser of useState, once per mounting. A failed read and an unknown stored
 * value both end in 'mine', so the tab can be drawn regardless.
 */
function storedView(): GarageView {
  try {
    return asView(secureStore.readNow(STORED_VIEW)) ?? 'mine';
  } catch {
    return 'mine';
  }
}

export function GarageTab() {
  const query = useLocalSearchParams<Query>();
  const navigation = useNavigation<{ setParams(query: Query): void }>();
  const [chosen, setChosen] = useState(storedView);
  const autoAdd = query.add === '1';
  // With add=1 and no view in the query, 'mine' wins over a stored 'shop', because only GarageList
  // takes autoAdd. An explicit view=shop still outranks add.
  const view = asView(query.view) ?? (autoAdd ? 'mine' : chosen);

  // The tab outlives a visit, and so would its query: the next link with the same one has to be news again.
  const visit = useLatest({ autoAdd, view });
  // The outer callback does nothing on focus and returns the cleanup, which does the work on
  // leaving. Reading through visit gives the cleanup the latest values without making them
  // dependencies.
  useScreenFocus(
    useCallback(
      () => () => {
        // The view is written along with the cleared add. If 'shop' is stored and add=1 had forced
        // 'mine', dropping add alone would flip the tab to the shop.
        if (visit.current.autoAdd) navigation.setParams({ add: undefined, view: visit.current.view });
      },
      [navigation, visit],
    ),
  );

  function choose(next: GarageView) {
    // Pressing the view that is already shown scrolls it to the top; the rest of the function runs
    // all the same.
    if (next === view) scrollTopFor('garage');
    setChosen(next);
    // The query outranks the local choice, so setChosen alone would change nothing on the screen
    // while a view or add=1 is in force.
    if (query.view || autoAdd) navigation.setParams({ view: next });
    secureStore.write(STORED_VIEW, next).catch(() => {}); // it holds until the app is closed all the same
  }

  return (
    <Screen tab="garage" title="Мой гараж" right={<HeaderActions />}>
      <Row role="tablist" gap={3} style={styles.switch}>
        {VIEWS.map(([key, label]) => (
          <Pressable
            key={key}
            role="tab"
            aria-label={label}
            aria-selected={key === view}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => choose(key)}
            style={[styles.segment, key === view && styles.selected]}
          >
            <Txt weight="700" color={key === view ? C.text : C.mu} lines={1}>
              {label}
            </Txt>
          </Pressable>
        ))}
      </Row>
      {view === 'mine' ? <GarageList autoAdd={autoAdd} /> : <Shop />}
    </Screen>
  );
}

/**
 * Mounted only while the shop is shown. The shop receives the garage's vehicles, and its onAdded
 * reloads that same garage query.
 */
function Shop() {
  const garage = useGarage();
  const home = () => (
    <ScreenScroll contentContainerStyle={{ paddingTop: 10 }}>
      <ShopHome motos={garage.vehicles} onAdded={garage.reload} />
    </ScreenScroll>
  );
  return <Loaded query={garage}>{home}</Loaded>;
}

const styles = StyleSheet.create({
  switch: {
    marginHorizontal: 16,
    marginBottom: 2,
    padding: 3,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  segment: { flex: 1, minHeight: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 9 },
  selected: { backgroundColor: C.bg4 },
});

/*
 * Keeps the tab's single sheet and picks its content by the kind of `now.sheet`. The contents open
 * another sheet through `tab`, which changes that state and swaps what is inside while the same
 * `AppSheet` stays mounted. On closing, the last sheet is still drawn until it is out of sight.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { useLastDefined } from '@/core/load/previous';
import { type LatLng } from '@/geo/distance';
import { Column } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { type SheetScroll } from '@/ui/sheets/reveal';

import { type InViewLists } from '../layers/inView';
import { type MapProvider } from '../records';
import { type MapSheet, type Tab, type TabState } from '../tab';
import { EventSheet } from './EventSheet';
import { LayersSheet } from './LayersSheet';
import { InViewSheet, ListSheet } from './lists';
import { PlaceSheet } from './PlaceSheet';
import { TrailSheet } from './TrailSheet';

/** As a share of the window. The others are as high as their content. */
const HIGHEST: Partial<Record<MapSheet['kind'], number>> = {
  trail: 0.85,
  provider: 0.85,
  list: 0.8,
  onscreen: 0.8,
};

type MapSheetsProps = {
  tab: Tab;
  now: TabState;
  providers: readonly MapProvider[];
  inView: InViewLists | null;
  position: LatLng | null;
  loadsEvents: boolean;
};

/** One sheet, whose content a row or a teaser replaces. It waits while another screen is in front. */
export function MapSheets(props: MapSheetsProps) {
  const { tab, now } = props;
  // Losing focus hides the sheet but leaves `now.sheet` alone, so it comes back with the focus.
  const visible = useIsFocused() && now.sheet !== null;
  const sheet = useLastDefined(now.sheet ?? undefined); // it keeps its height on the way out
  const scroll = useRef<SheetScroll>(null);
  // The scroll offset would otherwise carry over from one kind of content to the next. A trail's
  // record that arrives later keeps the kind, and so the rider's place in the sheet.
  useEffect(() => void scroll.current?.(0), [sheet?.kind]);
  // Nothing is mounted before the first sheet; from then on `visible` alone hides it.
  if (!sheet) return null;
  return (
    <AppSheet
      visible={visible}
      onClose={tab.close}
      scroll
      scrollRef={scroll}
      maxHeightPct={HIGHEST[sheet.kind]}
    >
      <Column gap={12} style={styles.content}>
        {contentOf(sheet, props)}
      </Column>
    </AppSheet>
  );
}

/**
 * Takes `sheet` apart from `now`, since `now.sheet` may be null already while the sheet goes out.
 * A kind without a case here would open an empty sheet.
 */
function contentOf(sheet: MapSheet, { tab, now, providers, inView, position, loadsEvents }: MapSheetsProps) {
  switch (sheet.kind) {
    case 'trail':
      return (
        <TrailSheet tab={tab} tp={sheet.tp} data={sheet.data} providers={providers} position={position} />
      );
    case 'provider':
      return <PlaceSheet tab={tab} place={sheet.p} position={position} />;
    case 'event':
      return <EventSheet tab={tab} event={sheet.e} position={position} />;
    case 'list':
      return <ListSheet tab={tab} title={sheet.title} items={sheet.items} />;
    case 'onscreen':
      return <InViewSheet tab={tab} lists={inView} shown={sheet.tab} />;
    case 'layers':
      return <LayersSheet tab={tab} now={now} loadsEvents={loadsEvents} />;
  }
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 16, paddingTop: 6 } });

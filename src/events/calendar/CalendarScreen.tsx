/*
 * Holds the state of the calendar and shows one of three lists: a chosen period, the archive or
 * the main list, in that order of precedence. The grid gives a range, the range goes into the
 * queries, and their answers are merged into sections, from which both the dots and the rows are
 * made. The grid in the list's header and the region sheet write back to the state above, and the
 * path begins again.
 */
import { type Dispatch, type SetStateAction, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useToday } from '@/core/load/renewed';
import { type DayRange, rangeFor } from '@/core/time/localDay';
import { HeaderActions } from '@/ui/HeaderActions';
import { Column } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Reveal } from '@/ui/motion/Reveal';
import { Screen, ScreenList } from '@/ui/screen';

import { CalendarGrid } from './CalendarGrid';
import { buildDotIndex } from './dots';
import { FilterRow, PeriodRow } from './filters';
import { ArchiveEnd, MainEnd, PeriodEnd } from './ListEnd';
import { archiveList, periodList, sectionsOf } from './lists';
import { Entrance } from './motion';
import { atDate, type Grid, gridAt, modeOf } from './period';
import { RegionModal } from './RegionModal';
import { archiveRows, type CalendarRow, hasPlans, periodRows, sectionRows } from './rows';
import { RowView } from './RowView';
import { useAnswers } from './useAnswers';
import { type CalendarEvents, useEvents } from './useEvents';

/** The next page is asked for so far before the end, once the rider has really begun to scroll. */
const PAGE_AHEAD_PX = 350;
const SCROLLED_PX = 40;

const keyOf = (row: CalendarRow) => row.key;
const kindOf = (row: CalendarRow) => row.kind;

/** What the rider rides next, is invited to, and could go to. */
export function CalendarScreen() {
  const today = useToday();
  const [grid, setGrid] = useState(() => gridAt(today));
  // When the day changes, the grid follows during the render itself, before the children see the
  // old one. This ends only because an unchanged grid comes back as the same object; a fresh copy
  // each time would render without end.
  const dated = atDate(grid, today);
  if (dated !== grid) setGrid(dated);
  // A selected day decides the range before the anchor does. The memo keeps the range's identity,
  // on which the rows below depend.
  const range = useMemo(() => rangeFor(modeOf(grid), grid.selected ?? grid.anchor), [grid]);
  const events = useEvents(range);
  const [isChoosing, setChoosing] = useState(false);
  const placeholder = (
    <View style={styles.placeholder}>
      <ShimmerList count={4} height={96} />
    </View>
  );
  return (
    <Screen tab="calendar" title="Календарь" right={<HeaderActions />}>
      <Reveal ready={events.isReady} placeholder={placeholder}>
        <Calendar
          today={today}
          grid={grid}
          setGrid={setGrid}
          range={range}
          events={events}
          onChooseRegion={() => setChoosing(true)}
        />
      </Reveal>
      <RegionModal
        visible={isChoosing}
        cities={events.regions}
        value={events.region}
        onPick={(region) => {
          // The sheet only reports a choice, so closing it is done here; null stands for all
          // regions.
          events.pickRegion(region);
          setChoosing(false);
        }}
        onClose={() => setChoosing(false)}
      />
    </Screen>
  );
}

function useLists(
  { main, archive, isArchiveShown, ...queries }: CalendarEvents,
  today: Date,
  range: DayRange | null,
) {
  // Left undefined until loaded: an empty array made here would be new in each render and would
  // defeat the memos below, so the fallback stands inside them.
  const [mine, marked, inPeriod] = [
    queries.mine.data?.events,
    queries.marked.data?.events,
    queries.period.data?.events,
  ];
  const sections = useMemo(() => sectionsOf(main.events, mine ?? [], today), [main.events, mine, today]);
  // The plans come from the sections, so their days are marked even before the query for the dots
  // has answered.
  const dots = useMemo(() => buildDotIndex(marked ?? [], sections.planned), [marked, sections]);
  const rows = useMemo(() => {
    // A range wins over an open archive, which stays open underneath and is back once the range is
    // gone.
    if (range) return periodRows(sections, periodList(inPeriod ?? [], sections, range));
    return isArchiveShown ? archiveRows(sections, archiveList(archive.events)) : sectionRows(sections);
  }, [sections, range, inPeriod, isArchiveShown, archive.events]);
  return { sections, dots, rows };
}

type CalendarProps = {
  today: Date;
  grid: Grid;
  setGrid: Dispatch<SetStateAction<Grid>>;
  /**
   * Null while no period is listed, which leaves the place to the main list or the archive.
   */
  range: DayRange | null;
  events: CalendarEvents;
  onChooseRegion: () => void;
};

function Calendar({ today, grid, setGrid, range, events, onChooseRegion }: CalendarProps) {
  const { sections, dots, rows } = useLists(events, today, range);
  const answers = useAnswers(events.mine);
  // The time of the first render, kept in state so that every row's entrance is given the same
  // start, however late the row is drawn.
  const [since] = useState(Date.now);
  const { region, isArchiveShown, toggleArchive } = events;

  const head = (
    <Column gap={12} style={styles.head}>
      <FadeInUp>
        <CalendarGrid grid={grid} setGrid={setGrid} today={today} dots={dots} />
      </FadeInUp>
      {range ? (
        <PeriodRow grid={grid} onReset={() => setGrid(gridAt(today))} />
      ) : (
        <FadeInUp delay={70}>
          <FilterRow region={region} onChoose={onChooseRegion} onClear={() => events.pickRegion(null)} />
        </FadeInUp>
      )}
    </Column>
  );

  // The footer follows the same precedence as the rows. The main list is empty only without plans
  // and without other events; a period simply counts its rows.
  let end = <MainEnd events={events} isEmpty={!hasPlans(sections) && sections.others.length === 0} />;
  if (range) end = <PeriodEnd events={events} isEmpty={rows.length === 0} />;
  else if (isArchiveShown) end = <ArchiveEnd events={events} />;

  // The four values are joined into one string because it compares by content: the rows are drawn
  // again when one of them changes, while an array would differ in each render.
  return (
    <ScreenList
      data={rows}
      keyExtractor={keyOf}
      getItemType={kindOf}
      estimatedItemSize={150}
      extraData={[answers.answering, answers.highlighted, region, isArchiveShown].join()}
      renderItem={({ item }) => (
        <Entrance delay={item.delay} since={since}>
          <RowView row={item} {...answers} toggleArchive={toggleArchive} />
        </Entrance>
      )}
      ListHeaderComponent={head}
      ListFooterComponent={end}
      onRefresh={events.refresh}
      onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
        // Content of 2000 px, scrolled by 1000 in a window of 700, leaves 300, which is within the
        // 350, so the next page is asked for. The archive has a button for this instead. Further
        // scroll events in that zone ask again.
        const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
        if (!range && !isArchiveShown && contentOffset.y > SCROLLED_PX && left <= PAGE_AHEAD_PX)
          events.loadMore();
      }}
    />
  );
}

const styles = StyleSheet.create({
  placeholder: { paddingHorizontal: 16, paddingTop: 6 },
  head: { marginBottom: 10 },
});

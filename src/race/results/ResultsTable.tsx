/*
 * Loads and shows the results of a race day or of the qualification, with a search, filters, rows
 * that open for detail and, for an organiser, editing. The loaded rows pass through the filters
 * into one flat list of class heads and result rows, which are drawn by their kind. The
 * corrections work with the reload and readRows of the same hook that loads the table. A request
 * for a penalty from an open row is kept as state, and the form stays up for as long as that is
 * set.
 */
import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { type Id } from '@/core/api/record';
import { SearchField } from '@/ui/controls/SearchField';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, ScreenList, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { M } from '@/ui/theme';

import { corrections } from './editing/corrections';
import { type PenaltyTarget } from './editing/penalty';
import { PenaltyForm } from './editing/PenaltyForm';
import { type TimingMode } from './records';
import { ClassHead, FINAL_COLUMNS } from './standing';
import { Detail, type Editing } from './table/Detail';
import { FilterChips } from './table/FilterChips';
import { classCodes, NO_FILTERS, type TableLine, tableLines } from './table/lines';
import { ResultRow } from './table/ResultRow';
import { useResults } from './table/useResults';

type ResultsTableProps = {
  mode: TimingMode;
  eventId: string;
  day?: number;
  /** A rider's screen has to pass false. */
  isOrganizer?: boolean;
  /** Of the times of day, for riders. An organiser reads and types them by the phone's clock, as the marshals do. */
  zone?: string;
  /** Each further one loads the results again. The search and the open row stay. */
  generation?: number;
};

/**
 * Defined outside the component, like kindOf, so that the list gets the same function at every
 * render.
 */
const keyOf = ({ key }: TableLine) => key;
const kindOf = ({ kind }: TableLine) => kind;

/** New rows slide in; another choice of the same rows only fades. */
function Appearing({ rows, choice, children }: { rows: unknown; choice: string; children: ReactNode }) {
  const arrived = useSharedValue(0);
  const chosen = useSharedValue(1);
  // Starts from 0 at mount and whenever rows is another array, even one with equal contents.
  // Without the reset a second arrival would have nothing to animate, since the value already
  // rests at 1.
  useEffect(() => {
    arrived.set(0);
    arrived.set(withTiming(1, { duration: M.dur.base, easing: M.ease.out }));
  }, [rows, arrived]);
  // The choice is compared as a string, so a new filters object with the same choice starts no
  // fade. The search is not part of the string that the table passes, and typing therefore does
  // not make the rows blink.
  useEffect(() => {
    chosen.set(0);
    chosen.set(withTiming(1, { duration: M.dur.base, easing: M.ease.inOut }));
  }, [choice, chosen]);
  // The lower value decides the opacity, so a fade and an arrival can overlap without a jump to
  // full brightness. With arrived at 0.5 and chosen at 1, the rows are half visible and 6 below
  // their place.
  const appearing = useAnimatedStyle(() => ({
    opacity: Math.min(arrived.get(), chosen.get()),
    transform: [{ translateY: 12 * (1 - arrived.get()) }],
  }));
  return <Animated.View style={[styles.fill, appearing]}>{children}</Animated.View>;
}

/** The results of a race day or of the qualification. It loads them itself, and fills the room that it is given. */
export function ResultsTable({
  mode,
  eventId,
  day = 1,
  isOrganizer = true,
  zone,
  generation = 0,
}: ResultsTableProps) {
  const isRace = mode === 'race';
  const { query, cpMap, readRows } = useResults(eventId, isRace, day);
  const { data: rows, reload } = query;
  // At 0 nothing is reloaded, as the hook does the first load. Above 0 the effect also runs at
  // mount and whenever reload is another function.
  useEffect(() => {
    if (generation > 0) void reload();
  }, [generation, reload]);
  const [filters, setFilters] = useState(NO_FILTERS);
  // At most one row is open. It is kept by id rather than by position, so filtering does not move
  // the detail to another row.
  const [openId, setOpenId] = useState<Id | null>(null);
  const [penalty, setPenalty] = useState<PenaltyTarget | null>(null);

  // Read from all the rows, not from the filtered lines, so choosing one class does not take the
  // codes of the others away.
  const codes = useMemo(() => classCodes(rows ?? []), [rows]);
  const lines = useMemo(() => tableLines(rows ?? [], isRace, filters), [rows, isRace, filters]);
  // Memoised because renderLine depends on it: a new object at each render would make a new
  // renderLine and, through extraData, draw the rows again.
  const editing = useMemo(
    (): Editing => ({
      ...corrections(eventId, mode, { reload, readRows }),
      openPenalty: (row, missed) => setPenalty({ row, missed }),
    }),
    [eventId, mode, reload, readRows],
  );
  // The update works from the id that is open when it is applied, so the callback needs no
  // dependencies and stays the same for each row. A press on the open row closes it; a press on
  // another moves the detail there.
  const toggle = useCallback((id: Id) => setOpenId((open) => (open === id ? null : id)), []);
  // Also passed to the list as extraData. Opening a row changes openId but not the lines, and the
  // list would otherwise have no sign that its rows need drawing again.
  const renderLine = useCallback(
    ({ item }: { item: TableLine }) => {
      if (item.kind === 'head') {
        return (
          <ClassHead title={item.title} color={item.color} counts={item.counts} columns={FINAL_COLUMNS} />
        );
      }
      const { row, place, gap } = item;
      const open = row.id === openId;
      return (
        <>
          <ResultRow row={row} place={place} gap={gap} isRace={isRace} open={open} onToggle={toggle} />
          {open ? (
            <Detail
              row={row}
              cpMap={cpMap}
              isRace={isRace}
              zone={zone}
              editing={isOrganizer ? editing : undefined}
            />
          ) : null}
        </>
      );
    },
    [openId, cpMap, isRace, zone, isOrganizer, editing, toggle],
  );

  // The search and the chips stand outside Loaded, so they stay in place while the results load.
  // The note that there are no results goes by the loaded rows, not by the filtered lines.
  return (
    <View style={styles.fill}>
      <SearchField
        placeholder="Фамилия…"
        clearLabel="Убрать"
        value={filters.search}
        onChangeText={(search) => setFilters({ ...filters, search })}
        style={styles.search}
      />
      <FilterChips
        codes={codes}
        filters={filters}
        isOrganizer={isOrganizer}
        onChange={(change) => setFilters({ ...filters, ...change })}
      />
      <Loaded query={query} placeholder={<Spinner size="large" style={styles.fill} />}>
        {(results) =>
          results.length ? (
            <Appearing rows={results} choice={`${filters.classCode} ${filters.problems}`}>
              <ScreenList
                data={lines}
                keyExtractor={keyOf}
                getItemType={kindOf}
                renderItem={renderLine}
                extraData={renderLine}
                estimatedItemSize={56}
                onRefresh={query.refresh}
                inset={4}
                gap={0}
              />
            </Appearing>
          ) : (
            <ScreenScroll onRefresh={query.refresh}>
              <LuxEmpty icon="podium-outline" title="Результатов пока нет" />
            </ScreenScroll>
          )
        }
      </Loaded>
      {penalty ? (
        <PenaltyForm target={penalty} onSubmit={editing.addPenalty} onClose={() => setPenalty(null)} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, search: { marginHorizontal: 16 } });

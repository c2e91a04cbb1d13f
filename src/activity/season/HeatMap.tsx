import { memo, useMemo, useRef } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { plural } from '@/core/text/numbers';
import { fmtDayMonth } from '@/core/time/civilDay';
import { MONTHS_NOM_LOWER, MONTHS_SHORT, WD_SHORT } from '@/core/time/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Column, Row, SectionTitle } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { buildHeatmap, dayMapOf, HEAT_LEVELS, heatColor, type HeatDay } from './heat';
import { type DateFilter } from './outings';
import { ALL_TIME, type SeasonActivity } from './records';

const CELL = 18;
const GAP = 3;
const MONTHS_HEIGHT = 28;
const MONTH_WIDTH = 4 * (CELL + GAP);

type OnPick = (filter: DateFilter) => void;
type HeatMapProps = { season: string; activity: SeasonActivity; filter: DateFilter | null; onPick: OnPick };

const outingsText = (count: number) => `${count} ${plural(count, 'выезд', 'выезда', 'выездов')}`;

/** The season as a calendar: a column a week, a cell a day. `onPick` has to be stable: there are 365 cells. */
export function HeatMap({ season, activity, filter, onPick }: HeatMapProps) {
  const weeks = useMemo(() => buildHeatmap(dayMapOf(listOf(activity.days)), season), [activity, season]);
  const scroller = useRef<ScrollView>(null);
  const best = activity.records?.mostActiveMonth;
  const bestMonth = best ? Number(best.month.slice(5)) - 1 : null;
  const lastLabelled = weeks.findLastIndex(({ monthLabel }) => monthLabel);

  return (
    <Column gap={4}>
      <SectionTitle
        right={
          best ? (
            <Pill
              icon="flame"
              color={C.gold}
              label={`${MONTHS_SHORT[bestMonth!]} · ${outingsText(best.count)}`}
            />
          ) : null
        }
      >
        {season === ALL_TIME ? 'Журнал · 12 месяцев' : `Журнал · ${season}`}
      </SectionTitle>
      <Row gap={6}>
        <Column gap={GAP} style={styles.weekdays}>
          {WD_SHORT.map((name) => (
            <Text key={name} allowFontScaling={false} style={styles.weekday}>
              {name}
            </Text>
          ))}
        </Column>
        <ScrollView
          ref={scroller}
          horizontal
          showsHorizontalScrollIndicator={false}
          onContentSizeChange={() => scroller.current?.scrollToEnd({ animated: false })}
        >
          {/* A month that has just begun needs room for its name. */}
          <View style={[styles.grid, { minWidth: lastLabelled * (CELL + GAP) + MONTH_WIDTH }]}>
            {weeks.map(({ days }) => (
              <Week
                key={days[0]!.key}
                days={days}
                chosen={days.find(({ key }) => key === filter?.key)?.key}
                onPick={onPick}
              />
            ))}
            {weeks.map(({ monthLabel }, column) =>
              monthLabel ? (
                <Month
                  key={monthLabel.key}
                  name={MONTHS_NOM_LOWER[monthLabel.m]!}
                  column={column}
                  best={monthLabel.m === bestMonth}
                  chosen={monthLabel.key === filter?.key}
                  onPress={() => onPick({ type: 'month', key: monthLabel.key })}
                />
              ) : null,
            )}
          </View>
        </ScrollView>
      </Row>
      <Row gap={4} style={styles.legend}>
        <Txt kind="micro" color={C.mu2}>
          мало
        </Txt>
        {HEAT_LEVELS.map((backgroundColor) => (
          <View key={backgroundColor} style={[styles.cell, styles.sample, { backgroundColor }]} />
        ))}
        <Txt kind="micro" color={C.mu2}>
          много
        </Txt>
      </Row>
    </Column>
  );
}

type MonthProps = { name: string; column: number; best: boolean; chosen: boolean; onPress: () => void };

const Month = ({ name, column, best, chosen, onPress }: MonthProps) => (
  <Pressable
    role="button"
    aria-label={`Выезды за ${name}`}
    aria-selected={chosen}
    onPress={onPress}
    style={[styles.month, { left: column * (CELL + GAP) }]}
  >
    <Txt
      kind="caption"
      lines={1}
      allowFontScaling={false}
      weight={best || chosen ? '800' : '600'}
      color={chosen ? C.accTxt : best ? readable(C.gold) : C.mu2}
    >
      {best ? `${name} 🔥` : name}
    </Txt>
  </Pressable>
);

const Week = memo(function Week({
  days,
  chosen,
  onPick,
}: {
  days: HeatDay[];
  chosen?: string;
  onPick: OnPick;
}) {
  return (
    <Column gap={GAP}>
      {days.map(({ key, info, inRange }) =>
        inRange ? (
          <Pressable
            key={key}
            role="button"
            aria-label={`${fmtDayMonth(key)}: ${outingsText(info?.count ?? 0)}`}
            aria-selected={key === chosen}
            // Hundreds of days without a ride would stand between a screen reader and the list. A finger reaches them.
            aria-hidden={!info}
            tabIndex={info ? 0 : -1}
            onPress={() => onPick({ type: 'day', key })}
            style={({ pressed }) => [
              styles.cell,
              { backgroundColor: heatColor(info), opacity: pressed ? 0.5 : 1 },
              key === chosen && styles.chosen,
            ]}
          />
        ) : (
          <View key={key} style={styles.outside} />
        ),
      )}
    </Column>
  );
});

const styles = StyleSheet.create({
  weekdays: { paddingTop: MONTHS_HEIGHT },
  weekday: { ...T.text.micro, lineHeight: CELL, color: C.mu2 },
  grid: { flexDirection: 'row', gap: GAP, paddingTop: MONTHS_HEIGHT },
  month: {
    position: 'absolute',
    top: 0,
    width: MONTH_WIDTH,
    height: MONTHS_HEIGHT,
    justifyContent: 'center',
  },
  cell: { width: CELL, height: CELL, borderRadius: 4, borderWidth: 1, borderColor: C.brd },
  outside: { width: CELL, height: CELL },
  chosen: { borderWidth: 2, borderColor: C.text },
  legend: { justifyContent: 'flex-end', marginTop: 4 },
  sample: { width: 12, height: 12, borderRadius: 3 },
});

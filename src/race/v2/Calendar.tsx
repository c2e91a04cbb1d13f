/*
 * Draws the dated items of a race as one panel: a row for a date, with the date column at its left
 * and that day's items stacked at its right. raceCalendar makes the items and byDate groups them;
 * an item then looks up its own weather in ctx.weather by key, and weatherCell turns it into what
 * the weather corner prints. No state is kept here: a press hands the forecast to
 * ctx.setForecastDay.
 */
import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { dayDiff, fmtDayMonth } from '@/core/time/civilDay';
import { MONTHS_SHORT_GEN_UP, WD_UP_SUN0 } from '@/core/time/names';
import { weatherOf } from '@/events/weather/weatherOf';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C, HUE, readable, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceProps } from '../page/useRace';
import { byDate, raceCalendar, type RaceCalendarItem } from '../rules/calendar';
import { type WeatherCell, weatherCell } from './weatherCell';

/**
 * Keyed by an item's kind, so a new kind needs an entry here before Item can draw it.
 */
const COLORS = {
  qual: { bar: C.pur, text: tone('#c4b5fd', '#6141d6') },
  race: { bar: C.acc, text: C.accTxt },
  race2: { bar: C.gold, text: readable(C.gold) },
};

/** The qualification and the days of the race, each with its weather. */
export function Calendar({ race }: RaceProps) {
  const { event, days, start } = race;
  const isFinished = event.status === 'FINISHED';
  return (
    <Panel flush style={days.isRaceToday && !isFinished && styles.live}>
      {byDate(raceCalendar(event, days, start)).map(({ date, items }, i) => {
        // Days from today to this date: 0 gives the highlight and 'СЕГОДНЯ', 1 gives 'ЗАВТРА'. A
        // finished race gets null, so a last day that is still today is shown as a plain date.
        const ahead = isFinished ? null : dayDiff(date, days.today);
        return (
          <Row key={date} gap={4} style={[styles.row, i > 0 && styles.divided, ahead === 0 && styles.today]}>
            <DateColumn date={date} ahead={ahead} />
            <Column grow gap={0}>
              {items.map((item) => (
                <Item key={item.key} race={race} item={item} sharesDay={items.length > 1} />
              ))}
            </Column>
          </Row>
        );
      })}
    </Panel>
  );
}

function DateColumn({ date, ahead }: { date: string; ahead: number | null }) {
  // A date-only string is parsed as UTC midnight, hence the UTC getters below: local ones would
  // show 14 instead of 15 in a zone behind UTC. An unreadable date makes getUTCDate NaN, which
  // falls through to the dash.
  const day = new Date(date);
  const word = ahead === 0 ? 'СЕГОДНЯ' : ahead === 1 ? 'ЗАВТРА' : null;
  return (
    <Column gap={0} style={styles.date}>
      <Oswald bold size={26} color={ahead === 0 ? C.accTxt : C.text}>
        {day.getUTCDate() || '—'}
      </Oswald>
      <Txt kind="micro" color={ahead === 0 ? C.accTxt : C.mu} allowFontScaling={false}>
        {word ?? dotted(MONTHS_SHORT_GEN_UP[day.getUTCMonth()], WD_UP_SUN0[day.getUTCDay()])}
      </Txt>
    </Column>
  );
}

function Item({ race, item, sharesDay }: RaceProps & { item: RaceCalendarItem; sharesDay: boolean }) {
  const { ctx, event, days } = race;
  const { kind, role, date, done } = item;
  const weather = ctx.weather?.find(({ key }) => key === item.key);
  // The forecast opens only for an item that has weather, is not marked far and is not done;
  // otherwise onPress receives false.
  const hasForecast = Boolean(weather && !weather.far && !done);
  // Done items are dimmed only while the race is unfinished. After FINISHED they keep the check
  // mark at full strength, and a qualification shows its time again instead of 'Пройдена'.
  const isBehind = done && event.status !== 'FINISHED';
  // Only a qualification dated today can be marked as running; race days never get the word.
  const isRunning = kind === 'qual' && date === days.today && !done;
  return (
    <MaybeButton
      aria-label={`${sharesDay ? role : `${role}, ${fmtDayMonth(date)}`}. ${item.time}`}
      onPress={hasForecast && (() => ctx.setForecastDay({ role, dateISO: date, weather }))}
      style={({ pressed }) => [styles.item, (isBehind || pressed) && styles.behind]}
    >
      <View style={[styles.bar, { backgroundColor: COLORS[kind].bar }]} />
      <Column grow gap={1}>
        <Oswald caps size={13} color={COLORS[kind].text}>
          {dotted(item.roleUp, isRunning && 'ИДЁТ')}
        </Oswald>
        <Txt weight="600">{kind === 'qual' && isBehind ? 'Пройдена' : item.time}</Txt>
        {item.sub && !done ? <Txt kind="note">{item.sub}</Txt> : null}
      </Column>
      {done ? (
        <Icon name="checkmark-circle" size={20} color={HUE.green} />
      ) : weather ? (
        <Weather {...weatherCell(item, weather, days, sharesDay)} />
      ) : null}
    </MaybeButton>
  );
}

/**
 * Without a code there is no weather to picture, so main is printed as small text and low is left
 * out; under is printed in both cases.
 */
function Weather({ code, main, low, under }: WeatherCell) {
  const small = { kind: 'micro', weight: '600', color: C.mu2 } as const;
  const { icon, color, label } = weatherOf(code);
  return (
    <Column gap={1} style={styles.weather}>
      {code === undefined ? (
        <Txt {...small}>{main}</Txt>
      ) : (
        <Row gap={4}>
          <Icon name={icon} size={17} color={color} label={label} />
          <Txt kind="h2">{main}</Txt>
          {low ? (
            <Txt kind="caption" color={C.mu2}>
              {low}
            </Txt>
          ) : null}
        </Row>
      )}
      <Txt {...small}>{under}</Txt>
    </Column>
  );
}

const styles = StyleSheet.create({
  live: { borderColor: C.acc + '99' },
  row: { paddingLeft: 4 },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  today: { backgroundColor: C.acc + '12' },
  date: { width: 62, alignItems: 'center', paddingVertical: 8 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 12, paddingRight: 14 },
  behind: { opacity: 0.6 },
  bar: { width: 3, borderRadius: 2, alignSelf: 'stretch' },
  weather: { alignItems: 'flex-end' },
});

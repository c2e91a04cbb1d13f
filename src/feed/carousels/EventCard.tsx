/*
 * Draws one event of a carousel as a card that links to the event's page. The event's type
 * supplies the colours, icon and label, and the start day supplies the date and decides whether
 * there is a countdown. The forecast is passed in by the carousel, so the card itself loads
 * nothing. Without a day or a forecast those parts are left out and the rest stands as it is.
 */
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { useFreshTimes } from '@/core/load/renewed';
import { MONTHS_SHORT_GEN_UP } from '@/core/time/names';
import { sortClasses } from '@/events/classes';
import { eventMeta } from '@/events/vocabulary';
import { type WeatherDay } from '@/events/weather/day';
import { weatherOf } from '@/events/weather/weatherOf';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CarouselEvent } from '../records';
import { countdown, startDayOf } from './cardTexts';
import { CardFoot, CardLine, Glow, StripCard } from './strip';

/**
 * Further classes are summed up in one more pill: five classes show three codes and "+2".
 */
const CLASSES_SHOWN = 3;

export function EventCard({ item, weather }: { item: CarouselEvent; weather?: WeatherDay | null }) {
  // Two hex digits are appended to these colours below as their opacity, `38` being about 22%, so
  // they have to be in six-digit hex form.
  const { label, color, hi, icon } = eventMeta(item.type);
  // Read by position as year, month and day: the characters "07" at 5 and 6 become month index 6,
  // and "09" from 8 on becomes 9, without its zero. No Date is built, so the time zone can't shift
  // the day.
  const day = startDayOf(item);
  // Sorted before the cut, so the sort order decides which three classes are seen.
  const classes = sortClasses(listOf(item.classes));
  return (
    <StripCard
      to={apiPath`/event/${item.id}`}
      label={`${label.toUpperCase()}: ${item.title ?? ''}`}
      highlight={hi + '88'}
      ground={<Glow from={color + '38'} stop={0.6} disc={{ color: hi + '21', radius: 42, left: '88%' }} />}
      style={[styles.card, { borderColor: color + '55' }]}
    >
      <Row style={styles.top}>
        {day ? (
          <Column gap={0}>
            <Txt kind="display" color={hi} style={styles.day}>
              {Number(day.slice(8))}
            </Txt>
            <Txt kind="label" color={C.mu}>
              {MONTHS_SHORT_GEN_UP[Number(day.slice(5, 7)) - 1]}
            </Txt>
          </Column>
        ) : null}
        <Pill small outlined icon={icon} label={label.toUpperCase()} color={color} style={styles.atEnd} />
      </Row>
      <Txt kind="h2" weight="800" lines={2}>
        {item.title}
      </Txt>
      {item.city ? <CardLine icon="location" text={item.city} /> : null}
      {classes.length > 0 ? (
        <Row wrap gap={4} style={styles.classes}>
          {classes.slice(0, CLASSES_SHOWN).map((code) => (
            <Pill key={code} small label={code} />
          ))}
          {classes.length > CLASSES_SHOWN ? (
            <Pill small label={`+${classes.length - CLASSES_SHOWN}`} />
          ) : null}
        </Row>
      ) : null}
      <CardFoot>
        {weather ? <Forecast day={weather} /> : null}
        {day ? <Countdown event={item} color={color} /> : null}
      </CardFoot>
    </StripCard>
  );
}

/**
 * Mounted only when there is a forecast, so `day` needs no check here.
 */
function Forecast({ day }: { day: WeatherDay }) {
  const { icon, color } = weatherOf(day.code);
  return (
    <Row gap={5}>
      <Icon name={icon} size={16} color={color} />
      <Txt kind="bodySm" weight="700">
        {day.tempMax}°
      </Txt>
    </Row>
  );
}

/**
 * A component of its own so that renders caused by `useFreshTimes` redraw this small box and not
 * the whole card.
 */
function Countdown({ event, color }: { event: CarouselEvent; color: string }) {
  useFreshTimes();
  // When the event is soon, the box is filled with the event's colour and the text takes the
  // background colour to stay readable on it.
  const { text, isSoon } = countdown(event);
  return (
    <Column
      style={[styles.countdown, styles.atEnd, isSoon && { backgroundColor: color, borderColor: color }]}
    >
      <Txt kind="micro" weight="800" color={isSoon ? C.bg : C.mu}>
        {text}
      </Txt>
    </Column>
  );
}

/**
 * `atEnd` uses an automatic left margin, which keeps the pill and the countdown at the right edge
 * even when the date or the forecast beside them is absent.
 */
const styles = StyleSheet.create({
  card: { width: 212, minHeight: 190 },
  top: { alignItems: 'flex-start' },
  day: { lineHeight: 30 },
  atEnd: { marginLeft: 'auto' },
  classes: { marginBottom: 3 },
  countdown: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: C.brd2,
  },
});

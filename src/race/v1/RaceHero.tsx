/*
 * Draws the head of the race page: classes, title, countdown, a card for each day and the place.
 * The wording of days and place comes from the helpers in hero.ts, which join the race's days with
 * the weather from the context. Picking a day and opening the route go back to the context; only
 * copying the point is handled here.
 */
import { StyleSheet, View } from 'react-native';

import { classColor, classLabel } from '@/events/classes';
import { RaceDayCards } from '@/events/weather/DayCards';
import { copyToClipboard } from '@/platform/device/clipboard';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceProps } from '../page/useRace';
import { countdown } from '../rules/stage';
import { dayCards, locationLine } from './hero';

export function RaceHero({ race: { ctx, event, days, classes } }: RaceProps) {
  // Tested against null and not for truth, because 0 is a valid coordinate. Copying needs both
  // values, whereas the route button is content with an address or a latitude.
  const { locationLat, locationLng } = event;
  // Without a countdown only the pill goes; the accent stripe keeps its place on the left.
  const soon = countdown(event, days);
  // Copies the coordinates as they are stored, while the line on screen rounds them: 55.123456 is
  // copied whole but shown as 55.1235.
  function copyPoint() {
    copyToClipboard(`${locationLat},${locationLng}`);
    showToast('Координаты скопированы');
  }
  return (
    <Column gap={10}>
      {classes.length ? (
        <Row wrap gap={6}>
          {classes.map(({ id, name }) => (
            <Pill key={id} small outlined label={classLabel(name)} color={classColor(name)} />
          ))}
        </Row>
      ) : null}
      <Txt role="heading" kind="display" style={styles.title}>
        {event.title}
      </Txt>
      <Row style={styles.apart}>
        <View style={styles.accent} />
        {soon ? <Pill icon="time-outline" label={soon} color={C.acc} /> : null}
      </Row>
      <RaceDayCards days={dayCards(days, ctx.weather)} onPick={ctx.setForecastDay} />
      <Row gap={6} style={styles.place}>
        <Icon name="location" size={17} color={C.acc} />
        <Row grow gap={0}>
          <Txt kind="bodySm" lines={1}>
            {locationLine(event)}
          </Txt>
          {locationLat != null && locationLng != null ? (
            <IconButton
              bare
              icon="copy-outline"
              label="Скопировать"
              size={32}
              color={C.mu}
              onPress={copyPoint}
            />
          ) : null}
        </Row>
        {event.address || locationLat != null ? (
          <Button small look="tinted" icon="navigate" label="Маршрут" onPress={ctx.openMaps} />
        ) : null}
      </Row>
    </Column>
  );
}

const styles = StyleSheet.create({
  title: { textTransform: 'uppercase' },
  apart: { justifyContent: 'space-between' },
  accent: { width: 44, height: 4, borderRadius: 2, backgroundColor: C.acc },
  place: { paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd },
});

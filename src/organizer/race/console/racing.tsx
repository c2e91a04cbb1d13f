import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { daysOf } from '@/events/dates';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionBtn, Block, type RaceProps } from './Block';
import { protocolOf } from './setup';

// What the organiser needs while the race is on, and after it.

export const scannersOf = (id: string): string => apiPath`/organizer/cp-select?id=${id}`;
const liveMapOf = (id: string) => apiPath`/organizer/live-map?eventId=${id}`;
const resultsOf = (id: string, day = 1) => apiPath`/organizer/race-results?id=${id}&day=${day}`;

const Quick = ({
  icon,
  label,
  spoken = label,
  to,
}: {
  icon: IconName;
  label: string;
  spoken?: string;
  to: string;
}) => (
  <Pressable
    role="button"
    aria-label={spoken}
    onPress={() => router.navigate(to)}
    style={({ pressed }) => [styles.quick, pressed && styles.pressed]}
  >
    <Icon name={icon} size={22} color={C.accTxt} />
    <Txt kind="micro" lines={1} maxFontSizeMultiplier={1.1}>
      {label}
    </Txt>
  </Pressable>
);

/** `day` is that of the race which counts now. */
export const RaceDayBar = ({ id, title, day }: { id: string; title: string; day: number }) => (
  <Panel style={styles.bar}>
    <Txt role="heading" kind="h1" color={C.accTxt}>
      {title}
    </Txt>
    <Row gap={6}>
      <Quick
        icon="list"
        label="Ведомость"
        spoken="Стартовая ведомость"
        to={apiPath`/organizer/start-list?id=${id}&day=${day}`}
      />
      <Quick icon="scan" label="Сканеры" spoken="Сканеры контрольных пунктов" to={scannersOf(id)} />
      <Quick icon="podium" label="Результаты" to={resultsOf(id, day)} />
      <Quick icon="map" label="Карта" spoken="Живая карта" to={liveMapOf(id)} />
    </Row>
  </Panel>
);

export const Monitoring = ({ id }: RaceProps) => (
  <Block title="ОНЛАЙН-МОНИТОРИНГ ГОНКИ" icon="pulse" color={HUE.blue}>
    <ActionBtn
      icon="navigate"
      label="Живая карта"
      sub="Позиции участников в реальном времени"
      color={C.mu}
      to={liveMapOf(id)}
    />
    <ActionBtn
      icon="radio"
      label="GPS-засечки КП"
      sub="Автоматический хронометраж по геопозиции"
      color={C.mu}
      to={apiPath`/organizer/gps-detections?eventId=${id}`}
    />
  </Block>
);

export function Protocol({ id, race, step }: RaceProps & { step: number }) {
  const twoDays = daysOf(race.event) >= 2;
  return (
    <Block title="ФИНАЛЬНЫЙ ПРОТОКОЛ" step={step} {...protocolOf(race)}>
      <ActionBtn
        icon="git-compare"
        label="Сверка отметок с GPS"
        sub="Проезды финиша по трекам против отметок маршала: пропуски добавляются одним тапом"
        color={C.mu}
        to={apiPath`/organizer/marks-audit?id=${id}&day=1`}
      />
      <ActionBtn
        icon="analytics"
        label="Соответствие эталону"
        sub="Сверка треков участников с эталоном, штрафы"
        color={C.mu}
        to={apiPath`/organizer/conformance?eventId=${id}`}
      />
      <ActionBtn
        icon="trophy"
        label="Итоговый зачёт"
        sub={twoDays ? 'Сумма времён двух дней, места по классам' : 'Сводные результаты по классам'}
        color={C.mu}
        to={twoDays ? apiPath`/organizer/race-overall?id=${id}&day=1` : resultsOf(id)}
      />
    </Block>
  );
}

const styles = StyleSheet.create({
  bar: { borderColor: C.acc + '66', backgroundColor: C.acc + '14' },
  quick: {
    flex: 1,
    alignItems: 'center',
    gap: 4,
    paddingVertical: 10,
    borderRadius: T.radius.md,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.7 },
});

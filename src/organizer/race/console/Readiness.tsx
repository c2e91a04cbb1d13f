import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { own } from '@/core/ownKey';
import { counted } from '@/core/text/numbers';
import { EVENT_STATUS_COLOR, EVENT_STATUS_LABEL } from '@/events/vocabulary';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { useReducedMotion } from '@/ui/reducedMotion';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { FillBar, Legend, type RaceProps, Warning } from './Block';
import { entriesOf, readinessOf } from './setup';

const COUNT_MS = 900;

function CountUp({ value, suffix }: { value: number; suffix: string }) {
  const still = useReducedMotion();
  const [shown, setShown] = useState(0);
  useEffect(() => {
    const began = Date.now();
    const timer = setInterval(() => {
      const share = Math.min(1, (Date.now() - began) / COUNT_MS);
      setShown(Math.round(value * share));
      if (share === 1) clearInterval(timer);
    }, 30);
    return () => clearInterval(timer);
  }, [value]);
  return (
    <Oswald size={40} bold>
      {still ? value : shown}
      {suffix}
    </Oswald>
  );
}

export function Readiness({ race }: RaceProps) {
  const { done, items, percent, warnings } = readinessOf(race);
  const { registered, places } = entriesOf(race);
  const status = race.event.status ?? '';
  return (
    <>
      <Panel gap={8}>
        <Row>
          <Txt role="heading" kind="label" color={C.mu} grow>
            Готовность к гонке
          </Txt>
          <Pill
            small
            icon="ellipse"
            label={own(EVENT_STATUS_LABEL, status) ?? status}
            color={own(EVENT_STATUS_COLOR, status) ?? C.mu2}
          />
        </Row>
        <CountUp value={percent} suffix="%" />
        <Txt kind="bodySm" color={C.mu} style={styles.close}>
          {done} из {counted(items, 'пункта', 'пунктов', 'пунктов')} · {registered}/
          {counted(places, 'участника', 'участников', 'участников')}
        </Txt>
        <FillBar pct={percent} height={8} color={percent === 100 ? HUE.green : C.gold} />
        {warnings.map((warning) => (
          <Warning key={warning}>{warning}</Warning>
        ))}
        {warnings.length === 0 ? (
          <Row>
            <Icon name="checkmark-circle" size={17} color={HUE.green} />
            <Txt kind="bodySm" color={HUE.green}>
              Всё готово к проведению
            </Txt>
          </Row>
        ) : null}
      </Panel>
      <Row wrap gap={14} style={styles.legend}>
        <Legend color={HUE.green}>готово</Legend>
        <Legend color={C.gold}>внимание</Legend>
        <Legend color={C.mu2}>ожидает</Legend>
        <Row gap={4}>
          <Icon name="lock-closed" size={11} color={C.mu2} />
          <Txt kind="note" color={C.mu}>
            позже
          </Txt>
        </Row>
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  close: { marginTop: -8 },
  legend: { justifyContent: 'center', rowGap: 2 },
});

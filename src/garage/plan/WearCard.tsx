import { useMemo } from 'react';

import { Bar } from '@/ui/Bar';
import { Column, Panel, Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ServiceRecord } from '../records';
import { wearLevel, wearOf } from './wear';

type WearCardProps = {
  records?: readonly ServiceRecord[] | null;
  hours?: number;
  purchaseMileage?: number | null;
};

export function WearCard({ records, hours = 0, purchaseMileage }: WearCardProps) {
  // It reads every entry of the service book.
  const parts = useMemo(
    () => wearOf(records ?? [], hours, purchaseMileage),
    [records, hours, purchaseMileage],
  );
  return (
    <Panel>
      <Row>
        <Txt role="heading" kind="h2" grow>
          Износ деталей
        </Txt>
        <Txt kind="note">оценка по моточасам</Txt>
      </Row>
      {parts.map(({ key, title, worn, left }) => {
        const color = C[wearLevel(worn)];
        return (
          <Column key={key} gap={5}>
            <Row>
              <Txt kind="bodySm" color={C.mu} grow>
                {title}
              </Txt>
              <Txt kind="bodySm" weight="800" color={readable(color)} style={T.text.num}>
                {left}%
              </Txt>
            </Row>
            <Bar share={worn} label={`Износ: ${title}`} color={color} height={5} />
          </Column>
        );
      })}
      <Txt kind="note">
        Считаем от последней замены по среднему ресурсу для эндуро. Укажите моточасы в записи — и оценка
        станет точнее.
      </Txt>
    </Panel>
  );
}

import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { bucketOf, debtLine, paidInLine, paymentOf } from './account';
import { amount } from './balance';
import { type VisitDay, type VisitItem } from './records';

function Item({ item }: { item: VisitItem }) {
  const bucket = bucketOf(item.bucket);
  const payment = paymentOf(item.status);
  const paidIn = paidInLine(item);
  return (
    <ListRow
      divided
      {...bucket}
      title={item.title || item.bucketLabel || ''}
      right={
        <Column gap={1} style={styles.figures}>
          <Txt weight="800">{amount(item.cost)}</Txt>
          <Txt kind="micro" color={readable(payment.color)}>
            {payment.label}
          </Txt>
          {paidIn ? (
            <Txt kind="micro" color={C.mu2} style={styles.paidIn}>
              {paidIn}
            </Txt>
          ) : null}
        </Column>
      }
    >
      <Row gap={6}>
        {item.bucketLabel ? <Pill small outlined color={bucket.color} label={item.bucketLabel} /> : null}
        {(item.amount ?? 0) > 1 ? <Txt kind="note">×{item.amount}</Txt> : null}
      </Row>
    </ListRow>
  );
}

/** One visit, with what was used on it. */
export function DayGroup({ day }: { day: VisitDay }) {
  const debt = debtLine(day);
  return (
    <Panel flush>
      <Row style={styles.head}>
        <Column grow gap={1}>
          <Txt kind="h1">{day.label}</Txt>
          <Txt kind="note">{day.weekday}</Txt>
        </Column>
        <Column gap={3} style={styles.figures}>
          <Txt kind="h1">{amount(day.total)}</Txt>
          <Pill small {...paymentOf(day.status)} />
          {debt ? (
            <Txt kind="caption" color={C.accTxt}>
              {debt}
            </Txt>
          ) : null}
        </Column>
      </Row>
      {listOf(day.items).map((item, i) => (
        <Item key={i} item={item} />
      ))}
    </Panel>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'flex-start', padding: 14 },
  figures: { alignItems: 'flex-end' },
  paidIn: { maxWidth: 100, textAlign: 'right' },
});

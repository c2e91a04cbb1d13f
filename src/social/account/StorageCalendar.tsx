import { StyleSheet, View } from 'react-native';

import { Column, Panel, Row } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Pill } from '@/ui/Pill';
import { C, ink, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { GREEN } from '../vocabulary';
import { PAYMENT, storageYears } from './account';
import { amount } from './balance';
import { type Storage } from './records';

const LEGEND = [...Object.values(PAYMENT), { label: 'не хранил', color: C.mu3 }];

type Cell = ReturnType<typeof storageYears>[number]['cells'][number];

const Month = ({ label, stored }: Cell) => (
  <Column
    gap={0}
    accessible
    aria-label={`${label}: ${stored ? `${stored.cost}, ${stored.label}` : 'не хранил'}`}
    style={[styles.cell, stored && { backgroundColor: stored.color + '22' }]}
  >
    <Txt kind="micro" color={stored ? C.text : C.mu2}>
      {label}
    </Txt>
    <Txt kind="caption" weight="800" color={stored ? readable(stored.color) : C.mu3}>
      {stored?.cost ?? '—'}
    </Txt>
  </Column>
);

export function StorageCalendar({ storage }: { storage?: Storage | null }) {
  const years = storageYears(storage);
  if (!storage || years.length === 0) return null;
  return (
    <FadeInUp delay={70}>
      <Panel>
        <Row>
          <Txt kind="h2" grow>
            Хранение техники
          </Txt>
          {storage.unpaidCount ? (
            <Pill
              icon="alert-circle"
              color={C.acc}
              label={`${storage.unpaidCount} мес. · ${amount(storage.unpaidSum)}`}
            />
          ) : (
            <Pill icon="checkmark-circle" color={GREEN} label="всё оплачено" />
          )}
        </Row>
        {years.map(({ year, cells }) => (
          <Column key={year} gap={5}>
            <Txt kind="note">{year}</Txt>
            <Row wrap gap={5}>
              {cells.map((cell) => (
                <Month key={cell.label} {...cell} />
              ))}
            </Row>
          </Column>
        ))}
        <Row wrap gap={10} style={{ rowGap: 4 }}>
          {LEGEND.map(({ label, color }) => (
            <Row key={label} gap={4}>
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Txt kind="micro" color={C.mu2}>
                {label}
              </Txt>
            </Row>
          ))}
        </Row>
      </Panel>
    </FadeInUp>
  );
}

const styles = StyleSheet.create({
  cell: {
    flexBasis: '14%', // six in a row
    flexGrow: 1,
    alignItems: 'center',
    paddingVertical: 6,
    borderRadius: T.radius.sm,
    backgroundColor: ink(0.04),
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
});

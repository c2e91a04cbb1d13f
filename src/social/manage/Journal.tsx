import { StyleSheet, View } from 'react-native';

import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayAndTime } from '../dates';
import { type AuditEntry, journalLines } from './audit';

export const Journal = ({ log }: { log?: AuditEntry[] }) => (
  <Column gap={10}>
    <SectionTitle>Журнал действий</SectionTitle>
    {log ? (
      <Panel gap={14}>
        {log.length ? null : (
          <Txt kind="note" center>
            Пока пусто
          </Txt>
        )}
        {journalLines(log).map(({ id, who, what, at }) => (
          <Row key={id} gap={10} style={styles.entry}>
            <View style={styles.dot} />
            <Column grow gap={1}>
              <Txt kind="bodySm" color={C.mu} lines={2}>
                <Txt kind="bodySm" weight="800">
                  {who}
                </Txt>
                {` · ${what}`}
              </Txt>
              <Txt kind="note">{dayAndTime(at)}</Txt>
            </Column>
          </Row>
        ))}
      </Panel>
    ) : (
      <ShimmerList count={3} height={44} />
    )}
  </Column>
);

const styles = StyleSheet.create({
  entry: { alignItems: 'flex-start' },
  dot: { width: 6, height: 6, marginTop: 6, borderRadius: 3, backgroundColor: C.acc },
});

import { StyleSheet } from 'react-native';

import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { edged, NumberBox } from '../parts';
import {
  classLine,
  type ConformanceSummary,
  coverageColor,
  coverageOf,
  lapsLine,
  statusLine,
} from './summary';

/** Without data there is no map to open. */
export function SummaryCard({ row, onOpen }: { row: ConformanceSummary; onOpen: () => void }) {
  const coverage = coverageOf(row);
  const hasData = coverage !== null;
  const color = coverageColor(coverage);
  const status = statusLine(row);
  const line = (text: string | false | null, ink: string) =>
    text ? (
      <Txt kind="caption" color={readable(ink)}>
        {text}
      </Txt>
    ) : null;

  return (
    <MaybeButton onPress={hasData && onOpen} style={({ pressed }) => pressed && styles.pressed}>
      <Panel gap={6} style={edged(color)}>
        <Row gap={10}>
          <NumberBox number={row.start_number} />
          <Column grow gap={2}>
            <Txt kind="h2" lines={1}>
              {row.rider_name || 'Участник'}
            </Txt>
            {line(classLine(row), C.mu2)}
          </Column>
          <Column gap={0} style={styles.coverage}>
            <Txt kind="h1" weight="900" color={readable(color)} style={T.text.num}>
              {hasData ? `${coverage}%` : '—'}
            </Txt>
            <Txt kind="micro" color={C.mu2}>
              эталона
            </Txt>
          </Column>
          {hasData ? <Icon name="chevron-forward" size={16} color={C.mu2} /> : null}
        </Row>
        <Txt kind="bodySm" weight="700" color={readable(status.color)}>
          {status.text}
        </Txt>
        {line(hasData && lapsLine(row), C.mu)}
        {line(hasData && row.source === 'LIVE' && 'Полный трек ещё не выгружен — данные неполные', C.gold)}
      </Panel>
    </MaybeButton>
  );
}

const styles = StyleSheet.create({ coverage: { alignItems: 'center' }, pressed: { opacity: 0.75 } });

import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { fmtDur } from '@/core/time/rideFormat';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type KmSplit } from '../../stats/splits';
import { Remark, SectionHead } from '../details/Section';

const HEADS = ['км', 'км/ч', 'время', '↑ м', 'пульс'];
const WIDTHS = [0.6, 1, 1.6, 0.9, 0.9];
const HARD_PULSE = 0.8;

/** The sign of the same name is a picture in bright colours on Android. */
const STOOD = <Icon name="pause" size={11} color={C.mu2} />;

const hasStood = ({ stop }: KmSplit) => stop > 60;

type SplitTableProps = { splits: KmSplit[]; avgKmh: string; hrMax: number | null };

export const SplitTable = memo(function SplitTable({ splits, avgKmh, hrMax }: SplitTableProps) {
  return (
    <Column gap={6}>
      <SectionHead title="По километрам">
        <Remark>{`средняя ${avgKmh} км/ч`}</Remark>
      </SectionHead>
      <View>
        <Line color={C.mu2} cells={HEADS} />
        {splits.map((split) => {
          const { km, kmh, sec, stop, gain, hr } = split;
          const isHard = hr && hrMax && hr / hrMax > HARD_PULSE;
          const time = (
            <>
              {fmtDur(sec)}
              {hasStood(split) ? (
                <Txt kind="micro" color={C.mu2}>
                  {'  '}
                  {STOOD}
                  {Math.round(stop / 60)}
                </Txt>
              ) : null}
            </>
          );
          const pulse = (
            <Txt kind="bodySm" color={isHard ? C.red : C.text}>
              {hr || '—'}
            </Txt>
          );
          return <Line key={km} cells={[km, kmh.toFixed(1), time, gain || '—', pulse]} />;
        })}
      </View>
      {splits.some(hasStood) ? <Txt kind="note">{STOOD} — сколько минут стояли на этом километре</Txt> : null}
    </Column>
  );
});

const Line = ({ cells, color }: { cells: ReactNode[]; color?: string }) => (
  <Row gap={4} style={styles.line}>
    {cells.map((cell, i) => (
      <Txt key={i} kind="bodySm" color={color} lines={1} style={[T.text.num, { flex: WIDTHS[i] }]}>
        {cell}
      </Txt>
    ))}
  </Row>
);

const styles = StyleSheet.create({
  line: { paddingVertical: 5, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: C.brd },
});

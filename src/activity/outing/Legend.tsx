import { type ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type LegendProps = {
  entries: readonly { color: string; label: string; thin?: boolean }[];
  /** After the last entry. */
  children?: ReactNode;
  style?: ViewProps['style'];
};

/** What the colours stand for. */
export const Legend = ({ entries, children, style }: LegendProps) => (
  <Row wrap gap={8} style={[styles.legend, style]}>
    {entries.map(({ color, label, thin }) => (
      <Row key={label} gap={3}>
        <View style={[styles.swatch, thin && styles.thin, { backgroundColor: color }]} />
        <Txt kind="micro" weight="600" color={C.mu}>
          {label}
        </Txt>
      </Row>
    ))}
    {children}
  </Row>
);

const styles = StyleSheet.create({
  legend: { rowGap: 4 },
  swatch: { width: 10, height: 5, borderRadius: 2 },
  thin: { height: 2 },
});

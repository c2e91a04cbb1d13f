import { type ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { InRow, isRow } from '@/platform/screen/inRow';

import { C, T } from './theme';
import { Txt } from './Txt';

type StackProps = ViewProps & { gap?: number; grow?: boolean };

/** Side by side, centred on one line. */
export const Row = ({ gap = 8, grow, wrap, style, ...view }: StackProps & { wrap?: boolean }) => (
  <InRow value={true}>
    <View {...view} style={[styles.row, { gap }, grow && styles.grow, wrap && styles.wrap, style]} />
  </InRow>
);

/** One below the other. */
export const Column = ({ gap = 8, grow, style, ...view }: StackProps) => (
  <InRow value={isRow(style)}>
    <View {...view} style={[{ gap }, grow && styles.grow, style]} />
  </InRow>
);

/** A plain surface. `flush` is for rows that bring their own padding. */
export const Panel = ({ gap = 10, flush, grow, style, ...view }: StackProps & { flush?: boolean }) => (
  <InRow value={isRow(style)}>
    <View {...view} style={[styles.panel, !flush && { padding: 14, gap }, grow && styles.grow, style]} />
  </InRow>
);

export const SectionTitle = ({ children, right }: { children: string; right?: ReactNode }) => (
  <Row style={styles.section}>
    <Txt role="heading" kind="label" color={C.mu} grow>
      {children}
    </Txt>
    {right}
  </Row>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  wrap: { flexWrap: 'wrap' },
  grow: { flex: 1, minWidth: 0 },
  panel: {
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
    overflow: 'hidden',
  },
  section: { marginTop: 10, paddingHorizontal: 2 },
});

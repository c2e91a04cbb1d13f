/*
 * Small pieces that the map's sheets are put together from: a heading with marks, a strip of
 * figures, a closing note and a row of icon buttons. They hold no state; what they show and what a
 * press does come from the sheet that uses them.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { type Metric, MetricStrip } from '@/ui/lux/MetricStrip';
import { SheetHeading } from '@/ui/sheets/SheetHeading';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Labelled } from './facts';

/** Its children are marks behind the title. */
export const Head = ({ title, sub, children }: { title: string; sub?: string; children?: ReactNode }) => (
  <Column gap={4}>
    <Row wrap gap={0}>
      <SheetHeading style={styles.title}>{title}</SheetHeading>
      <Row gap={6}>{children}</Row>
    </Row>
    {sub ? (
      <Txt kind="bodySm" color={C.mu}>
        {sub}
      </Txt>
    ) : null}
  </Column>
);

/**
 * An empty list draws nothing at all, since the strip's padding and background would otherwise
 * leave a bare plate.
 */
export const Facts = ({ items }: { items: readonly Metric[] }) =>
  items.length ? <MetricStrip items={items} style={styles.facts} /> : null;

export const Footnote = ({ children }: { children: string }) => (
  <Txt kind="note" center>
    {children}
  </Txt>
);

/** One of up to three in a row: the icon stands above, so that the label has the whole width. */
export const SmallButton = ({ label, icon, onPress }: Labelled & { onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.small, pressed && styles.pressed]}
  >
    <Icon name={icon} size={19} color={C.accTxt} />
    <Txt kind="caption" center maxFontSizeMultiplier={1.3}>
      {label}
    </Txt>
  </Pressable>
);

/**
 * The row stretches its children, so when one label wraps to two lines the neighbouring buttons
 * grow to the same height.
 */
export const SmallButtons = ({ children }: { children: ReactNode }) => (
  <Row style={styles.row}>{children}</Row>
);

/**
 * A long title shrinks and wraps instead of pushing past the edge, and its right margin parts it
 * from the marks, as the row around them has no gap. In `small`, `flex: 1` shares the width
 * equally.
 */
const styles = StyleSheet.create({
  title: { ...T.text.title, color: C.text, flexShrink: 1, marginRight: 8 },
  facts: { paddingVertical: 10, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  row: { alignItems: 'stretch' },
  small: {
    flex: 1,
    minHeight: 58,
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 4,
    paddingVertical: 9,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
  },
  pressed: { opacity: 0.75 },
});

import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { medalOf, placeInk } from './times';

// What the leaderboard and the results table draw alike.

export function PlaceBox({ place }: { place?: number | null }) {
  const medal = medalOf(place);
  return (
    <Column style={[styles.place, medal ? { borderColor: medal, backgroundColor: medal + '22' } : null]}>
      <Txt kind="caption" weight="800" color={placeInk(place)} maxFontSizeMultiplier={1.2}>
        {place ?? '—'}
      </Txt>
    </Column>
  );
}

export const PenaltyFlag = () => <Icon name="flag" size={12} color={readable(C.gold)} label="Есть штраф" />;

/** The columns right of the name: head → width. */
type Columns = Record<string, number>;
export const FINAL_COLUMNS = { Время: 68, 'Отст.': 50 };
export const LIVE_COLUMNS = { Круг: 50, Время: 76 };

type ClassHeadProps = { title: string; color: string; counts: string; columns: Columns };

export const ClassHead = ({ title, color, counts, columns }: ClassHeadProps) => (
  <Column gap={8} style={styles.head}>
    <Row>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <Txt role="heading" kind="h2" weight="800" color={readable(color)} lines={1} grow>
        {title}
      </Txt>
      <Txt kind="caption" color={C.mu2}>
        {counts}
      </Txt>
    </Row>
    <Row>
      <ColumnHead width={28} align="center">
        №
      </ColumnHead>
      <ColumnHead>Участник</ColumnHead>
      {Object.entries(columns).map(([name, width]) => (
        <ColumnHead key={name} width={width} align="right">
          {name}
        </ColumnHead>
      ))}
    </Row>
  </Column>
);

type ColumnHeadProps = { width?: number; align?: 'center' | 'right'; children: string };

const ColumnHead = ({ width, align, children }: ColumnHeadProps) => (
  <Txt
    kind="label"
    color={C.mu2}
    grow={!width}
    lines={1}
    maxFontSizeMultiplier={1.2}
    style={{ width, textAlign: align, fontSize: 10 }}
  >
    {children}
  </Txt>
);

type FigureProps = { width: number; color?: string; small?: boolean; children: string; below?: ReactNode };

/** A cell at a row's right end. */
export const Figure = ({ width, color = C.text, small, children, below }: FigureProps) => (
  <Column gap={0} style={{ width, alignItems: 'flex-end' }}>
    <Txt
      kind={small ? 'caption' : 'body'}
      weight={small ? '600' : '800'}
      color={readable(color)}
      lines={1}
      adjustsFontSizeToFit
      maxFontSizeMultiplier={1.2}
      style={T.text.num}
    >
      {children}
    </Txt>
    {below}
  </Column>
);

export const standing = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 7,
    borderTopWidth: 1,
    borderTopColor: C.brd,
  },
});

const styles = StyleSheet.create({
  place: {
    width: 28,
    height: 28,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd,
    alignItems: 'center',
    justifyContent: 'center',
  },
  head: { paddingHorizontal: 12, paddingTop: 14, paddingBottom: 6 },
  bar: { width: 4, height: 18, borderRadius: 2 },
});

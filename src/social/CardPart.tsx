import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { C, T } from '@/ui/theme';

/** A row of a card, and where it stands there. */
export type CardLine<Item> = { item: Item; place: number; isLast: boolean };

/** The rows make one card between them, though a list draws only those in sight. */
export const cardLines = <Item,>(items: readonly Item[]): CardLine<Item>[] =>
  items.map((item, i) => ({ item, place: i + 1, isLast: i === items.length - 1 }));

type CardPartProps = Omit<CardLine<unknown>, 'item'> & { children: ReactNode };

export const CardPart = ({ place, isLast, children }: CardPartProps) => (
  <View style={[styles.part, place === 1 && styles.first, isLast && styles.last]}>{children}</View>
);

const styles = StyleSheet.create({
  part: { overflow: 'hidden', borderWidth: 1, borderTopWidth: 0, borderColor: C.brd, backgroundColor: C.bg2 },
  first: { borderTopWidth: 1, borderTopLeftRadius: T.radius.lg, borderTopRightRadius: T.radius.lg },
  last: { borderBottomLeftRadius: T.radius.lg, borderBottomRightRadius: T.radius.lg },
});

import { type ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Toggle } from '@/ui/controls/Toggle';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

// The small views that most screens of a community share.

export const Chevron = () => <Icon name="chevron-forward" size={16} color={C.mu2} />;

/** Two short lines in a tinted square: a day over its month. */
export const DateTile = ({ top, bottom, color }: { top: string; bottom: string; color: string }) => (
  <Column gap={0} style={[styles.date, { backgroundColor: color + '1a' }]}>
    <Txt kind="h1" color={readable(color)} lines={1} maxFontSizeMultiplier={1.2}>
      {top}
    </Txt>
    <Txt kind="micro" color={C.mu} lines={1} maxFontSizeMultiplier={1.2}>
      {bottom}
    </Txt>
  </Column>
);

/** Tiles that scroll sideways, from one edge of the screen to the other. */
export const Strip = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    style={styles.strip}
    contentContainerStyle={styles.tiles}
  >
    {children}
  </ScrollView>
);

type SwitchLineProps = Pick<ListRowProps, 'title' | 'sub' | 'icon' | 'divided'> & {
  on: boolean;
  onFlip: () => void;
};

/** A switch whose whole row can be pressed. */
export const SwitchLine = ({ on, onFlip, ...row }: SwitchLineProps) => (
  <ListRow
    {...row}
    color={on ? C.acc : C.mu2}
    onPress={onFlip}
    actions={<Toggle label={row.title} value={on} onChange={onFlip} />}
  />
);

type AnswerProps = {
  /** What a screen reader says of the two buttons. */
  accept: string;
  decline: string;
  busy?: boolean;
  onAccept: () => void;
  onDecline: () => void;
};

export const AnswerButtons = ({ accept, decline, busy, onAccept, onDecline }: AnswerProps) => (
  <>
    <Button small label="Принять" spoken={accept} disabled={busy} onPress={onAccept} />
    <IconButton icon="close" label={decline} size={36} color={C.mu} disabled={busy} onPress={onDecline} />
  </>
);

const styles = StyleSheet.create({
  date: {
    minWidth: 48,
    maxWidth: 110,
    height: 48,
    paddingHorizontal: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
  },
  strip: { flexGrow: 0, marginHorizontal: -16 },
  tiles: { gap: 10, paddingHorizontal: 16, paddingTop: 6 },
});

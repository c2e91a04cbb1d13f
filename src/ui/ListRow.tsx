import { type ReactNode } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Icon, type IconName } from './Icon';
import { Column, Row } from './layout';
import { C, ink } from './theme';
import { Txt } from './Txt';

export const IconTile = ({
  icon,
  color = C.mu,
  size = 36,
}: {
  icon: IconName;
  color?: string;
  size?: number;
}) => (
  <View
    style={[
      styles.tile,
      { width: size, height: size, borderRadius: size * 0.28, backgroundColor: color + '1a' },
    ]}
  >
    <Icon name={icon} size={Math.round(size / 2)} color={color} />
  </View>
);

export type ListRowProps = {
  title: string;
  sub?: string | null;
  /** In a tile of `color`. */
  icon?: IconName;
  color?: string;
  titleColor?: string;
  /** In place of the icon: an avatar, a logo. */
  left?: ReactNode;
  /** Right behind the title: a mark, a pill. */
  beside?: ReactNode;
  /** In place of the arrow. */
  right?: ReactNode;
  /** Buttons or a switch of its own at the right end, outside what is pressed; below it, where letters are large. */
  actions?: ReactNode;
  onPress?: () => void;
  /** What a screen reader says in place of the texts. */
  spoken?: string;
  disabled?: boolean;
  /** For one of a choice. */
  selected?: boolean;
  /** A line above it: for all but the first row of a panel. */
  divided?: boolean;
  /** Title and text are cut to one line each. */
  oneLine?: boolean;
  children?: ReactNode;
};

/** Beside something narrower than this, long names break in the middle. */
const NAME_ROOM = 170;

/** One line of a list or a menu. With `onPress` it is a button, and has an arrow. */
export function ListRow({
  title,
  sub,
  icon,
  color,
  titleColor,
  left,
  beside,
  right,
  actions,
  onPress,
  spoken,
  disabled,
  selected,
  divided,
  oneLine,
  children,
}: ListRowProps) {
  const content = (
    <>
      {left ?? (icon ? <IconTile icon={icon} color={color} /> : null)}
      <Column grow gap={2}>
        <Row gap={6} wrap={!oneLine}>
          <Txt kind="h2" color={titleColor} lines={oneLine ? 1 : 3}>
            {title}
          </Txt>
          {beside}
        </Row>
        {sub ? (
          <Txt kind="note" lines={oneLine ? 1 : undefined}>
            {sub}
          </Txt>
        ) : null}
        {children}
      </Column>
      {right === undefined && onPress && !actions ? (
        <Icon name="chevron-forward" size={16} color={C.mu2} />
      ) : (
        right
      )}
    </>
  );
  const room = actions
    ? { flexGrow: 999, flexShrink: 1, flexBasis: NAME_ROOM * PixelRatio.getFontScale() }
    : styles.alone;
  return (
    <View style={[styles.row, divided && styles.divided]}>
      {onPress ? (
        <Pressable
          role="button"
          aria-label={spoken}
          aria-selected={selected}
          disabled={disabled}
          onPress={onPress}
          style={({ pressed }) => [styles.main, room, pressed && styles.pressed, disabled && styles.off]}
        >
          {content}
        </Pressable>
      ) : (
        <Row accessible={Boolean(spoken)} aria-label={spoken} style={[styles.main, room]}>
          {content}
        </Row>
      )}
      {actions ? <Row style={styles.actions}>{actions}</Row> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  alone: { flex: 1 },
  main: {
    minWidth: 0,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  actions: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
    paddingRight: 12,
    paddingVertical: 6,
  },
  pressed: { backgroundColor: ink(0.05) },
  off: { opacity: 0.5 },
  tile: { alignItems: 'center', justifyContent: 'center' },
});

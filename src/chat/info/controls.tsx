/*
 * Holds the stateless parts that the tops of direct and group chats are built from: a settings
 * row, a quick tile and a portrait. They only draw what they are given and pass presses on.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type Control = { icon: IconName; label: string; onPress: () => void; danger?: boolean };

/**
 * `danger` removes the whole right side, so a value or a spinner wouldn't be seen there, though a
 * value would still be spoken. `busy` only puts a spinner in place of the arrow and doesn't stop
 * presses: the caller has to ignore those itself.
 */
export const SettingRow = ({
  icon,
  label,
  value,
  onPress,
  danger,
  divided,
  busy,
}: Control & { value?: string; divided?: boolean; busy?: boolean }) => (
  <ListRow
    onPress={onPress}
    divided={divided}
    title={label}
    titleColor={danger ? C.red : undefined}
    spoken={value ? `${label}: ${value}` : label}
    left={<Icon name={icon} size={20} color={danger ? C.red : C.accTxt} />}
    right={
      danger ? null : (
        <Row gap={4} style={styles.value}>
          <Txt kind="bodySm" color={C.mu} lines={1}>
            {value}
          </Txt>
          {busy ? <Spinner size={16} /> : <Icon name="chevron-forward" size={16} color={C.mu2} />}
        </Row>
      )
    }
  />
);

/** One of the equal tiles below the chat's name. */
export function Quick({ icon, label, onPress, danger, on }: Control & { on?: boolean | null }) {
  // `danger` comes before `on`. A tile that is `on` turns dimmer, not brighter, which suits its
  // use for a muted chat.
  const color = danger ? C.red : on ? C.mu2 : C.text;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.quick, pressed && styles.pressed]}
    >
      <Icon name={icon} size={21} color={color} />
      <Txt kind="caption" color={color} lines={1} maxFontSizeMultiplier={1.2}>
        {label}
      </Txt>
    </Pressable>
  );
}

type PortraitProps = {
  title?: string | null;
  line?: string | null;
  /**
   * Colours `line` and has no effect without one.
   */
  isLive?: boolean | null;
  children: ReactNode;
};

/** A chat's picture, with its name and one more line below. */
export const Portrait = ({ title, line, isLive, children }: PortraitProps) => (
  <Column gap={3} style={styles.portrait}>
    {children}
    <Txt role="heading" kind="title" center lines={2} style={styles.title}>
      {title}
    </Txt>
    {line ? (
      <Txt kind="bodySm" center color={isLive ? C.accTxt : C.mu}>
        {line}
      </Txt>
    ) : null}
  </Column>
);

/**
 * The size that callers give to the picture inside `Portrait`, which doesn't size its children
 * itself. The veil over a group's icon takes its corners from it too.
 */
export const PORTRAIT_SIZE = 96;

/**
 * `flex: 1` makes the quick tiles equally wide however many stand in the row. A setting's value
 * gets at most half of the width, so a long one is cut to a line and leaves room for the label.
 */
const styles = StyleSheet.create({
  value: { maxWidth: '50%' },
  quick: {
    flex: 1,
    minHeight: 62,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.7 },
  portrait: { alignItems: 'center', marginBottom: 4 },
  title: { marginTop: 9 },
});

/*
 * Draws a request's choices as rows, with a cancel button below. A press goes to the host through
 * `run`, and the host answers with `busy`; the sheet itself remembers only which item was pressed.
 * From the two together it knows which row is at work and which merely wait.
 */
import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { own } from '@/core/ownKey';
import { Pressable } from '@/platform/screen/Pressable';
import { Spinner } from '@/ui/Spinner';

import { Icon } from '../Icon';
import { C, ink, T } from '../theme';
import { type DialogProps } from './ConfirmSheet';
import { CancelButton } from './parts';
import { type ActionItem, type ActionsRequest } from './requests';
import { SheetHeading } from './SheetHeading';

/**
 * Each has to be a colour in the form #rrggbb: `Row` appends "1f" to it, an alpha of 31 out of 255
 * or about 12%, for the ground behind the icon.
 */
const INKS = { default: C.text, accent: C.accTxt, danger: C.red };

export function ActionsSheet({ request, busy, run, dismiss }: DialogProps<ActionsRequest>) {
  // A subtitle with a line break in it is shown whole; any other is cut after five lines.
  const { title, subtitle, items, cancelLabel } = request;
  // Not cleared when the work ends, since it counts only while `busy` is true. Items are compared
  // by identity, so two with the same label are still told apart.
  const [pressed, setPressed] = useState<ActionItem | null>(null);
  return (
    <>
      {title ? <SheetHeading style={[T.text.h1, styles.title]}>{title}</SheetHeading> : null}
      {subtitle ? (
        <Text
          numberOfLines={subtitle.includes('\n') ? undefined : 5}
          style={[T.text.caption, styles.subtitle]}
        >
          {subtitle}
        </Text>
      ) : null}
      <View style={styles.rows}>
        {items.map((item, place) => (
          <Row
            key={place}
            item={item}
            first={place === 0}
            busy={busy}
            works={busy && pressed === item}
            onPress={() => {
              // Bypasses `run`, so such an item starts no busy state and the other rows stay open
              // to presses.
              if (item.stays) return void item.onPress?.();
              setPressed(item);
              run(item.onPress);
            }}
          />
        ))}
      </View>
      <CancelButton label={cancelLabel} busy={busy} onPress={dismiss} />
    </>
  );
}

type RowProps = { item: ActionItem; first: boolean; busy: boolean; works: boolean; onPress: () => void };

/**
 * While work runs no row takes a press, but only the waiting ones fade: with the second of three
 * pressed, the first and third drop to an opacity of 0.45 and the second keeps its full colour
 * beside a spinner.
 */
function Row({ item, first, busy, works, onPress }: RowProps) {
  const { label, sub, icon, image, tone = 'default', disabled = false } = item;
  // A tone without an entry in `INKS` gets the default colour.
  const color = own(INKS, tone) ?? INKS.default;
  return (
    <Pressable
      role="button"
      aria-busy={works}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        !first && styles.divided,
        pressed && styles.pressed,
        (disabled || (busy && !works)) && styles.disabled,
      ]}
    >
      {image ? (
        <Image source={image} style={styles.lead} />
      ) : icon ? (
        <View style={[styles.lead, { backgroundColor: color + '1f' }]}>
          <Icon name={icon} size={17} color={color} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <Text numberOfLines={2} style={[T.text.h2, { color }]}>
          {label}
        </Text>
        {sub ? (
          <Text numberOfLines={2} style={[T.text.caption, { color: C.mu2 }]}>
            {sub}
          </Text>
        ) : null}
      </View>
      {works ? <Spinner color={color} /> : null}
    </Pressable>
  );
}

/**
 * The rows' hidden overflow keeps the tint of a pressed first or last row inside the rounded
 * corners.
 */
const styles = StyleSheet.create({
  title: { color: C.text, textAlign: 'center' },
  subtitle: { marginTop: 4, color: C.mu2, textAlign: 'center' },
  rows: { marginTop: 16, borderRadius: T.radius.lg, overflow: 'hidden', backgroundColor: C.bg3 },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  pressed: { backgroundColor: ink(0.06) },
  disabled: { opacity: 0.45 },
  lead: { width: 34, height: 34, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});

/*
 * Draws two pickers from a list of items: chips, for a single choice or several, and a checklist
 * of full rows. Neither holds a selection of its own: the owner passes `value`, a press reports
 * the next value through `onChange`, and the new look comes with the owner's next render. Lists of
 * keys are changed through `toggled`, which builds a new array and leaves the owner's untouched.
 * The second argument of `onChange` names the pressed key, whether it was added or taken out.
 */
import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { C, readable } from '@/ui/theme';

import { fk } from './styles';

/** Chosen keys stand in the order in which they were chosen. */
const toggled = (keys: readonly string[], key: string): string[] =>
  keys.includes(key) ? keys.filter((chosen) => chosen !== key) : [...keys, key];

/**
 * `color` replaces the shared accent for this chip. Two hex digits are appended to it for the fill
 * of a chosen chip, so it has to be written as `#rrggbb`. `spoken` is read out in place of
 * `label`.
 */
export type ChipItem = { key: string; label: string; color?: string; icon?: IconName; spoken?: string };

type ChipsLook = {
  items: readonly ChipItem[];
  accent?: string;
  /** The chips share one row between them. */
  fill?: boolean;
  /** A list to tick off: each chip is a checkbox, and a chosen one has a check mark. */
  ticks?: boolean;
  /** Each chip is a radio button. */
  radio?: boolean;
  /** After the last chip. */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
};
/**
 * `multi` decides the type of both `value` and `onChange`. With a single choice, null or a missing
 * value matches no key, so no chip is on.
 */
type OneChip = { multi?: false; value?: string | null; onChange: (key: string, tapped: string) => void };
type ManyChips = {
  multi: true;
  value?: readonly string[] | null;
  onChange: (keys: string[], tapped: string) => void;
};

export function Chips(props: ChipsLook & (OneChip | ManyChips)) {
  const { items, accent = C.acc, fill, ticks, radio, right, style } = props;
  // A stored record may hold a text where a list is expected: it is no list of keys.
  const chosen: readonly string[] = Array.isArray(props.value) ? props.value : [];
  // Asks `props.multi` rather than a destructured copy: the check on `props` is what narrows
  // `props.value` here and `props.onChange` in `tap`.
  const isOn = (key: string) => (props.multi ? chosen.includes(key) : props.value === key);
  // A single choice reports the pressed key even if it is on already, so a press cannot switch it
  // off. With several, pressing `a` when `a` and `b` are chosen reports `b` alone.
  const tap = (key: string) =>
    props.multi ? props.onChange(toggled(chosen, key), key) : props.onChange(key, key);
  return (
    <View style={[fk.chips, style]}>
      {items.map(({ key, label, icon, color = accent, spoken = label }) => (
        <Pressable
          key={key}
          aria-label={spoken}
          {...(ticks || radio
            ? { role: ticks ? 'checkbox' : 'radio', 'aria-checked': isOn(key) }
            : { role: 'button', 'aria-selected': isOn(key) })}
          hitSlop={3}
          onPress={() => tap(key)}
          style={({ pressed }) => [
            fk.chip,
            styles.chip,
            fill && styles.fill,
            isOn(key) && { borderColor: color, backgroundColor: color + '1a' },
            pressed && { opacity: 0.8 },
          ]}
        >
          {ticks && isOn(key) ? <Icon name="checkmark" size={14} color={readable(color)} /> : null}
          {icon ? <Icon name={icon} size={14} color={isOn(key) ? readable(color) : C.mu2} /> : null}
          <Text
            numberOfLines={ticks ? 1 : undefined}
            style={[fk.chipTxt, styles.label, isOn(key) && { color: readable(color) }]}
          >
            {label}
          </Text>
        </Pressable>
      ))}
      {right}
    </View>
  );
}

type DocChecklistProps = {
  items: readonly { type: string; label: string; icon: IconName }[];
  value?: readonly string[];
  onChange: (types: string[], tapped: string) => void;
  accent?: string;
};

/** What a participant must bring along: one row each. */
export const DocChecklist = ({ items, value = [], onChange, accent = C.acc }: DocChecklistProps) =>
  items.map(({ type, label, icon }) => {
    const on = value.includes(type);
    return (
      <Pressable
        key={type}
        role="button"
        aria-label={label}
        aria-selected={on}
        onPress={() => onChange(toggled(value, type), type)}
        style={[fk.docRow, on && { borderColor: accent + '55', backgroundColor: accent + '0d' }]}
      >
        <Icon name={icon} size={17} color={on ? accent : C.mu} />
        <Text style={[fk.docTxt, on && { color: C.text }]}>{label}</Text>
        <Icon name={on ? 'checkmark-circle' : 'ellipse-outline'} size={20} color={on ? accent : C.mu2} />
      </Pressable>
    );
  });

/**
 * `maxWidth` together with the label's `flexShrink` keeps a long label inside its chip. `fill`
 * gives the chips equal shares of the row, whatever the length of their labels.
 */
const styles = StyleSheet.create({
  chip: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 },
  fill: { flex: 1, alignSelf: 'stretch', minHeight: 44, paddingHorizontal: 6 },
  label: { flexShrink: 1, textAlign: 'center' },
});

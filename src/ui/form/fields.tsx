/*
 * Offers the rows a form is built from: labelled text inputs, a row that opens a picker, a line
 * that adds something and a switch. `Field` sets a label above and an error below whatever it is
 * given, and `TextField` is that wrapper around a text input. None of them keeps state: values and
 * errors come in as props, and presses and changes go out through callbacks.
 */
import { type ReactNode, type Ref } from 'react';
import {
  type StyleProp,
  Text,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Toggle } from '@/ui/controls/Toggle';
import { Icon, type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { fk } from './styles';

export const Label = ({ children, style }: { children: ReactNode; style?: StyleProp<TextStyle> }) => (
  <Text style={[fk.label, style]}>{children}</Text>
);

/**
 * Null, undefined and an empty text draw nothing, so a caller can pass its error on unchecked.
 * `accessible` joins the icon and the text into one element for a screen reader.
 */
export const FieldError = ({ text }: { text?: string | null }) =>
  text ? (
    <View accessible role="alert" aria-live="polite" aria-label={text} style={fk.errRow}>
      <Icon name="alert-circle" size={13} color={C.red} />
      <Text style={fk.errTxt}>{text}</Text>
    </View>
  ) : null;

type FieldProps = {
  label?: string;
  error?: string | null;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export const Field = ({ label, error, style, children }: FieldProps) => (
  <View style={style}>
    {label ? <Label>{label}</Label> : null}
    {children}
    <FieldError text={error} />
  </View>
);

/**
 * `style` is taken out of the input's own props because it goes to the container here; the input
 * is styled through `inputStyle`.
 */
type TextFieldProps = Omit<TextInputProps, 'style'> & {
  label?: string;
  error?: string | null;
  /** Of the container. */
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  small?: boolean;
  ref?: Ref<TextInput>;
};

/**
 * The rest of the props is spread after the label and the placeholder colour, so a caller can
 * override both. `inputStyle` stands last and wins over the size and the error border.
 */
export const TextField = ({ label, error, style, inputStyle, small, ...input }: TextFieldProps) => (
  <Field label={label} error={error} style={style}>
    <AppTextInput
      aria-label={label}
      placeholderTextColor={C.mu2}
      {...input}
      style={[small ? fk.inpSm : fk.inp, error ? fk.inpErr : null, inputStyle]}
    />
  </Field>
);

type ValueRowProps = {
  /**
   * Null and an empty text both count as nothing chosen: the placeholder is shown in its own
   * style, and no value is read out.
   */
  value?: string | null;
  placeholder: string;
  icon: IconName;
  onPress: () => void;
  accessibilityLabel?: string;
  /**
   * Only switches the error border on, which is why `true` is enough. The message itself needs a
   * `Field` around the row.
   */
  error?: string | boolean | null;
};

/** Looks like an input and opens a picker. */
export const ValueRow = ({ value, placeholder, icon, onPress, accessibilityLabel, error }: ValueRowProps) => (
  <Pressable
    role="button"
    aria-label={accessibilityLabel ?? placeholder}
    aria-valuetext={value || undefined}
    onPress={onPress}
    style={[fk.inp, fk.rowBetween, error ? fk.inpErr : null]}
  >
    <Text numberOfLines={1} style={value ? fk.valTxt : fk.placeholder}>
      {value || placeholder}
    </Text>
    <Icon name={icon} size={16} color={C.mu} />
  </Pressable>
);

export const AddLine = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} hitSlop={10} onPress={onPress} style={fk.addLine}>
    <Icon name="add" size={15} color={C.mu} />
    <Text style={fk.addLineTxt}>{label}</Text>
  </Pressable>
);

type SwitchRowProps = {
  title: string;
  sub?: string;
  value: boolean;
  onChange: (on: boolean) => void;
  accent?: string;
  /** Between the text and the switch: the share in per cent while the switch is on. */
  children?: ReactNode;
};

/**
 * Only the switch reacts to a press, not the text beside it. `title` is also handed to it as its
 * label.
 */
export const SwitchRow = ({ title, sub, value, onChange, accent = C.acc, children }: SwitchRowProps) => (
  <View style={fk.switchRow}>
    <View style={{ flex: 1 }}>
      <Text style={fk.switchTxt}>{title}</Text>
      {sub ? <Text style={fk.switchSub}>{sub}</Text> : null}
    </View>
    {children}
    <Toggle label={title} value={value} onChange={onChange} color={accent} />
  </View>
);

export const Row2 = ({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) => (
  <View style={[fk.row2, style]}>{children}</View>
);

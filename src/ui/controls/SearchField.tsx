/*
 * Frames a text input with a search icon, a spinner while `busy`, a clear button and room for one
 * more button at the end. The text belongs to the owner: typing and clearing both go out through
 * `onChangeText`, and the clear button shows only while `value` is not empty.
 */
import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextInputProps, View, type ViewStyle } from 'react-native';

import { AppTextInput } from '../AppTextInput';
import { Icon } from '../Icon';
import { Spinner } from '../Spinner';
import { C, T } from '../theme';
import { IconButton } from './IconButton';

/**
 * The input's own `style` is left out, because `style` here goes to the frame.
 */
type SearchFieldProps = Omit<TextInputProps, 'style'> & {
  value: string;
  onChangeText: (text: string) => void;
  placeholder: string;
  /** The search is under way. */
  busy?: boolean;
  clearLabel?: string;
  /** A button at the field's end. */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/**
 * The caller's input props are spread after the defaults, so they can replace the label, the
 * return key or autocorrect. The inner style comes after the spread and cannot be replaced.
 */
export const SearchField = ({ busy, clearLabel = 'Очистить', right, style, ...input }: SearchFieldProps) => (
  <View style={[styles.field, style]}>
    <Icon name="search" size={17} color={C.mu2} />
    <AppTextInput
      aria-label={input.placeholder}
      placeholderTextColor={C.mu2}
      autoCorrect={false}
      returnKeyType="search"
      {...input}
      style={styles.input}
    />
    {busy ? <Spinner /> : null}
    {input.value ? (
      <IconButton
        bare
        icon="close-circle"
        label={clearLabel}
        size={36}
        color={C.mu2}
        onPress={() => input.onChangeText('')}
      />
    ) : null}
    {right}
  </View>
);

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 12,
    paddingRight: 4,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: 44,
    padding: 0,
    fontSize: 15,
    color: C.text,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});

import { type ReactNode } from 'react';
import { type TextInputProps, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { FieldError } from '@/ui/form';
import { Icon, type IconName } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { field } from '../card/fieldStyles';
import { SaveState } from '../card/SaveState';
import { type FieldSave } from './useFieldSave';

type FieldTextProps = { label: string; value: string; emptyLabel: string };

/** A value under its label, or the call to give one. */
export const FieldText = ({ label, value, emptyLabel }: FieldTextProps) =>
  value ? (
    <Column grow gap={2}>
      <Txt kind="caption" color={C.mu2}>
        {label}
      </Txt>
      <Txt kind="h2" lines={1}>
        {value}
      </Txt>
    </Column>
  ) : (
    <Txt weight="600" color={C.accTxt} grow>
      {emptyLabel}
    </Txt>
  );

type InlineFieldProps = FieldTextProps &
  Pick<TextInputProps, 'placeholder' | 'keyboardType'> & {
    icon: IconName;
    edit: FieldSave;
    children?: ReactNode;
  };

export function InlineField({ icon, edit, placeholder, keyboardType, children, ...text }: InlineFieldProps) {
  const glyph = <Icon name={icon} size={18} color={C.mu} />;
  return (
    <View style={field.divided}>
      {edit.editing ? (
        <View style={field.row}>
          {glyph}
          <Column grow gap={2}>
            <Txt kind="caption" color={C.mu2}>
              {text.label}
            </Txt>
            <AppTextInput
              {...edit.input}
              aria-label={text.label}
              placeholder={placeholder}
              placeholderTextColor={C.mu2}
              keyboardType={keyboardType}
              autoCapitalize={keyboardType === 'email-address' ? 'none' : 'sentences'}
              submitBehavior="submit" // the keyboard stays for a text that is refused
              style={[field.input, edit.error ? field.wrong : null]}
            />
          </Column>
        </View>
      ) : (
        <Pressable
          role="button"
          onPress={edit.start}
          style={({ pressed }) => [field.row, pressed && field.pressed]}
        >
          {glyph}
          <FieldText {...text} />
          <SaveState state={edit.state}>
            <Icon name="chevron-forward" size={16} color={C.mu2} />
          </SaveState>
        </Pressable>
      )}
      {edit.error ? (
        <View style={{ paddingLeft: 46, paddingRight: 16, paddingTop: 6 }}>
          <FieldError text={edit.error} />
        </View>
      ) : null}
      {children}
    </View>
  );
}

import { type ComponentProps, type Ref, useState } from 'react';
import { type StyleProp, type TextInput, type TextStyle, View, type ViewStyle } from 'react-native';

import { growing } from '@/platform/screen/growing';
import { AppTextInput } from '@/ui/AppTextInput';
import { C } from '@/ui/theme';

import { AddLine, Label } from './fields';
import { fk } from './styles';

type GrowInputProps = ComponentProps<typeof AppTextInput> & {
  minHeight?: number;
  maxHeight?: number;
  ref?: Ref<TextInput>;
};

/** Several lines, as high as its text needs. */
export const GrowInput = ({ style, minHeight = 90, maxHeight = 440, ...input }: GrowInputProps) => (
  <AppTextInput
    multiline
    placeholderTextColor={C.mu2}
    {...input}
    style={[{ textAlignVertical: 'top' }, style, growing, { height: 'auto', minHeight, maxHeight }]}
  />
);

type DescriptionFieldProps = {
  label?: string;
  value: string;
  onChangeText: (text: string) => void;
  show: boolean;
  setShow: (show: boolean) => void;
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
};

/** Only an offer until the rider wants to write something. */
export function DescriptionField(props: DescriptionFieldProps) {
  const { label = 'Описание', show, setShow, labelStyle, style, ...input } = props;
  const [wasOffer] = useState(!show); // a text that is there already must not raise the keyboard over its form
  if (!show) return <AddLine label="Добавить описание" onPress={() => setShow(true)} />;
  return (
    <View style={style}>
      <Label style={labelStyle}>{label}</Label>
      <GrowInput autoFocus={wasOffer} aria-label={label} style={fk.inp} {...input} />
    </View>
  );
}

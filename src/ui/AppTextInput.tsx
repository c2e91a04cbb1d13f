import { type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

import { C } from './theme';

/** Every text field of the app: what all of them share is decided here. */
export const AppTextInput = ({ style, ...props }: TextInputProps & { ref?: Ref<TextInput> }) => (
  <TextInput
    cursorColor={C.acc}
    selectionColor={C.acc + '55'}
    style={[{ outlineColor: C.acc }, style]}
    {...props}
  />
);

import { type ComponentProps } from 'react';

import { isPhoneLike } from '@/core/text/phone';
import { TextField } from '@/ui/form';

import { usePhoneInput } from './phoneInput';

type PhoneFieldProps = Omit<ComponentProps<typeof TextField>, 'value' | 'onChangeText'> & {
  value: string;
  onChangeText: (shown: string) => void;
  /** Takes an Ostra ID too. */
  orId?: boolean;
};

/** Names a rider by the phone number. What is sent: `fullPhone(value)`, or `phoneOrId(value)`. */
export function PhoneField({ value, onChangeText, orId = false, ...field }: PhoneFieldProps) {
  const input = usePhoneInput(value, onChangeText, orId ? 'phoneOrId' : 'phone');
  return (
    <TextField
      placeholder={orId ? '+7 (900) 123-45-67 или Ostra ID' : '+7 (900) 123-45-67'}
      // Letters while it is empty too: the phone pad has none to begin an ID with.
      keyboardType={!orId || isPhoneLike(value) ? 'phone-pad' : 'default'}
      autoCapitalize="characters"
      autoCorrect={false}
      returnKeyType="done"
      {...field}
      {...input}
    />
  );
}

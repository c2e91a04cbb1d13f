/*
 * Shows a time as a row that opens a picker when pressed. The parent owns the value; only `open`
 * is kept here. A pick goes to `onChange` as text, made from the hour and minute in the device's
 * own time zone, and closing just hides the picker.
 */
import { useState } from 'react';
import { Keyboard, type StyleProp, View, type ViewStyle } from 'react-native';

import { clockText, RuPicker, timeValue } from '@/ui/pickers';

import { Label, ValueRow } from './fields';

type TimeFieldProps = {
  label?: string;
  /** HH:MM on the 24-hour clock, or an empty text. */
  value?: string | null;
  onChange: (time: string) => void;
  accent?: string;
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
};

export function TimeField({ label, value, onChange, accent, placeholder = 'Время', style }: TimeFieldProps) {
  const [open, setOpen] = useState(false);
  // The asterisk at the end stays in the visible label only: 'Начало *' becomes 'Начало' for
  // screen readers and the picker.
  const title = label?.replace(/\s*\*$/, '');
  return (
    <View style={style}>
      {label ? <Label>{label}</Label> : null}
      <ValueRow
        icon="time"
        value={value}
        placeholder={placeholder}
        accessibilityLabel={title}
        onPress={() => {
          Keyboard.dismiss();
          setOpen(true);
        }}
      />
      <RuPicker
        mode="time"
        visible={open}
        label={title}
        value={timeValue(value, new Date())}
        accent={accent}
        onChange={(at) => onChange(clockText({ hour: at.getHours(), minute: at.getMinutes() }))}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}

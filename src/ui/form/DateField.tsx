import { useState } from 'react';
import { Keyboard, type StyleProp, View, type ViewStyle } from 'react-native';

import { fmtDateShort, toDateStr } from '@/core/time/civilDay';
import { type DateValue, RuPicker } from '@/ui/pickers';

import { Label, ValueRow } from './fields';

type DateFieldProps = {
  label?: string;
  /** In place of the label: for a screen reader, and above the picker. */
  spoken?: string;
  pickerTitle?: string;
  /** YYYY-MM-DD, or an empty text. */
  value?: string | null;
  onChange: (day: string, date: Date) => void;
  accent?: string;
  /** Only the red frame: the form puts the message under it. */
  error?: string | boolean | null;
  placeholder?: string;
  format?: (day: string) => string;
  minimumDate?: Date;
  maximumDate?: Date;
  /** Where the picker opens while the field is empty. */
  fallback?: DateValue;
  style?: StyleProp<ViewStyle>;
};

export function DateField(props: DateFieldProps) {
  const { label, value, onChange, accent, error, placeholder = 'Дата', format = fmtDateShort } = props;
  const [open, setOpen] = useState(false);
  const title = label?.replace(/\s*\*$/, '');
  return (
    <View style={props.style}>
      {label ? <Label>{label}</Label> : null}
      <ValueRow
        icon="calendar"
        value={value ? format(value) : null}
        placeholder={placeholder}
        accessibilityLabel={props.spoken ?? title}
        error={error}
        onPress={() => {
          Keyboard.dismiss();
          setOpen(true);
        }}
      />
      <RuPicker
        visible={open}
        label={props.pickerTitle ?? title}
        value={value || props.fallback}
        minimumDate={props.minimumDate}
        maximumDate={props.maximumDate}
        accent={accent}
        onChange={(date) => onChange(toDateStr(date), date)}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}

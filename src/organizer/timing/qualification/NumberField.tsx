import { StyleSheet, type TextInputProps } from 'react-native';

import { AppTextInput } from '@/ui/AppTextInput';
import { fk } from '@/ui/form';
import { C, T } from '@/ui/theme';

/** Laps or minutes, in one row with their button. `label` is only spoken. */
export const NumberField = ({ label, ...input }: TextInputProps & { label: string }) => (
  <AppTextInput
    aria-label={label}
    keyboardType="number-pad"
    placeholderTextColor={C.mu2}
    {...input}
    style={[fk.inp, styles.field]}
  />
);

const styles = StyleSheet.create({
  field: { flex: 1, minWidth: 64, minHeight: 48, marginBottom: 0, borderRadius: T.radius.md, fontSize: 16 },
});

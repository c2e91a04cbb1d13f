import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { C, T } from '@/ui/theme';

import { field } from '../card/fieldStyles';
import { SaveState } from '../card/SaveState';
import { startNumber } from './form';
import { useFieldSave } from './useFieldSave';

const LABEL = 'Стартовый номер';

export function NumberPlate({ value }: { value: string }) {
  const edit = useFieldSave({ field: 'preferredNumber', value, clean: startNumber });
  if (edit.editing) {
    return (
      <View style={[styles.plate, styles.open]}>
        <AppTextInput
          {...edit.input}
          aria-label={LABEL}
          keyboardType="number-pad"
          selectTextOnFocus
          style={[styles.number, styles.input]}
        />
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={LABEL}
      aria-valuetext={value || undefined}
      onPress={edit.start}
      style={({ pressed }) => [styles.plate, !value && styles.empty, pressed && field.pressed]}
    >
      <SaveState state={edit.state}>
        <Text allowFontScaling={false} style={[styles.number, !value && { color: C.mu2 }]}>
          {value ? `#${value}` : '№'}
        </Text>
        <Text allowFontScaling={false} style={styles.caption}>
          {value ? 'СТАРТОВЫЙ' : 'ДОБАВИТЬ'}
        </Text>
      </SaveState>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  plate: {
    width: 68,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.acc + '66',
    backgroundColor: T.color.chipSunk,
  },
  empty: { borderStyle: 'dashed', borderColor: C.mu3, backgroundColor: 'transparent' },
  open: { borderColor: C.acc, backgroundColor: C.inputOn },
  number: { fontSize: 20, fontWeight: '900', color: C.text },
  input: { width: '100%', height: '100%', padding: 0, textAlign: 'center', outlineWidth: 0 },
  caption: { fontSize: 8, fontWeight: '800', letterSpacing: 0.3, color: C.mu },
});

import { ScrollView, StyleSheet } from 'react-native';

import { Chips, Field, fk, Label, TextField } from '@/ui/form';

import { BRANDS_BY_TYPE, makeOf, MODEL_HINTS, OTHER_BRAND } from './makes';
import { type VehicleValues } from './values';

type MakeFieldsProps = {
  values: VehicleValues;
  onChange: (typed: Partial<VehicleValues>) => void;
  brandError?: string;
  /** False for a stored brand that the list lacks: opening the form must not raise the keyboard. */
  focusBrand: boolean;
};

const chip = (name: string) => ({ key: name, label: name });

/** Brand and model: picked from the list of the vehicle's type, or typed. */
export function MakeFields({ values, onChange, brandError, focusBrand }: MakeFieldsProps) {
  const { vehicleType, brand, customBrand, model } = values;
  const models = makeOf(vehicleType, brand)?.models ?? [];
  return (
    <>
      <Field label="Марка" error={brandError} style={styles.brand}>
        <Chips
          multi
          items={BRANDS_BY_TYPE[vehicleType].map(({ name }) => chip(name))}
          value={customBrand ? [brand, OTHER_BRAND] : [brand]}
          onChange={(_, name) =>
            onChange(
              name === OTHER_BRAND ? { customBrand: true, brand: '' } : { customBrand: false, brand: name },
            )
          }
        />
        {customBrand ? (
          <TextField
            aria-label="Марка"
            placeholder="Введите марку"
            autoFocus={focusBrand}
            autoCorrect={false}
            value={brand}
            onChangeText={(text) => onChange({ customBrand: true, brand: text })}
            inputStyle={brandError ? fk.inpErr : null}
          />
        ) : null}
      </Field>

      <Label>Модель</Label>
      {models.length > 0 ? (
        <ScrollView
          key={brand}
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.strip}
        >
          <Chips
            items={models.map(chip)}
            value={model}
            onChange={(name) => onChange({ model: name })}
            style={styles.models}
          />
        </ScrollView>
      ) : null}
      <TextField
        aria-label="Модель"
        placeholder={MODEL_HINTS[vehicleType]}
        autoCorrect={false}
        value={model}
        onChangeText={(text) => onChange({ model: text })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  brand: { marginBottom: 4 },
  strip: { flexGrow: 0, marginHorizontal: -16 },
  models: { flexWrap: 'nowrap', paddingHorizontal: 16 },
});

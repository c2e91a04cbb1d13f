import { useEffect, useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet } from 'react-native';

import { dayKey, fmtDateDots } from '@/core/time/civilDay';
import { Button } from '@/ui/controls/Button';
import { Cta, Label, Row2, TextField, useFormErrors, useKeptForm, useLeaveSheet, ValueRow } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { RuPicker } from '@/ui/pickers';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';

import { type VehiclePayload, type VehicleRecord } from '../records';
import { MakeFields } from './MakeFields';
import { TypeCards } from './TypeCards';
import { payloadOf, valuesOf, type VehicleValues } from './values';

type MotoModalProps = {
  visible: boolean;
  /** None for a new vehicle. */
  moto?: VehicleRecord | null;
  /**
   * Sends the payload as it is. A failure is told by the form, which stays open. A retry may be of a save that has
   * arrived.
   */
  onSave: (payload: VehiclePayload, isRetry: boolean) => Promise<unknown>;
  onClose: () => void;
  onDelete?: () => void;
  showDelete?: boolean;
};

/** The sheet in which a vehicle is added or edited. */
export function MotoModal(props: MotoModalProps) {
  const { visible, moto } = props;
  // Each opening has a form of its own, also one that comes while the last is still sliding away.
  const [opening, setOpening] = useState({ visible, count: Number(visible) });
  if (opening.visible !== visible) setOpening({ visible, count: opening.count + Number(visible) });
  return opening.count ? <VehicleForm key={`${opening.count} ${moto?.id}`} {...props} /> : null;
}

function VehicleForm(props: MotoModalProps) {
  const { visible, moto, onSave, onClose, onDelete, showDelete = true } = props;
  // Only what the rider has touched: a late refresh of the record shows in the other fields.
  const { touched, ...kept } = useKeptForm<VehicleValues>(`vehicle ${moto?.id ?? 'new'}`, props);
  const leave = useLeaveSheet(visible && kept.changed, kept.leave);
  const values = { ...valuesOf(moto), ...touched };
  const [picking, setPicking] = useState(false);
  const { errors, fail, clear } = useFormErrors();

  const scroll = useRef<ScrollView>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  function showEndIn(ms: number) {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => scroll.current?.scrollToEnd(), ms);
  }

  function change(typed: Partial<VehicleValues>) {
    kept.change(typed);
    if (typed.brand) clear('brand');
  }

  function togglePicker() {
    Keyboard.dismiss();
    setPicking(!picking);
    showEndIn(80);
  }

  async function save() {
    const payload = payloadOf(values);
    if (!payload) {
      fail('brand', 'Укажите марку техники');
      scroll.current?.scrollTo({ y: 0 });
      return;
    }
    if (await kept.save(() => onSave(payload, kept.isRetry))) onClose();
  }

  return (
    <AppSheet
      visible={visible}
      onClose={() => kept.saving || leave()}
      title={moto ? 'Редактировать технику' : 'Добавить технику'}
      snapTo="92%"
      contentPan={false}
    >
      <ScrollView
        ref={scroll}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.fields}
      >
        <Label>Тип техники</Label>
        <TypeCards
          value={values.vehicleType}
          onChange={(vehicleType) => change({ vehicleType, brand: '', model: '', customBrand: false })}
        />
        <MakeFields
          values={values}
          onChange={change}
          brandError={errors.brand}
          focusBrand={touched.customBrand === true}
        />
        <Row2>
          <TextField
            label="Год"
            placeholder="2024"
            keyboardType="number-pad"
            value={values.year}
            onChangeText={(year) => change({ year })}
            style={styles.year}
          />
          <TextField
            label="Моточасы при покупке"
            placeholder="0"
            keyboardType="decimal-pad"
            value={values.purchaseMileage}
            onChangeText={(purchaseMileage) => change({ purchaseMileage })}
            style={styles.hours}
          />
        </Row2>
        <TextField
          label="VIN / рамный номер"
          placeholder="WB10536020Y123456"
          autoCapitalize="characters"
          autoCorrect={false}
          value={values.vin}
          onChangeText={(vin) => change({ vin: vin.toUpperCase() })}
          onFocus={() => showEndIn(130)}
        />
        <Label>Дата покупки</Label>
        <ValueRow
          icon="calendar-outline"
          accessibilityLabel="Дата покупки"
          placeholder="Выбрать дату"
          value={fmtDateDots(values.purchaseDate)}
          onPress={togglePicker}
        />
        <RuPicker
          embedded
          visible={picking}
          value={values.purchaseDate || undefined}
          maximumDate={new Date()}
          onChange={(date) => change({ purchaseDate: dayKey(date) })}
          onClose={() => setPicking(false)}
        />
      </ScrollView>
      {picking ? null : (
        <Column gap={2} style={styles.footer}>
          <Row>
            <Cta label={moto ? 'Сохранить' : 'Добавить'} busy={kept.saving} onPress={save} />
          </Row>
          {showDelete && moto && onDelete ? (
            <Button
              look="link"
              color={C.red}
              icon="trash-outline"
              label="Удалить технику"
              disabled={kept.saving}
              onPress={onDelete}
            />
          ) : null}
        </Column>
      )}
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16, paddingBottom: 8 },
  year: { flex: 2 },
  hours: { flex: 3 },
  footer: { paddingHorizontal: 16, paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd },
});

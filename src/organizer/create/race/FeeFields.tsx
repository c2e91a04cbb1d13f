/*
 * Draws the fee part of the race form from the values it is given and hands every edit back to the
 * parent. A plain field goes through `set` as a small patch, while a tier edit goes through
 * `onTier` with the index of its row, so that the owner can work the row out from its latest
 * values. Switching to a free race hides the tiers, discounts and payment fields but clears none
 * of them, so switching back shows them as they were. The closing of registration stays visible
 * either way. The only state kept here is whether a tier's date picker is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { counted } from '@/core/text/numbers';
import { dayKey, fmtDateRu } from '@/core/time/civilDay';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, Label, Row2, SwitchRow, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { RuPicker } from '@/ui/pickers';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DigitsField, HALF } from '../fields';
import { type FieldsProps } from './fields';
import { type TierRow } from './form';

/**
 * The keys are the stored values of `paymentMethod`. 'CARD' is also compared below to show the
 * requisites, and form.ts uses it as the default, so the three have to stay the same.
 */
const METHODS = [
  { key: 'CARD', label: 'Перевод по реквизитам' },
  { key: 'CASH', label: 'Оплата на месте' },
];
/**
 * The keys are hours before the start, as text. `buildPayload` subtracts them: '48' with a start
 * at 10:00 on 12 June closes registration at 10:00 on 10 June. A stored race may bring other
 * hours, which stay in the values until a chip is pressed.
 */
const CLOSINGS = [
  { key: '', label: 'До старта' },
  { key: '24', label: 'За сутки' },
  { key: '48', label: 'За 2 суток' },
  { key: '72', label: 'За 3 суток' },
];

/**
 * `at` is an index into `v.tiers`, and the patch carries only what was changed in that row.
 */
type FeeFieldsProps = FieldsProps & { onTier: (at: number, patch: Partial<TierRow>) => void };

/**
 * Tier rows can be keyed by index because form.ts only maps over them: their number and order stay
 * fixed while the form is open.
 */
export const FeeFields = ({ v, set, onTier }: FeeFieldsProps) => (
  <>
    <SwitchRow
      title="Участие без взноса"
      sub="Тарифы и реквизиты не потребуются"
      accent={C.grn}
      value={v.free}
      onChange={(free) => set({ free })}
    />
    {v.free ? null : (
      <>
        {v.tiers.map((tier, at) => (
          <Tier key={at} tier={tier} onChange={(patch) => onTier(at, patch)} />
        ))}
        <Discounts v={v} set={set} />
        <Label>Способ оплаты</Label>
        <Chips items={METHODS} value={v.paymentMethod} onChange={(paymentMethod) => set({ paymentMethod })} />
        {v.paymentMethod === 'CARD' ? (
          <TextField
            label="Реквизиты для оплаты"
            placeholder="Номер телефона СБП или счёта"
            value={v.paymentCard}
            onChangeText={(paymentCard) => set({ paymentCard })}
          />
        ) : null}
        <TextField
          label="Комментарий к оплате (необязательно)"
          value={v.paymentNote}
          onChangeText={(paymentNote) => set({ paymentNote })}
        />
      </>
    )}
    <Label>Закрытие регистрации</Label>
    <Chips items={CLOSINGS} value={v.closesBefore} onChange={(closesBefore) => set({ closesBefore })} />
  </>
);

type TierProps = { tier: TierRow; onChange: (patch: Partial<TierRow>) => void };

/**
 * Clearing the row empties the price and the term in one patch. Both must be empty for `withTier`
 * to treat the next typed price as the first one and bring the usual term back.
 */
function Tier({ tier: { name, price, until }, onChange }: TierProps) {
  const [picking, setPicking] = useState(false);
  return (
    <Row gap={6} style={styles.tier}>
      <Pressable
        role="button"
        aria-label={`Срок действия тарифа «${name}»`}
        style={styles.term}
        onPress={() => setPicking(true)}
      >
        <Txt kind="bodySm" weight="700">
          {name}
        </Txt>
        <Txt kind="caption" color={C.accTxt}>
          {until ? `действует до ${fmtDateRu(until)}` : 'указать срок действия'}
        </Txt>
      </Pressable>
      <DigitsField
        aria-label={`Цена тарифа «${name}»`}
        placeholder="5000"
        inputStyle={styles.price}
        value={price}
        onChangeText={(digits) => onChange({ price: digits })}
      />
      <Txt color={C.mu} style={styles.currency}>
        ₽
      </Txt>
      {price || until ? (
        <IconButton
          bare
          icon="close"
          color={C.mu}
          label={`Убрать тариф «${name}»`}
          onPress={() => onChange({ price: '', until: '' })}
        />
      ) : (
        <View style={styles.room} />
      )}
      <RuPicker
        visible={picking}
        label={name}
        value={until || undefined}
        onChange={(date) => onChange({ until: dayKey(date) })}
        onClose={() => setPicking(false)}
      />
    </Row>
  );
}

/**
 * The subtitles show what an emptied field amounts to: 0 for a percent and 14 for the age, the
 * same age `feeFields` sends. The word forms are genitive because they follow «До»: 21 takes
 * «года», 14 takes «лет».
 */
const Discounts = ({ v, set }: FieldsProps) => (
  <>
    <Label style={styles.discounts}>Льготы</Label>
    <SwitchRow
      title="Для женщин"
      sub={`Скидка ${v.femalePercent || 0} % от тарифа`}
      value={v.female}
      onChange={(female) => set({ female })}
    />
    {v.female ? (
      <DigitsField
        small
        label="Скидка, %"
        aria-label="Скидка для женщин, %"
        value={v.femalePercent}
        onChangeText={(femalePercent) => set({ femalePercent })}
      />
    ) : null}
    <SwitchRow
      title="Для детей"
      sub={`До ${counted(Number(v.childAge) || 14, 'года', 'лет', 'лет')} · скидка ${v.childPercent || 0} %`}
      value={v.child}
      onChange={(child) => set({ child })}
    />
    {v.child ? (
      <Row2>
        <DigitsField
          small
          label="Возраст, до"
          style={HALF}
          value={v.childAge}
          onChangeText={(childAge) => set({ childAge })}
        />
        <DigitsField
          small
          label="Скидка, %"
          aria-label="Скидка для детей, %"
          style={HALF}
          value={v.childPercent}
          onChangeText={(childPercent) => set({ childPercent })}
        />
      </Row2>
    ) : null}
  </>
);

/**
 * `room` fills the place of the clear button in an empty row, so that the price does not jump
 * sideways once something is typed.
 */
const styles = StyleSheet.create({
  tier: { paddingVertical: 8, borderTopWidth: 1, borderTopColor: C.brd },
  term: { flex: 1, minHeight: 44, justifyContent: 'center', gap: 2 },
  price: { width: 76, marginBottom: 0, textAlign: 'right' },
  currency: { flexShrink: 0 },
  room: { width: 40 },
  discounts: { marginTop: 8 },
});

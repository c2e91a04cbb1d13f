import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { digitsOnly, counted } from '@/core/text/numbers';
import { dayKey, fmtDateRu } from '@/core/time/civilDay';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, CommitInput, endEditing, fk, Label, Row2, SwitchRow, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { RuPicker } from '@/ui/pickers';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DigitsField, HALF } from '../fields';
import { type FieldsProps } from './fields';
import { type TierRow } from './form';

const METHODS = [
  { key: 'CARD', label: 'Перевод по реквизитам' },
  { key: 'CASH', label: 'Оплата на месте' },
];
const CLOSINGS = [
  { key: '', label: 'До старта' },
  { key: '24', label: 'За сутки' },
  { key: '48', label: 'За 2 суток' },
  { key: '72', label: 'За 3 суток' },
];

type FeeFieldsProps = FieldsProps & { onTier: (at: number, patch: Partial<TierRow>) => void };

export const FeeFields = ({ v, set, onTier }: FeeFieldsProps) => (
  <>
    <SwitchRow
      title="Участие без взноса"
      sub="Тарифы и реквизиты не потребуются"
      accent={C.grn}
      value={v.free}
      onChange={(free) => {
        endEditing(); // a price that is still being typed is there when the tiers come back
        set({ free });
      }}
    />
    {v.free ? null : (
      <>
        {v.tiers.map((tier, at) => (
          <Tier
            key={at}
            tier={tier}
            leavesRoom={v.tiers.some(isBegun)}
            onChange={(patch) => onTier(at, patch)}
          />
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

const isBegun = ({ price, until }: TierRow) => Boolean(price || until);

type TierProps = {
  tier: TierRow;
  /** For the cross that another tier has: the prices stand below each other. */
  leavesRoom: boolean;
  onChange: (patch: Partial<TierRow>) => void;
};

function Tier({ tier, leavesRoom, onChange }: TierProps) {
  const { name, price, until } = tier;
  const [picking, setPicking] = useState(false);
  const [input, setInput] = useState(0);
  function remove() {
    Keyboard.dismiss();
    setInput(input + 1); // a new one, without the price that was being typed
    onChange({ price: '', until: '' });
  }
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
      <CommitInput
        key={input}
        aria-label={`Цена тарифа «${name}»`}
        keyboardType="number-pad"
        placeholder="5000"
        clean={digitsOnly}
        style={[fk.inp, styles.price]}
        value={price}
        onCommit={(digits) => onChange({ price: digits })}
      />
      <Txt color={C.mu} style={styles.currency}>
        ₽
      </Txt>
      {isBegun(tier) ? (
        <IconButton bare icon="close" color={C.mu} label={`Убрать тариф «${name}»`} onPress={remove} />
      ) : leavesRoom ? (
        <View style={styles.room} />
      ) : null}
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

const styles = StyleSheet.create({
  tier: { paddingVertical: 8, borderTopWidth: 1, borderTopColor: C.brd },
  term: { flex: 1, minHeight: 44, justifyContent: 'center', gap: 2 },
  price: { width: 76, marginBottom: 0, textAlign: 'right' },
  currency: { flexShrink: 0 },
  room: { width: 40 },
  discounts: { marginTop: 8 },
});

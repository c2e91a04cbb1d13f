import { StyleSheet } from 'react-native';

import { type Id } from '@/core/api/record';
import { typedOstraId } from '@/core/text/phone';
import { PhoneField } from '@/people/PhoneField';
import { Chips, FormSheet, Label, TextField, useFormErrors, useKeptForm } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const MODES = [
  { key: 'phone', label: 'По телефону' },
  { key: 'id', label: 'По Ostra ID' },
];

type Offer = { mode: string; owner: string; price: string };

type TransferModalProps = {
  visible: boolean;
  motoId: Id;
  onTransfer: (phone: string | null, ostraId: string | null, priceText: string) => Promise<void>;
  onClose: () => void;
};

/** Asks another rider to take a vehicle over. */
export function TransferModal({ visible, motoId, onTransfer, onClose }: TransferModalProps) {
  const { touched, change, ...kept } = useKeptForm<Offer>(`transfer of ${motoId}`, { visible, onClose });
  const { mode = 'phone', owner = '', price = '' } = touched;
  const { errors, fail, clear } = useFormErrors();
  const byPhone = mode === 'phone';
  const field = {
    value: owner,
    error: errors.owner,
    onChangeText(text: string) {
      clear('owner');
      change({ owner: text });
    },
  };

  function send() {
    if (!owner.trim()) fail('owner', 'Укажите телефон или Ostra ID нового владельца');
    else {
      void kept.save(() =>
        onTransfer(byPhone ? owner : null, byPhone ? null : typedOstraId(owner).toUpperCase(), price),
      );
    }
  }

  return (
    <FormSheet
      visible={visible}
      title="Передача владения"
      submitLabel="Отправить запрос"
      accent={DARK.pro} // the button's text is dark in both appearances
      busy={kept.saving}
      onSubmit={send}
      changed={kept.changed}
      onClose={kept.leave}
    >
      <Row gap={10} style={styles.info}>
        <Icon name="information-circle" size={18} color={C.pur} />
        <Txt kind="bodySm" color={C.mu} grow>
          Новый владелец получит уведомление и подтвердит принятие. Вся история обслуживания сохранится и
          перейдёт к нему: прозрачная сервисная книжка — главный аргумент в цене при продаже.
        </Txt>
      </Row>
      <Label>Найти нового владельца</Label>
      <Chips fill accent={C.pur} items={MODES} value={mode} onChange={(next) => change({ mode: next })} />
      {byPhone ? (
        <PhoneField
          {...field}
          aria-label="Телефон нового владельца"
          placeholder="+7 (999) 123-45-67"
          autoCapitalize="none"
        />
      ) : (
        <TextField
          {...field}
          aria-label="Ostra ID нового владельца"
          placeholder="K7M2QX4A"
          autoCapitalize="characters"
          autoCorrect={false}
        />
      )}
      <TextField
        label="Цена продажи (необязательно)"
        placeholder="0 ₽"
        keyboardType="number-pad"
        value={price}
        onChangeText={(text) => change({ price: text })}
      />
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  info: {
    alignItems: 'flex-start',
    padding: 12,
    marginBottom: 14,
    borderRadius: T.radius.md,
    backgroundColor: C.pur + '14',
  },
});

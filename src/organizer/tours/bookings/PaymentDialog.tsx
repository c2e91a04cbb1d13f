import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { rebased } from '@/core/state/rebased';
import { rub } from '@/events/page/rub';
import { type Booking } from '@/events/records/registration';
import { DigitsField } from '@/organizer/create/fields';
import { useForm, whole } from '@/organizer/create/form';
import { Button } from '@/ui/controls/Button';
import { useDraft } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { CenterCard } from '@/ui/sheets/CenterCard';
import { Txt } from '@/ui/Txt';

import { ACC, OK } from '../frame/look';
import { readBookings } from '../frame/reads';
import { Warning } from './parts';
import { nameOf } from './states';

type PaymentDialogProps = {
  eventId: string;
  booking: Booking;
  onClose: () => void;
  onSaved: () => void;
};

const sumsOf = ({ paymentAmount, paidAmount }: Omit<Booking, 'id'>) => ({
  amount: String(paymentAmount ?? ''),
  paid: String(paidAmount ?? 0),
});

/** What a rider owes and has paid, set by hand. */
export function PaymentDialog({ eventId, booking, onClose, onSaved }: PaymentDialogProps) {
  const [filled] = useState(() => sumsOf(booking));
  const [typed, set] = useForm(filled);
  const { amount, paid } = typed;
  const [saving, run] = useAction();
  useDraft(true);
  const rest = whole(amount) - whole(paid);

  const save = async () => {
    if (![amount, paid].every((sum) => /^\d+$/.test(sum)))
      return showToast({ text: 'Суммы должны быть неотрицательными числами', tone: 'danger' });
    // A receipt may have been accepted meanwhile.
    const newest = (await readBookings(eventId)).find(({ id }) => id === booking.id);
    const sums = rebased(filled, typed, newest ? sumsOf(newest) : filled);
    await write.patch(apiPath`/registrations/${booking.id}/payment`, {
      paymentAmount: whole(sums.amount),
      paidAmount: whole(sums.paid),
    });
    onClose();
    onSaved();
  };

  // Left while it saves, it would have no typed sums to show after a failure.
  const leave = () => void (saving || onClose());

  return (
    <CenterCard title={nameOf(booking)} onClose={leave}>
      <Column gap={0}>
        <DigitsField
          label="Стоимость для участника, ₽"
          value={amount}
          onChangeText={(text) => set({ amount: text })}
        />
        <DigitsField
          label="Внесено (оплата/предоплата), ₽"
          value={paid}
          onChangeText={(text) => set({ paid: text })}
        />
        <Row>
          <Button
            grow
            small
            look="plain"
            label="50%"
            onPress={() => set({ paid: String(Math.round(whole(amount) / 2)) })}
          />
          <Button grow small look="plain" label="Вся сумма" onPress={() => set({ paid: amount || '0' })} />
          <Button grow small look="plain" label="Сброс" onPress={() => set({ paid: '0' })} />
        </Row>
      </Column>
      {rest === 0 ? (
        <Txt kind="caption" color={OK}>
          Будет отмечено: оплачено полностью
        </Txt>
      ) : (
        <Warning>
          {rest > 0 ? `Остаток к оплате: ${rub(rest)}` : `Оплачено полностью · переплата ${rub(-rest)}`}
        </Warning>
      )}
      <Row>
        <Button grow look="plain" label="Отмена" disabled={saving} onPress={onClose} />
        <Button grow label="Сохранить" color={ACC} busy={saving} onPress={() => run(save)} />
      </Row>
    </CenterCard>
  );
}

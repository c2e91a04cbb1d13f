import { useState } from 'react';

import { listOf } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { dotted } from '@/core/text/names';
import { rub } from '@/events/page/rub';
import { Button } from '@/ui/controls/Button';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Choice } from '../frame/Choice';
import { ACC } from '../frame/look';
import { Sheet } from '../frame/Sheet';
import { SumLine, Warning } from './parts';
import { type RepriceCandidate } from './records';
import { repricedPayment } from './terms';

type RepriceProps = {
  items: readonly RepriceCandidate[];
  onApply: (regIds: string[]) => Promise<unknown>;
  onClose: () => void;
};

/** Which of the bookings made on older prices are brought to the new ones. */
export const RepriceSheet = ({ visible, ...props }: RepriceProps & { visible: boolean }) => (
  <Sheet visible={visible} title="Пересчёт заявок по новым ценам" onClose={props.onClose}>
    <Candidates key={JSON.stringify(props.items)} {...props} />
  </Sheet>
);

function Candidates({ items, onApply, onClose }: RepriceProps) {
  // A sum that was set by hand is replaced only when the organiser says so.
  const [skipped, setSkipped] = useState(() =>
    items.filter(({ manual }) => manual).map(({ regId }) => regId),
  );
  const [applying, locked] = usePressLock();
  const chosen = items.map(({ regId }) => regId).filter((id) => !skipped.includes(id));
  return (
    <>
      <Txt kind="note" color={C.mu}>
        Заявок со старыми ценами: {items.length}. После пересчёта стоимость тура и доп. услуг будет такой же,
        как у новых заявок. Внесённые суммы не изменятся, участникам будет направлено уведомление.
      </Txt>
      {items.map((item) => {
        const { regId, name, amount } = item;
        const on = chosen.includes(regId);
        const payment = repricedPayment(item);
        return (
          <Choice
            key={regId}
            label={`${name}: итого ${rub(amount)}`}
            checked={on}
            onPress={() => setSkipped(on ? [...skipped, regId] : skipped.filter((id) => id !== regId))}
          >
            <SumLine bold label={name} sum={rub(amount)} />
            {listOf(item.extras).map(({ id, label, price, gone }) => (
              <Txt kind="note" color={C.mu} key={id}>
                {dotted(label, rub(price), gone && 'исключена из тура')}
              </Txt>
            ))}
            {payment ? (
              <Txt kind="note" color={C.mu}>
                {payment}
              </Txt>
            ) : null}
            {item.manual ? <Warning>Сумма установлена вручную. При пересчёте будет заменена</Warning> : null}
          </Choice>
        );
      })}
      <Button
        label={chosen.length > 0 ? `Пересчитать (${chosen.length})` : 'Пересчитать'}
        color={ACC}
        busy={applying}
        disabled={chosen.length === 0}
        onPress={() => locked(() => onApply(chosen))}
      />
      <Button look="link" label="Отложить" color={C.mu} onPress={onClose} />
    </>
  );
}

import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { rub } from '@/events/page/rub';
import { type EventRecord } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { BLU } from '@/organizer/create/outing/kinds';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Card } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Warning } from '../bookings/parts';
import { nameOf, seatLimit } from '../bookings/states';
import { BAD, OK } from '../frame/look';

const isPaid = ({ paymentStatus }: Booking) => paymentStatus === 'PAID';
const hasReceipt = (booking: Booking) => !isPaid(booking) && booking.paymentDocStatus === 'PENDING';

type TraineesProps = {
  event: EventRecord;
  bookings: Booking[];
  reload: () => Promise<void>;
  onHint: () => void;
};

/** Who has signed up for a training, and who has paid. */
export function TraineesCard({ event, bookings, reload, onHint }: TraineesProps) {
  const n = bookings.length;
  const limit = seatLimit(event);
  const costs = Boolean(event.priceNow) || bookings.some(({ paymentAmount }) => paymentAmount);
  const receipts = bookings.filter(hasReceipt).length;
  const counter = dotted(
    limit ? `${n} из ${limit}` : `Записались ${n}`,
    costs && n > 0 && `оплатили ${bookings.filter(isPaid).length}`,
  );
  return (
    <Card title="УЧАСТНИКИ" icon="people-outline" accent={BLU} delay={140} aside={counter} onHint={onHint}>
      <Column gap={12}>
        {receipts > 0 ? <Warning>Чеков на проверке: {receipts}</Warning> : null}
        {n === 0 ? (
          <Txt kind="note" color={C.mu}>
            {event.status === 'DRAFT' ? 'Запись откроется после публикации' : 'Пока никто не записался'}
          </Txt>
        ) : null}
        {bookings.map((booking) => (
          <Column key={booking.id}>
            <Trainee booking={booking} costs={costs} />
            {costs && !isPaid(booking) && event.status !== 'CANCELLED' ? (
              <PaymentButtons booking={booking} reload={reload} />
            ) : null}
          </Column>
        ))}
      </Column>
    </Card>
  );
}

function Trainee({ booking, costs }: { booking: Booking; costs: boolean }) {
  const { user, paymentAmount } = booking;
  const pill = isPaid(booking)
    ? { label: 'оплачено', color: OK }
    : hasReceipt(booking)
      ? { label: 'чек на проверке', color: C.gold }
      : { label: 'не оплачено', color: C.mu2 };
  return (
    <Row>
      <MaybeButton
        aria-label={user?.id ? `${nameOf(booking)}. Открыть паспорт` : undefined}
        onPress={user?.id ? () => openPassport(user.id) : null}
        style={styles.person}
      >
        <Avatar circle uri={user?.avatarUrl} name={user?.name} />
        <Column grow gap={0}>
          <Txt weight="700" lines={2}>
            {nameOf(booking)}
          </Txt>
          {paymentAmount ? (
            <Txt kind="note" color={C.mu}>
              {rub(paymentAmount)}
            </Txt>
          ) : null}
        </Column>
      </MaybeButton>
      {costs ? <Pill {...pill} /> : null}
    </Row>
  );
}

function PaymentButtons({ booking, reload }: { booking: Booking; reload: () => Promise<void> }) {
  const [busy, run] = useAction();
  const { id, paymentDocUrl } = booking;
  const review = (status: 'APPROVED' | 'REJECTED') =>
    run(() => write.patch(apiPath`/registrations/${id}/payment-doc/review`, { status }).then(reload));
  const markPaid = () =>
    run(() => write.patch(apiPath`/registrations/${id}/pay`, {}).then(reload), {
      confirm: {
        title: 'Отметить оплату?',
        body: `${nameOf(booking)}: оплата получена.`,
        confirmLabel: 'Оплачено',
      },
    });
  return (
    <Row wrap gap={6}>
      {paymentDocUrl ? (
        <Button
          small
          look="tinted"
          icon="receipt-outline"
          label="Чек"
          spoken="Открыть чек"
          color={BLU}
          onPress={() => openExternal(paymentDocUrl)}
        />
      ) : null}
      <Button
        small
        look="tinted"
        icon="checkmark"
        label="Оплачено"
        spoken="Отметить оплату"
        color={OK}
        disabled={busy}
        onPress={hasReceipt(booking) ? () => review('APPROVED') : markPaid}
      />
      {hasReceipt(booking) ? (
        <Button
          small
          look="tinted"
          icon="close"
          label="Отклонить чек"
          color={BAD}
          disabled={busy}
          onPress={() => review('REJECTED')}
        />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  person: { flex: 1, minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 10 },
});

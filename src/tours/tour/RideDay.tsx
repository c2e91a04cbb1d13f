/*
 * Shows the track recording button to booked riders and guides, and below it at most one booking
 * panel: either the request is still awaiting an answer, or money is still due. The two panels
 * exclude each other through `isAnswered`, and a booking that is admitted and fully paid gets
 * neither.
 */
import { spokenMoney } from '@/core/text/numbers';
import { RaceTrackButton } from '@/events/page/RaceTrackButton';
import { rub } from '@/events/page/rub';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Spinner } from '@/ui/Spinner';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { paymentOf } from './progress';
import { type TourProps } from './tour';

/** On a tour's days: the recording, and what is still to be paid. */
export function RideDay({ ctx, tour: { booked, guide } }: TourProps) {
  // `paymentOf` accepts a null registration and then yields a `due` of 0, so a guide without a
  // booking needs no separate check here.
  const { due } = paymentOf(ctx.myReg);
  const isAnswered = ctx.myReg?.status === 'ADMITTED';
  const { type, title } = ctx.event;
  // This is plain text, not a button of its own: the whole row takes the press, and its `spoken`
  // text ends with the same word. A spinner takes its place while a payment is uploading.
  const call = (
    <Txt weight="800" color={readable(C.gold)}>
      Оплатить
    </Txt>
  );
  return (
    <>
      {booked || guide ? (
        <RaceTrackButton available eventId={ctx.id} scope="FRIENDLY_PEERS" eventType={type} title={title} />
      ) : null}
      {booked && !isAnswered ? (
        <Panel flush>
          <ListRow
            icon="time"
            color={C.gold}
            title="На рассмотрении"
            sub="Организатор ещё не ответил на заявку"
          />
        </Panel>
      ) : null}
      {booked && isAnswered && due > 0 ? (
        <Panel flush style={{ borderColor: C.gold + '55' }}>
          <ListRow
            icon="card"
            color={C.gold}
            title={`К оплате ${rub(due)}`}
            sub="Оплата тура не завершена"
            spoken={`К оплате ${spokenMoney(due)}. Оплатить`}
            right={ctx.uploadingPayment ? <Spinner color={C.gold} /> : call}
            disabled={ctx.uploadingPayment}
            onPress={ctx.payRegistration}
          />
        </Panel>
      ) : null}
    </>
  );
}

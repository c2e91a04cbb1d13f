import { fmtDayMonth } from '@/core/time/civilDay';
import { type EventScreenContext, type PageProps } from '@/events/context/context';
import { docLabel } from '@/events/page/documents';
import { rub } from '@/events/page/rub';
import { type Registration } from '@/events/records/registration';
import { spotWord } from '@/events/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { Oswald } from '@/ui/Oswald';
import { showToast } from '@/ui/sheets';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionCard, Line, Standing } from '../page/Card';
import { askToWithdraw, sendBooking, tellJoined, useJoining } from '../page/joining';
import { meetingOf } from '../page/meeting';
import { seatsOf } from '../page/seats';
import { TRAINING_ACCENT, trainingPhase } from './training';

const FEW_SEATS = 3;

function Payment({ ctx, mine }: PageProps & { mine: Registration }) {
  const amount = rub(mine.paymentAmount);
  if (!mine.paymentAmount) return null;
  if (mine.paymentStatus === 'PAID')
    return <Line label="Оплата" value={`Оплачено ${amount}`} color={HUE.green} />;
  if (mine.paymentDocStatus === 'PENDING')
    return <Line label="Оплата" value="Чек на проверке у тренера" color={C.gold} />;
  return (
    <>
      <Line label="Оплата" value={`К оплате ${amount}`} />
      <Button
        icon="card"
        color={TRAINING_ACCENT}
        label={mine.paymentDocStatus === 'REJECTED' ? 'Загрузить чек повторно' : `Оплатить ${amount}`}
        spoken={`Оплатить ${amount}`}
        busy={ctx.uploadingPayment}
        onPress={ctx.payRegistration}
      />
    </>
  );
}

function Booked({ ctx, mine }: PageProps & { mine: Registration }) {
  const { day, line } = meetingOf(ctx.event);
  const isPaid = mine.paymentStatus === 'PAID';
  const askCancel = () =>
    askToWithdraw(ctx, {
      title: 'Отменить запись?',
      body: isPaid
        ? 'Оплата уже отмечена — о возврате договоритесь с тренером.'
        : 'Место освободится для других участников.',
      confirmLabel: 'Отменить запись',
    });
  return (
    <ActionCard title="ВАША ЗАПИСЬ" accent={TRAINING_ACCENT}>
      <Standing icon="checkmark-circle" color={HUE.green} title="Вы записаны" sub={line} />
      {trainingPhase(ctx.event) === 'ahead' ? (
        <Line label="Запись трека" value={`Доступна ${fmtDayMonth(day)}`} />
      ) : null}
      <Payment ctx={ctx} mine={mine} />
      {!isPaid && mine.paymentDocStatus === 'REJECTED' ? (
        <Note icon="alert-circle" color={C.red}>
          Тренер не принял чек. Проверьте сумму и загрузите чек ещё раз.
        </Note>
      ) : null}
      <Button look="link" color={C.mu} label="Отменить запись" busy={ctx.regLoading} onPress={askCancel} />
    </ActionCard>
  );
}

async function bookTraining(ctx: EventScreenContext, classId: string): Promise<void> {
  const { missingDocs } = await sendBooking(ctx, { classId });
  const payment = ctx.event.priceNow ? ' Оплата — в карточке «Ваша запись».' : '';
  const body = missingDocs.length
    ? ['Загрузите документы для допуска:', ...missingDocs.map(docLabel)].join('\n')
    : `${meetingOf(ctx.event).line}.${payment}`;
  tellJoined('Вы записаны', body, missingDocs.length > 0);
}

function Offer({ ctx }: PageProps) {
  const [busy, join] = useJoining(ctx);
  const { priceNow, classes, registrationAvailable } = ctx.event;
  const seats = seatsOf(ctx.event);
  const book = () => {
    const classId = classes?.[0]?.id;
    if (classId) join(() => bookTraining(ctx, classId));
    else showToast({ text: 'Запись на тренировку не настроена. Сообщите тренеру.', tone: 'danger' });
  };
  return (
    <>
      <Row wrap style={{ justifyContent: 'space-between' }}>
        <Oswald size={30} bold>
          {priceNow ? rub(priceNow) : 'Бесплатно'}
        </Oswald>
        {seats ? (
          <Txt
            kind="bodySm"
            weight="700"
            color={seats.free > 0 && seats.free <= FEW_SEATS ? readable(C.gold) : C.mu}
          >
            {seats.free > 0 ? `Осталось ${seats.free} ${spotWord(seats.free)} из ${seats.limit}` : 'Мест нет'}
          </Txt>
        ) : null}
      </Row>
      {registrationAvailable === false ? (
        <Panel style={{ backgroundColor: C.bg3 }}>
          <Txt weight="700" color={C.mu} center>
            Мест нет
          </Txt>
        </Panel>
      ) : (
        <Button
          color={TRAINING_ACCENT}
          label="Записаться"
          spoken="Записаться на тренировку"
          busy={busy}
          onPress={book}
        />
      )}
      <Txt kind="note" center>
        {priceNow
          ? 'Запись без подтверждения. Оплата по реквизитам тренера — после записи.'
          : 'Запись без подтверждения: место за вами сразу.'}
      </Txt>
    </>
  );
}

export function BookingCard({ ctx }: PageProps) {
  if (ctx.myReg) return <Booked ctx={ctx} mine={ctx.myReg} />;
  if (ctx.myRole === 'ORGANIZER') return null;
  return (
    <ActionCard title="ЗАПИСЬ" accent={TRAINING_ACCENT}>
      {ctx.event.status === 'DRAFT' ? (
        <Txt color={C.mu}>Запись откроется после публикации тренировки</Txt>
      ) : (
        <Offer ctx={ctx} />
      )}
    </ActionCard>
  );
}

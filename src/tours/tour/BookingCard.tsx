import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { dotted } from '@/core/text/names';
import { spokenMoney } from '@/core/text/numbers';
import { rub } from '@/events/page/rub';
import { type EventRecord } from '@/events/records/event';
import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionCard, Line, Subheading } from '../page/Card';
import { CheckRow } from './CheckRow';
import { isAllIncluded, type Offer } from './offer';
import { TOUR_ACCENT, type TourProps } from './tour';
import { type TourBooking, waitingText, WHEN_FREED } from './useBooking';

const FEW_SEATS = 3;
const STAGES = ['Заявка', 'Подтверждение', 'Оплата', 'Место закреплено'];

type BookingProps = TourProps & { booking: TourBooking };

function priceLine(event: EventRecord): string {
  const room = event.tourInfo?.stay?.options?.[0]?.title?.toLowerCase();
  const included = isAllIncluded(event) ? ' Всё включено — без доплат на месте.' : '';
  return `за участника${room ? `, ${room}` : ''}.${included}`;
}

function Seats({ limit, free }: NonNullable<Offer['seats']>) {
  const few = free <= FEW_SEATS;
  return (
    <Column gap={6}>
      <Line label="Свободно мест" value={`${free} из ${limit}`} color={few ? C.gold : C.text} />
      <Bar label="Занято мест" share={(limit - free) / limit} color={few ? C.gold : TOUR_ACCENT} />
    </Column>
  );
}

function Extras({ offer: { extras, extrasSum, total }, toggleExtra }: TourBooking) {
  if (extras.length === 0) return null;
  return (
    <Column gap={4}>
      <Subheading>Дополнительные услуги</Subheading>
      {extras.map(({ id, label, note, price, chosen, left }) => {
        const gone = left === 0 && !chosen;
        return (
          <CheckRow
            key={id}
            checked={chosen}
            color={TOUR_ACCENT}
            spoken={`${label}, плюс ${spokenMoney(price ?? 0)}`}
            disabled={gone}
            onPress={() => toggleExtra(id)}
          >
            <Column grow gap={0}>
              <Txt weight={chosen ? '800' : '500'}>{label}</Txt>
              {note ? <Txt kind="note">{note}</Txt> : null}
              {left === null ? null : <Txt kind="note">{gone ? 'Лимит исчерпан' : `Осталось: ${left}`}</Txt>}
            </Column>
            <Txt weight="700" color={chosen ? TOUR_ACCENT : C.mu} style={styles.whole}>
              +{rub(price)}
            </Txt>
          </CheckRow>
        );
      })}
      {extrasSum > 0 ? <Line strong label="Итого" value={rub(total)} /> : null}
    </Column>
  );
}

function Call({ ctx: { event, myReg }, booking }: BookingProps) {
  const { offer, busy } = booking;
  const waiting = event.viewer?.waitlist;
  if (waiting)
    return (
      <>
        <Panel gap={4} style={styles.box}>
          <Txt kind="h2" color={readable(C.gold)}>
            {waitingText(waiting.position)}
          </Txt>
          <Txt kind="note">{WHEN_FREED}</Txt>
        </Panel>
        <Button look="link" color={C.mu} label="Покинуть лист ожидания" onPress={booking.leaveWaitlist} />
      </>
    );
  if (offer.waitlistOffered)
    return (
      <>
        <Button
          look="tinted"
          color={TOUR_ACCENT}
          label="Встать в лист ожидания"
          spoken="Все места забронированы. Встать в лист ожидания"
          busy={busy}
          onPress={booking.joinWaitlist}
        />
        <Txt kind="note" center>
          {dotted(
            'Все места забронированы',
            event.waitlistCount && `в листе ожидания: ${event.waitlistCount}`,
          )}
        </Txt>
      </>
    );
  if (offer.closed)
    return (
      <Panel style={styles.box}>
        <Txt weight="700" color={C.mu} center>
          {offer.closure}
        </Txt>
      </Panel>
    );
  const label = myReg ? 'Подать заявку повторно' : 'Забронировать место';
  return (
    <>
      <Button
        color={TOUR_ACCENT}
        label={dotted(label, offer.total > 0 && rub(offer.total))}
        spoken={`${label}, ${offer.total > 0 ? spokenMoney(offer.total) : 'бесплатно'}`}
        busy={busy}
        onPress={booking.bookTour}
      />
      <Txt kind="note" center>
        {event.priceNow
          ? 'Оплата — после подтверждения заявки организатором.\nМесто закрепляется за Вами после оплаты.'
          : 'Участие подтверждает организатор.'}
      </Txt>
      {event.priceNow ? (
        <Row gap={4} style={styles.stages}>
          {STAGES.map((stage, i) => (
            <Column key={stage} gap={0} style={styles.stage}>
              <Oswald size={16} color={TOUR_ACCENT}>
                {i + 1}
              </Oswald>
              <Txt kind="micro" color={C.mu} center maxFontSizeMultiplier={1.1}>
                {stage}
              </Txt>
            </Column>
          ))}
        </Row>
      ) : null}
    </>
  );
}

/** For somebody without a booking, or with a rejected one. */
export function BookingCard(props: BookingProps) {
  const { ctx, tour, booking } = props;
  const { event, myReg: rejected } = ctx;
  const { contact } = tour;
  return (
    <ActionCard title="БРОНИРОВАНИЕ" accent={TOUR_ACCENT}>
      {rejected ? (
        <Column gap={6} style={styles.start}>
          <Pill outlined icon="close-circle" color={C.red} label="Заявка не подтверждена" />
          <Txt color={C.mu}>
            {rejected.rejectReason
              ? `Причина: ${rejected.rejectReason.replace(/[^.!?…]$/, '$&.')}`
              : 'Причина не указана.'}
            {' Устраните замечание и подайте заявку повторно.'}
          </Txt>
        </Column>
      ) : null}
      <Column gap={0}>
        <Oswald size={32} bold>
          {event.priceNow ? rub(event.priceNow) : 'Бесплатно'}
        </Oswald>
        {event.priceNow ? <Txt kind="note">{priceLine(event)}</Txt> : null}
      </Column>
      {booking.offer.seats ? <Seats {...booking.offer.seats} /> : null}
      {event.viewer?.waitlist || booking.offer.closed ? null : <Extras {...booking} />}
      <Call {...props} />
      {contact && !ctx.canEdit ? (
        <Button
          look="link"
          color={TOUR_ACCENT}
          label="Задать вопрос организатору"
          onPress={() => void openDm(contact.userId)}
        />
      ) : null}
    </ActionCard>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: C.bg3 },
  whole: { flexShrink: 0 },
  start: { alignItems: 'flex-start' },
  stages: { alignItems: 'flex-start', justifyContent: 'space-between' },
  stage: { flexShrink: 1, maxWidth: 100, alignItems: 'center' },
});

/*
 * Shows a booked rider how far the booking has got, with a chip, numbered steps, one suggested
 * action and the breakdown of sums. The figures and steps are derived in `progress` from the
 * registration, and `nextStep` walks the same facts in order of urgency and stops at the first
 * unsettled one. Payment, document and map actions go to handlers from the page context or to
 * shared helpers, while withdrawal belongs to the `booking` object passed in. Nothing here keeps
 * state, so the card changes only when its props do.
 */
import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { own } from '@/core/ownKey';
import { fmtDayMonth } from '@/core/time/civilDay';
import { docLabel, openDocuments } from '@/events/page/documents';
import { rub } from '@/events/page/rub';
import { type Registration } from '@/events/records/registration';
import { DOCUMENT_KINDS } from '@/profile/documents/kinds';
import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionCard, Line, Subheading } from '../page/Card';
import { breakdownOf, missingKinds, paymentOf, statusChip, type Step, stepsOf } from './progress';
import { TOUR_ACCENT, type TourProps } from './tour';
import { type TourBooking, UNDER_REVIEW } from './useBooking';

/**
 * The keys have to cover every `state` of a Step. StepRow appends '22' to these values as a hex
 * alpha of about 13 %, so each must be a six-digit hex colour.
 */
const MARKS = { done: HUE.green, warning: C.gold, plain: C.mu2 };

/**
 * A done step swaps its number for a tick, and the numbers after it don't shift. The progress bar
 * depends on `share` being undefined rather than falsy, so a share of 0 still draws an empty bar.
 */
const StepRow = ({ state, title, sub, share, number }: Step & { number: number }) => (
  <Row gap={10} style={styles.step}>
    <Column style={[styles.mark, { backgroundColor: MARKS[state] + '22' }]}>
      {state === 'done' ? (
        <Icon name="checkmark" size={15} color={HUE.green} label="Готово" />
      ) : (
        <Txt kind="caption" color={readable(MARKS[state])} allowFontScaling={false}>
          {number}
        </Txt>
      )}
    </Column>
    <Column grow gap={2} style={styles.stepTexts}>
      <Txt weight="700" color={state === 'plain' ? C.mu2 : C.text}>
        {title}
      </Txt>
      {sub ? <Txt kind="note">{sub}</Txt> : null}
      {share === undefined ? null : <Bar label="Оплачено" share={share} color={C.gold} height={4} />}
    </Column>
  </Row>
);

/**
 * Without a `button` the card shows the text alone, which is how states that leave the rider
 * nothing to do are expressed.
 */
type NextStep = {
  text: string;
  button?: { label: string; icon: IconName; look?: 'tinted'; busy?: boolean; onPress: () => void };
};

/**
 * The order of the checks is the priority: admission, payment, documents, offline map, then the
 * closing message. Each branch relies on those above having returned, so moving one changes what
 * riders are asked to do first.
 */
function nextStep({ ctx, tour }: TourProps, mine: Registration): NextStep {
  const { event, mapPack } = ctx;
  const { contact, meetingTime } = tour;
  // Until the booking is admitted nothing else is asked for, and the one action is writing to the
  // organiser, provided the tour has a contact.
  if (mine.status !== 'ADMITTED')
    return {
      text: UNDER_REVIEW,
      button: contact && {
        label: 'Написать организатору',
        icon: 'chatbubble-outline',
        look: 'tinted',
        onPress: () => void openDm(contact.userId),
      },
    };
  const { paid, due, onReview } = paymentOf(mine);
  // This has to come before the `due` check. `onReview` is true only while something is due, so in
  // the other order a rider whose receipt is being checked would be asked to pay again.
  if (onReview) return { text: 'Организатор сверит поступление и подтвердит оплату.' };
  if (due > 0) {
    // The deadline sentence ends with a space because the next sentence is joined straight on;
    // with no deadline it is empty.
    const term = event.paymentDue ? `Срок оплаты — до ${fmtDayMonth(event.paymentDue)}. ` : '';
    return {
      text: `${term}${event.paymentCard ? 'Реквизиты — по кнопке' : 'Способ оплаты сообщит организатор'}.`,
      button: {
        label: paid > 0 ? `Оплатить остаток · ${rub(due)}` : `Оплатить · ${rub(due)}`,
        icon: 'card',
        busy: ctx.uploadingPayment,
        onPress: ctx.payRegistration,
      },
    };
  }
  // Rejected documents count as missing too, so a rider whose file was turned down comes back to
  // this step.
  const [missing, ...others] = missingKinds(event, mine);
  if (missing) {
    // The word follows the verb «Загрузить», so the accusative form is preferred. A kind without
    // one falls back to its ordinary label in lower case.
    const one = own(DOCUMENT_KINDS, missing)?.accusative ?? docLabel(missing).toLowerCase();
    return {
      text: 'Без документов организатор не допускает к участию.',
      button: {
        label: others.length > 0 ? 'Загрузить документы' : `Загрузить ${one}`,
        icon: 'cloud-upload-outline',
        // Even when several documents are missing and the label is plural, the first missing kind
        // is the one passed on.
        onPress: () => openDocuments(missing),
      },
    };
  }
  // Any status short of 'done' keeps the rider on this step; while the download runs, the button
  // turns busy and its label carries the percentage.
  if (mapPack.status !== 'done') {
    const busy = mapPack.status === 'downloading';
    return {
      text: 'В горах связь бывает недоступна: офлайн-карта района тура работает без сети.',
      button: {
        label: busy ? `Загрузка карты · ${mapPack.pct}%` : 'Скачать офлайн-карту',
        icon: 'cloud-download-outline',
        busy,
        onPress: ctx.onDownloadMap,
      },
    };
  }
  return {
    text: `Подготовка завершена. Ждём Вас ${fmtDayMonth(tour.start)}${meetingTime ? `, сбор в ${meetingTime}` : ''}.`,
  };
}

/** How the rider's booking stands, and the one thing to do next. */
export function StatusCard({ booking, ...props }: TourProps & { booking: TourBooking }) {
  const { event, myReg: mine } = props.ctx;
  // Both are required: a registration can exist while the tour doesn't count it as booked.
  if (!mine || !props.tour.booked) return null;
  const { text, button } = nextStep(props, mine);
  // Empty when the booking has no amount to pay, and the payment heading is then left out along
  // with its lines.
  const sums = breakdownOf(mine);
  return (
    <ActionCard title="ВАШЕ БРОНИРОВАНИЕ" accent={TOUR_ACCENT}>
      <Pill outlined {...statusChip(mine)} style={styles.chip} />
      {stepsOf(event, mine, props.tour).map((step, i) => (
        <StepRow key={i} {...step} number={i + 1} />
      ))}
      <Panel style={styles.next}>
        <Txt kind="bodySm">{text}</Txt>
        {button ? <Button color={TOUR_ACCENT} {...button} /> : null}
      </Panel>
      {sums.length > 0 ? (
        <Column gap={6}>
          <Subheading>Оплата тура</Subheading>
          {sums.map((sum, i) => (
            <Line key={i} {...sum} />
          ))}
        </Column>
      ) : null}
      {mine.status === 'ADMITTED' ? null : (
        <Button
          look="link"
          color={C.red}
          label="Отозвать заявку"
          disabled={booking.busy}
          onPress={booking.withdraw}
        />
      )}
    </ActionCard>
  );
}

const styles = StyleSheet.create({
  chip: { alignSelf: 'flex-start' },
  step: { alignItems: 'flex-start' },
  stepTexts: { paddingTop: 2 },
  mark: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
  next: { backgroundColor: C.bg3 },
});

/*
 * Shows the rider's entry in a race: start number, class, admission, payment and what can still be
 * done about it. It keeps no state; a few flags drawn from the entry and the event decide which
 * parts appear. A rejected entry gets the form to apply again, an unpaid one gets the payment
 * part, and an unlocked one gets the links to manage it. Each button hands over to the race, its
 * context or the caller.
 */
import { StyleSheet } from 'react-native';

import { money } from '@/core/text/numbers';
import { classColor, classLabel } from '@/events/classes';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { Oswald } from '@/ui/Oswald';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { cardActions } from '../page/cardActions';
import { RaceRegPattern } from '../page/Livery';
import { type EntrantProps } from '../page/useRace';
import { anotherReceipt, rejectReasonOf } from '../registration/answers';
import { ManageLinks } from '../registration/ManageLinks';
import { startLine } from '../rules/start';

export function MyRegistration({ race, mine, onChangeClass }: EntrantProps & { onChangeClass: () => void }) {
  const { reg } = mine;
  // Rejection affects several parts: it turns the admission mark red, hides the payment part and
  // brings up the reason, the last only while the race is not cancelled.
  const isRejected = reg.status === 'REJECTED';
  const isCancelled = race.event.status === 'CANCELLED';
  // True also for entries that were never paid but must not be asked for money. A rejected unpaid
  // entry shows neither a payment mark nor a payment button, while a rejected one that was paid
  // keeps its paid mark.
  const owesNothing = mine.paid || isRejected || isCancelled;
  // A cancelled race has no start to announce, so the line is dropped and not worked out.
  const position = isCancelled ? null : startLine(race.start, race.days);
  return (
    <Panel gap={12} aria-label="Моя регистрация">
      <RaceRegPattern />
      <Row gap={16}>
        <Column gap={0} style={styles.number}>
          <Txt kind="micro" color={C.mu2}>
            СТАРТОВЫЙ
          </Txt>
          <Oswald bold size={46} allowFontScaling={false}>
            {reg.startNumber ?? '—'}
          </Oswald>
        </Column>
        <Column grow gap={6}>
          <Txt kind="title" color={readable(classColor(reg.class?.name, C.text))}>
            {classLabel(reg.class?.name)}
          </Txt>
          {race.event.status === 'ACTIVE' ? null : (
            <Row wrap gap={12} style={styles.statuses}>
              <RegStatus
                ok={mine.isAdmitted}
                bad={isRejected}
                okText="Допущен"
                pendingText={isRejected ? 'Отклонён' : 'Ожидает допуска'}
              />
              {mine.isFree || (owesNothing && !mine.paid) ? null : (
                <RegStatus
                  ok={mine.paid}
                  okText={reg.paymentAmount === 0 ? 'Бесплатно' : 'Оплачено'}
                  pendingText={reg.paymentDocStatus === 'PENDING' ? 'Чек на проверке' : 'Не оплачено'}
                />
              )}
            </Row>
          )}
        </Column>
      </Row>
      {isRejected && !isCancelled ? <Rejection race={race} mine={mine} /> : null}
      {position ? <Txt kind="bodySm">{position}</Txt> : null}
      <Row>
        {cardActions(race).map(({ color, ...action }) => (
          <Button key={action.icon} grow look={color ? 'tinted' : 'plain'} color={color} {...action} />
        ))}
      </Row>
      {owesNothing ? null : <Payment race={race} mine={mine} />}
      {mine.locked ? null : <ManageLinks ctx={race.ctx} onChangeClass={onChangeClass} />}
    </Panel>
  );
}

/**
 * One mark with three looks, where `ok` wins over `bad` and `bad` over waiting. `bad` changes only
 * the icon and the colour; the words still come from pendingText, so the caller has to pass text
 * that suits the refusal.
 */
function RegStatus({
  ok,
  bad,
  okText,
  pendingText,
}: {
  ok: boolean;
  bad?: boolean;
  okText: string;
  pendingText: string;
}) {
  const color = readable(ok ? HUE.green : bad ? C.acc : C.gold);
  return (
    <Row gap={4}>
      <Icon name={ok ? 'checkmark-circle' : bad ? 'close-circle' : 'time'} size={15} color={color} />
      <Txt kind="bodySm" weight="700" color={color}>
        {ok ? okText : pendingText}
      </Txt>
    </Row>
  );
}

/**
 * Applying again is an ordinary registration into the same class. The button is disabled while a
 * request runs, so a second press cannot send another, and an entry without a class id sends
 * nothing.
 */
const Rejection = ({ race: { ctx, register }, mine: { reg } }: EntrantProps) => (
  <Column style={styles.rejection}>
    <Txt kind="h2" color={C.accTxt}>
      Заявка отклонена
    </Txt>
    <Txt>{rejectReasonOf(reg)}</Txt>
    <Txt kind="note" color={C.mu}>
      Исправьте и подайте заявку заново — организатор рассмотрит её ещё раз.
    </Txt>
    <Button
      label={ctx.regLoading ? 'Отправляем…' : 'Подать заявку заново'}
      disabled={ctx.regLoading}
      onPress={() => reg.classId && register(reg.classId)}
    />
  </Column>
);

/**
 * Rendered only while something is owed. The notes tell how the last receipt fared, and the button
 * stays below them whichever note is shown.
 */
function Payment({ race: { ctx }, mine: { reg } }: EntrantProps) {
  // Wording for a further receipt comes first, then the sum: 1500 is named in the label, while 0
  // or a missing amount leaves the bare verb. During an upload the label is replaced altogether.
  const pay =
    anotherReceipt(reg) ?? (reg.paymentAmount ? `Оплатить ${money(reg.paymentAmount)}` : 'Оплатить');
  return (
    <>
      {reg.paymentDocStatus === 'PENDING' ? (
        <Note icon="time" color={C.gold}>
          Чек на проверке у модератора
        </Note>
      ) : null}
      {reg.paymentDocStatus === 'REJECTED' ? (
        <Note icon="close-circle" color={C.acc}>
          Чек отклонён — загрузите новый
        </Note>
      ) : null}
      <Button
        icon="card"
        color={HUE.green}
        label={ctx.uploadingPayment ? 'Загружаем чек...' : pay}
        busy={ctx.uploadingPayment}
        onPress={ctx.payRegistration}
      />
    </>
  );
}

/**
 * The least width keeps the number's column steady whether it holds a dash or several digits. The
 * '14' added to the accent colour is an alpha byte, 20 of 255 or about 8%.
 */
const styles = StyleSheet.create({
  number: { alignItems: 'center', minWidth: 72 },
  statuses: { rowGap: 4 },
  rejection: { padding: 12, borderRadius: T.radius.md, backgroundColor: C.acc + '14' },
});

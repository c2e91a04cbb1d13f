/*
 * Turns a race and one registration into the ordered steps shown to the rider, plus one status
 * line. `admissionOf` gathers the application, the payment, the documents and the organiser's
 * verdict, then words the status from how many are not yet done. Each step is worked out afresh
 * from the two records, and nothing is stored between calls.
 */
import { dotted } from '@/core/text/names';
import { money, plural } from '@/core/text/numbers';
import { fmtDayMonth } from '@/core/time/civilDay';
import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { requiredKinds } from '@/events/entry';
import { docLabel, linkedDoc } from '@/events/page/documents';
import { isPaidOnSite, PAID_ON_SITE } from '@/events/paidOnSite';
import { type EventRecord } from '@/events/records/event';
import { type Registration } from '@/events/records/registration';
import { type IconName } from '@/ui/Icon';

import { isFree, isSettled } from '../rules/fees';

// What lies between a registration and the start.

export type Step = {
  state: 'done' | 'todo' | 'wait' | 'bad';
  icon: IconName;
  title: string;
  sub?: string;
  /** The kind of document to upload next. */
  upload?: string;
};

/**
 * The day is taken in the race's time zone, so it does not shift with the zone of the phone.
 */
function application(event: EventRecord, { createdAt }: Registration): Step {
  const sub = dotted(fmtDayMonth(dateInZone(createdAt, tzOf(event))), 'номер закреплён за вами');
  return { state: 'done', icon: 'create', title: 'Заявка принята', sub };
}

/**
 * The order of the checks matters: a free or settled entry is done whatever its receipt says, so a
 * rejected receipt shows only while the fee is still open.
 */
function payment(event: EventRecord, reg: Registration): Step {
  const icon = 'card';
  if (isFree(event)) return { state: 'done', icon, title: 'Участие бесплатное' };
  if (isSettled(event, reg)) {
    // With `||` a paid amount of 0 falls back to the amount due. If that is 0 or absent too, the
    // title names no sum.
    const paid = reg.paidAmount || reg.paymentAmount;
    return { state: 'done', icon, title: paid ? `Оплачено ${money(paid)}` : 'Оплачено' };
  }
  const title = `Оплата · ${money(reg.paymentAmount ?? 0)}`;
  if (reg.paymentDocStatus === 'PENDING')
    return { state: 'wait', icon, title, sub: 'Чек на проверке у организатора' };
  if (reg.paymentDocStatus === 'REJECTED')
    return { state: 'bad', icon, title, sub: 'Чек отклонён — загрузите новый' };
  const sub = isPaidOnSite(event) ? PAID_ON_SITE : 'Перевод по реквизитам организатора, затем чек';
  return { state: 'todo', icon, title, sub };
}

/** A document that waits for its review counts as there. null when the race asks for none. */
function documents(event: EventRecord, reg: Registration): Step | null {
  const required = requiredKinds(event.requiredDocs);
  if (!required.length) return null;
  // A rejected document is still linked, so it is not missing: with two required, one rejected and
  // one absent, the title says 1 из 2.
  const missing = required.filter((kind) => !linkedDoc(reg, kind));
  const rejected = required.find((kind) => linkedDoc(reg, kind)?.status === 'REJECTED');
  const icon = 'document-text';
  const title = `Документы · ${required.length - missing.length} из ${required.length}`;
  if (rejected)
    return { state: 'bad', icon, title, sub: `Отклонён: ${docLabel(rejected)}`, upload: rejected };
  if (!missing.length) return { state: 'done', icon, title: 'Документы загружены' };
  const sub = `Нет: ${missing.map((kind) => docLabel(kind).toLowerCase()).join(', ')}`;
  return { state: 'todo', icon, title, sub, upload: missing[0] };
}

export function admissionOf(event: EventRecord, reg: Registration) {
  const isAdmitted = reg.status === 'ADMITTED';
  const verdict: Step = isAdmitted
    ? { state: 'done', icon: 'flag', title: 'Допущен организатором' }
    : { state: 'wait', icon: 'flag', title: 'Допуск организатором', sub: 'После оплаты и документов' };
  const steps = [application(event, reg), payment(event, reg), documents(event, reg), verdict].filter(
    (step) => step !== null,
  );
  // Steps that wait count as well as those to do. With nothing paid or uploaded, payment,
  // documents and verdict make 3.
  const left = steps.filter(({ state }) => state !== 'done').length;
  // Read only when the rider is admitted and something is left. The application and the verdict
  // are done by then, so a settled fee leaves just the documents.
  const admitted = isSettled(event, reg) ? 'Допущен · нужны документы' : 'Допущен · осталась оплата';
  const waiting = `До допуска ${left} ${plural(left, 'шаг', 'шага', 'шагов')}`;
  return { steps, status: left === 0 ? 'Готов к старту' : isAdmitted ? admitted : waiting };
}

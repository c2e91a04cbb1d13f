import { router } from 'expo-router';
import { useState } from 'react';

import { openDm } from '@/chat/openDm';
import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { own } from '@/core/ownKey';
import { rub } from '@/events/page/rub';
import { type Booking, type BookingUser } from '@/events/records/registration';
import { openPassport } from '@/people/openPassport';
import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { fk, GrowInput, useDraft } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { afterSheet } from '@/ui/sheets';
import { useReveal } from '@/ui/sheets/reveal';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, BAD, INFO, OK } from '../frame/look';
import { Sheet } from '../frame/Sheet';
import { ExtrasEditor } from './ExtrasEditor';
import { Section, SumLine, Warning } from './parts';
import {
  bikeOf,
  docLabel,
  docsInfo,
  docStatus,
  isAdmitted,
  isLive,
  isPending,
  nameOf,
  payInfo,
} from './states';

const STATUS_PILL = {
  PENDING: { label: 'Ждёт решения', color: INFO },
  ADMITTED: { label: 'Участник', color: OK },
  REJECTED: { label: 'Отклонён', color: BAD },
};

/** What only the organiser may do. Without it the sheet is a guide's: no money, no documents, no decisions. */
type Powers = {
  eventId: string;
  /** The tour offers extras. */
  hasServices: boolean;
  onAdmit: (booking: Booking) => void;
  onReject: (booking: Booking) => void;
  onPayEdit: (booking: Booking) => void;
  onReviewPayment: (booking: Booking, status: 'APPROVED' | 'REJECTED') => Promise<unknown>;
  onMakeGuide: (user: BookingUser) => void;
  onExtrasSaved: () => void;
};

type SheetProps = {
  org?: Powers;
  onClose: () => void;
  /** `over` is the note that this one was written over. */
  onSaveNote: (booking: Booking, note: string, over: string) => Promise<boolean>;
};

export function ParticipantSheet({ booking, ...props }: SheetProps & { booking: Booking | undefined }) {
  const [scrollRef, reveal] = useReveal();
  // By the booking. A typed note outlasts a reload, and an action for which the sheet has to close.
  const [typed, setTyped] = useState<Record<string, { text: string; over: string } | undefined>>({});
  const stored = booking?.staffNote ?? '';
  const { text, over } = (booking && own(typed, booking.id)) ?? { text: stored, over: stored };
  const unsaved = text.trim() !== stored.trim();
  const type = (next?: string) =>
    booking &&
    setTyped((now) => ({ ...now, [booking.id]: next === undefined ? next : { text: next, over } }));
  const close = (keepsNote: boolean) => {
    if (!keepsNote) type(undefined);
    props.onClose();
  };
  const hasKept = !booking && Object.values(typed).some((note) => note !== undefined);
  useDraft(hasKept, 'Заметка об участнике не сохранена.');
  return (
    <Sheet visible={Boolean(booking)} scrollRef={scrollRef} onClose={() => close(false)}>
      {booking ? (
        <Participant
          key={booking.id}
          booking={booking}
          org={props.org}
          onClose={() => close(unsaved)}
          note={{
            text,
            unsaved,
            onType: type,
            onFocus: () => reveal(),
            async onSave() {
              const { id } = booking;
              if (!(await props.onSaveNote(booking, text.trim(), over))) return;
              setTyped(({ [id]: later, ...others }) =>
                later && later.text !== text ? { ...others, [id]: { ...later, over: text } } : others,
              );
            },
          }}
        />
      ) : null}
    </Sheet>
  );
}

function Participant({
  booking,
  org,
  onClose,
  note,
}: Omit<SheetProps, 'onSaveNote'> & { booking: Booking; note: StaffNoteProps }) {
  const { user } = booking;
  const { docs, toCheck } = docsInfo(booking);
  const afterClosing = (work: () => unknown) => () => {
    onClose();
    afterSheet(work);
  };
  return (
    <>
      <Row gap={12}>
        <Avatar uri={user?.avatarUrl} name={user?.name} size={64} />
        <Column grow gap={3} style={{ alignItems: 'flex-start' }}>
          <Txt role="heading" kind="h1" lines={2}>
            {nameOf(booking)}
          </Txt>
          <Txt kind="note" color={C.mu}>
            {bikeOf(booking)}
          </Txt>
          <Pill {...(own(STATUS_PILL, booking.status) ?? STATUS_PILL.PENDING)} />
        </Column>
      </Row>
      {user ? (
        <Row>
          <Button
            grow
            look="plain"
            icon="chatbubble-outline"
            label="Написать"
            onPress={afterClosing(() => openDm(user.id))}
          />
          <Button
            grow
            look="plain"
            icon="id-card-outline"
            label="Паспорт"
            onPress={afterClosing(() => openPassport(user.id))}
          />
        </Row>
      ) : null}
      {org && isPending(booking) ? (
        <Row>
          <Button grow label="Принять в тур" color={OK} onPress={afterClosing(() => org.onAdmit(booking))} />
          <Button
            grow
            look="tinted"
            label="Отклонить"
            color={BAD}
            onPress={afterClosing(() => org.onReject(booking))}
          />
        </Row>
      ) : null}
      {org && !isLive(booking) && booking.rejectReason ? (
        <Section title="Причина отказа">
          <Txt>{booking.rejectReason}</Txt>
        </Section>
      ) : null}
      {org && isLive(booking) ? (
        <Payment
          booking={booking}
          onReview={org.onReviewPayment}
          onEdit={afterClosing(() => org.onPayEdit(booking))}
        />
      ) : null}
      <ChosenExtras booking={booking} org={org} />
      {org && docs.length > 0 ? (
        <Section title="Документы">
          {docs.map(({ type, status }, at) => (
            <Row key={at}>
              <Txt grow>{docLabel(type)}</Txt>
              <Pill {...docStatus(status)} />
            </Row>
          ))}
          {toCheck > 0 ? (
            <Button
              look="tinted"
              label="Проверить документы"
              color={ACC}
              onPress={afterClosing(() => router.navigate(apiPath`/moderator/${org.eventId}`))}
            />
          ) : null}
        </Section>
      ) : null}
      {isLive(booking) ? <StaffNote {...note} /> : null}
      {org && isAdmitted(booking) ? (
        <>
          {user ? (
            <Button
              look="plain"
              icon="shield-checkmark-outline"
              label="Сделать гидом или техпомощью"
              onPress={afterClosing(() => org.onMakeGuide(user))}
            />
          ) : null}
          <Button
            look="link"
            label="Снять с тура…"
            color={BAD}
            onPress={afterClosing(() => org.onReject(booking))}
          />
        </>
      ) : null}
    </>
  );
}

function Payment({
  booking,
  onReview,
  onEdit,
}: {
  booking: Booking;
  onReview: Powers['onReviewPayment'];
  onEdit: () => void;
}) {
  const [reviewing, locked] = usePressLock();
  const { amount, paid, state, color } = payInfo(booking);
  if (state === 'free') return null;
  return (
    <Section title="Оплата">
      <Row style={{ alignItems: 'baseline' }}>
        <Txt kind="title">{rub(paid)}</Txt>
        <Txt kind="note" color={C.mu}>
          из {rub(amount)}
        </Txt>
      </Row>
      <Bar label="Внесено" share={paid / Math.max(1, amount)} color={color} height={8} />
      {paid > amount ? <Warning>Переплата {rub(paid - amount)}</Warning> : null}
      {booking.amountManual ? (
        <Txt kind="note" color={C.mu}>
          Сумма задана вручную
        </Txt>
      ) : null}
      {state === 'check' ? (
        <>
          <Warning>Участник прислал чек — проверьте поступление</Warning>
          <Row>
            {booking.paymentDocUrl ? (
              <Button
                look="plain"
                icon="receipt-outline"
                label="Открыть чек"
                onPress={() => openExternal(booking.paymentDocUrl)}
              />
            ) : null}
            <Button
              grow
              label="Принять"
              color={OK}
              disabled={reviewing}
              onPress={() => locked(() => onReview(booking, 'APPROVED'))}
            />
            <Button
              look="tinted"
              label="Нет"
              spoken="Отклонить чек"
              color={BAD}
              disabled={reviewing}
              onPress={() => locked(() => onReview(booking, 'REJECTED'))}
            />
          </Row>
        </>
      ) : null}
      {isAdmitted(booking) ? (
        <Button look="plain" icon="cash-outline" label="Сумма и внесённое" onPress={onEdit} />
      ) : null}
    </Section>
  );
}

function ChosenExtras({ booking, org }: { booking: Booking; org?: Powers }) {
  const [editing, setEditing] = useState(false);
  const extras = listOf(booking.tourExtras);
  const discount = org && booking.personalDiscount;
  if (extras.length === 0 && !org?.hasServices && !discount) return null;
  const link = (
    <Button
      small
      look="link"
      label="Изменить"
      spoken="Изменить доп. услуги и скидку"
      color={ACC}
      onPress={() => setEditing(true)}
    />
  );
  return (
    <Section title="Доп. услуги" right={org && isLive(booking) && !editing ? link : null}>
      {editing ? (
        <ExtrasEditor
          regId={booking.id}
          onCancel={() => setEditing(false)}
          onSaved={() => {
            setEditing(false);
            org?.onExtrasSaved();
          }}
        />
      ) : (
        <>
          {extras.map(({ id, label, price }) => (
            <SumLine key={id} label={label} sum={org && price != null ? rub(price) : undefined} />
          ))}
          {extras.length === 0 ? (
            <Txt kind="note" color={C.mu}>
              Не выбраны
            </Txt>
          ) : null}
          {discount ? (
            <SumLine
              label="Скидка участнику"
              sum={`−${discount.kind === 'PCT' ? `${discount.value} %` : rub(discount.value)}`}
            />
          ) : null}
          {discount?.note ? (
            <Txt kind="note" color={C.mu}>
              Основание: {discount.note}
            </Txt>
          ) : null}
        </>
      )}
    </Section>
  );
}

type StaffNoteProps = {
  text: string;
  unsaved: boolean;
  onType: (text: string) => void;
  onSave: () => Promise<unknown>;
  onFocus: () => void;
};

function StaffNote({ text, unsaved, onType, onSave, onFocus }: StaffNoteProps) {
  useDraft(unsaved, 'Заметка не будет сохранена.');
  const [saving, locked] = usePressLock();
  return (
    <Section title="Заметка команды">
      <GrowInput
        aria-label="Заметка команды"
        placeholder="Поселить вместе, помочь с выгрузкой, аллергия…"
        minHeight={64}
        maxLength={1000}
        style={[fk.inp, { marginBottom: 0 }]}
        value={text}
        onChangeText={onType}
        onFocus={onFocus}
      />
      <Txt kind="note" color={C.mu}>
        Видят организаторы и гиды. Участник — нет.
      </Txt>
      {unsaved ? (
        <Button label="Сохранить заметку" color={ACC} busy={saving} onPress={() => locked(onSave)} />
      ) : null}
    </Section>
  );
}

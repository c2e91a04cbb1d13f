/*
 * Lets a rider choose a class and register, or says why that is not possible now. RegistrationCard
 * branches on the event: a draft gets a notice, an open registration gets ClassChoice, and the
 * rest get the reason for the closure. ClassChoice holds the only state, the selected class id; a
 * ClassRow reports its press, and the button passes the id to register.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { classColor, classLabel } from '@/events/classes';
import { type EventRecord } from '@/events/records/event';
import { type EventClass } from '@/events/records/race';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceProps } from '../page/useRace';
import { capacityOf, metaLine, placesLine, placesOf } from '../registration/classes';
import { ClassPlate } from '../registration/ClassMarks';
import { NameMissing } from '../registration/NameMissing';
import { isFree, riderDiscount } from '../rules/fees';
import { isRegistrationOpen } from '../rules/regState';
import { Eyebrow, Footnote } from './cardParts';
import { PriceBox } from './PriceBox';

/**
 * DRAFT is tested before isRegistrationOpen, so a draft never shows the class list, whatever that
 * function answers.
 */
export function RegistrationCard({ race }: RaceProps) {
  const { event } = race;
  // Used only when the event gives no reason of its own; an empty reason counts as none.
  const closed = event.status === 'REG_CLOSED' ? 'Регистрация приостановлена' : 'Регистрация закрыта';
  return (
    <Panel gap={12}>
      <Eyebrow>РЕГИСТРАЦИЯ</Eyebrow>
      {event.status === 'DRAFT' ? (
        <Txt color={C.mu}>Регистрация откроется после публикации гонки</Txt>
      ) : isRegistrationOpen(event) ? (
        <ClassChoice race={race} />
      ) : (
        <>
          <Title event={event}>{event.registrationClosedReason || closed}</Title>
          <Txt kind="bodySm" color={C.mu}>
            Следите за обсуждением — организатор сообщит, если места освободятся.
          </Txt>
        </>
      )}
    </Panel>
  );
}

function Title({ event, children }: { event: EventRecord; children: string }) {
  // A capacity of 0 hides the count. A missing registeredCount is shown as 0, as in 'Записались 0
  // из 40'.
  const capacity = capacityOf(event);
  return (
    <Row wrap style={styles.title}>
      <Oswald role="heading" bold size={22}>
        {children}
      </Oswald>
      {capacity > 0 ? (
        <Txt kind="caption" color={C.mu2}>{`Записались ${event.registeredCount ?? 0} из ${capacity}`}</Txt>
      ) : null}
    </Row>
  );
}

/**
 * The button stays disabled until a class is selected and the profile is complete, and NameMissing
 * tells the rider what to fill in. The price box takes the event alone, so prices do not change
 * with the selected class.
 */
function ClassChoice({ race: { ctx, event, classes, register } }: RaceProps) {
  const [selectedId, select] = useState<string | null>(null);
  // The class is looked up afresh on each render and not stored. If it fills up or disappears
  // after the choice, selected becomes undefined, the row loses its mark and the button is
  // disabled again.
  const selected = classes.find((one) => one.id === selectedId && !placesOf(one).full);
  return (
    <>
      <Title event={event}>Выберите класс</Title>
      <Column role="radiogroup">
        {classes.map((cls) => (
          <ClassRow key={cls.id} cls={cls} selected={cls === selected} onPress={() => select(cls.id)} />
        ))}
      </Column>
      <PriceBox event={event} myDiscount={riderDiscount(event, ctx.profile)} />
      {ctx.profileComplete ? null : (
        <NameMissing text="Для регистрации заполните имя в профиле" link="Перейти" />
      )}
      <Button
        label={selected ? `Зарегистрироваться · ${classLabel(selected.name)}` : 'Выберите класс'}
        disabled={!selected || !ctx.profileComplete}
        busy={ctx.regLoading}
        onPress={() => selected && register(selected.id)}
      />
      <Footnote>
        {isFree(event)
          ? 'Стартовый номер выдаём сразу. Допуск — после проверки организатором.'
          : 'Стартовый номер выдаём сразу. Допуск — после оплаты и документов.'}
      </Footnote>
    </>
  );
}

/**
 * A full class stays in the list but cannot be pressed, and its spoken label says so. The corner
 * shows 'Мест нет' when full, a count such as '12 / 30' when places is above 0, and nothing
 * otherwise.
 */
function ClassRow({ cls, selected, onPress }: { cls: EventClass; selected: boolean; onPress: () => void }) {
  const { full, taken, places } = placesOf(cls);
  const color = classColor(cls.name);
  const label = classLabel(cls.name);
  const meta = metaLine(cls, 2);
  // Gives text and colour together, or nothing, in which case the line is dropped.
  const few = placesLine(cls, 2);
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={full ? `${label}, мест нет` : label}
      disabled={full}
      onPress={onPress}
      style={[
        styles.row,
        selected && { borderColor: color, backgroundColor: color + '14' },
        full && styles.full,
      ]}
    >
      <ClassPlate cls={cls} />
      <Column grow gap={0}>
        <Oswald bold caps size={17} color={readable(color)}>
          {label}
        </Oswald>
        {meta ? (
          <Txt kind="note" color={C.mu}>
            {meta}
          </Txt>
        ) : null}
        {few ? (
          <Txt kind="caption" weight="800" color={readable(few.color)}>
            {few.text}
          </Txt>
        ) : null}
      </Column>
      {full || places > 0 ? (
        <Txt kind="caption" color={full ? C.red : C.mu}>
          {full ? 'Мест нет' : `${taken} / ${places}`}
        </Txt>
      ) : null}
      <Icon
        name={selected ? 'radio-button-on' : 'radio-button-off'}
        size={22}
        color={selected ? color : C.mu3}
      />
    </Pressable>
  );
}

/**
 * The border is 2 wide in both states and only changes colour, so selecting a row does not shift
 * its content.
 */
const styles = StyleSheet.create({
  title: { justifyContent: 'space-between', rowGap: 0, marginTop: -8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 8,
    borderRadius: T.radius.md,
    borderWidth: 2,
    borderColor: C.brd,
  },
  full: { opacity: 0.55 },
});

import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { dial } from '@/core/links/links';
import { own } from '@/core/ownKey';
import { formatPhone } from '@/core/text/phone';
import { formatDate } from '@/core/time/dates';
import { dateLong, hoursText, written } from '@/garage/format';
import { rub, toneColor } from '@/garage/requestTexts';
import { type RequestResult, type ServiceRequest } from '@/garage/serviceRequest';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { hasMechanic, sideOf } from './moves';
import { statusLineOf } from './statusLine';

const PARTS = { SELF: 'Предоставляет заказчик', MECHANIC: 'Закупает исполнитель' };

const timeRu = (at: string | null | undefined) =>
  written(at, (date) => formatDate(date, { hour: '2-digit', minute: '2-digit' }));

/** A request as the paper that a workshop would write. */
export function WorkOrder({ request, onChat }: { request: ServiceRequest; onChat: () => void }) {
  const { number, createdAt, moto, owner, executor, result, priceEstimate } = request;
  const { text, tone, icon } = statusLineOf(request);
  const other = sideOf(request) === 'owner' ? executor : owner;
  const isMechanic = hasMechanic(request);
  return (
    <Panel gap={14}>
      <Column gap={4} style={styles.head}>
        <Txt role="heading" kind="title">
          {number ? `Заказ-наряд № ${number}` : 'Заказ-наряд'}
        </Txt>
        <Txt kind="bodySm" color={C.mu}>
          от {dateLong(createdAt)}, {timeRu(createdAt)}
        </Txt>
        <Pill outlined wraps label={text} icon={icon} color={toneColor(tone)} style={styles.status} />
      </Column>
      <Section title="Техника">
        <Line label="Марка и модель" value={moto?.title} />
        <Line label="Год выпуска" value={moto?.year} />
        <Line label="VIN" value={moto?.vin} />
        <Line label="Моточасы" value={hoursText(moto?.hours)} />
      </Section>
      <Section title="Заказчик">
        <Line label="Имя" value={owner?.name} />
        <Line label="Телефон" value={formatPhone(owner?.phone)} onPress={() => dial(owner!.phone!)} />
      </Section>
      <Section
        title="Исполнитель"
        right={
          request.chatId ? (
            <IconButton
              size={34}
              icon="chatbubble-ellipses-outline"
              color={C.accTxt}
              label={`Написать: ${other?.name ?? ''}`}
              onPress={onChat}
            />
          ) : null
        }
      >
        <Line label={isMechanic ? 'Механик' : 'Сервис'} value={executor?.name} />
        {isMechanic ? (
          <Line label="Клуб" value={executor?.teamName} />
        ) : (
          <Line label="Город" value={executor?.city} />
        )}
      </Section>
      <Section title="Обращение">
        <Line label="Вид работ" value={request.reasonTitle} />
        <Works works={request.works} />
        <Quote by="Со слов заказчика" text={request.comment} />
      </Section>
      <Section title="Условия">
        <Line label="Дата приёма техники" value={dateLong(atNoon(request.plannedAt)) || 'Не согласована'} />
        <Line label="Запчасти" value={own(PARTS, request.partsMode) ?? 'Не указано'} />
        <Line
          label="Предварительная стоимость"
          value={priceEstimate ? rub(priceEstimate) : 'Определит исполнитель'}
        />
        <Quote
          by="Комментарий исполнителя"
          text={request.status === 'DECLINED' ? null : request.executorNote}
        />
      </Section>
      {result ? <Result result={result} /> : null}
    </Panel>
  );
}

/** A day without a time is that day in every zone. */
const atNoon = (day: string | null | undefined) => (day?.length === 10 ? `${day}T12:00:00` : day);

const Result = ({ result: { works, hours, note, amount } }: { result: RequestResult }) => (
  <Section title="Выполненные работы">
    <Works works={works} />
    <Line label="Моточасы при выдаче" value={hours == null ? null : hoursText(hours)} />
    <Quote by="Комментарий исполнителя" text={note} />
    <Row>
      <Txt kind="h2" grow>
        Итого
      </Txt>
      <Txt kind="title" style={T.text.num}>
        {rub(amount)}
      </Txt>
    </Row>
  </Section>
);

const Section = ({ title, right, children }: { title: string; right?: ReactNode; children: ReactNode }) => (
  <Column style={styles.section}>
    <Row>
      <Txt role="heading" kind="label" color={C.mu2} grow>
        {title}
      </Txt>
      {right}
    </Row>
    {children}
  </Column>
);

/** A line without a value is left out. */
const Line = ({
  label,
  value,
  onPress,
}: {
  label: string;
  value?: string | number | null;
  onPress?: () => void;
}) =>
  value ? (
    <Row gap={12} style={styles.line}>
      <Txt color={C.mu} style={styles.label}>
        {label}
      </Txt>
      <Txt
        grow
        weight="700"
        color={onPress ? C.accTxt : C.text}
        selectable={!onPress}
        role={onPress && 'link'}
        onPress={onPress}
        style={styles.value}
      >
        {value}
      </Txt>
    </Row>
  ) : null;

const Works = ({ works }: { works?: { title: string }[] | null }) =>
  works?.map(({ title }, i) => (
    <Txt key={i}>
      {i + 1}. {title}
    </Txt>
  ));

const Quote = ({ by, text }: { by: string; text?: string | null }) =>
  text ? (
    <Txt kind="bodySm" color={C.mu}>
      {by}: «{text}»
    </Txt>
  ) : null;

const styles = StyleSheet.create({
  head: { alignItems: 'flex-start' },
  status: { marginTop: 6, maxWidth: '100%' },
  section: { paddingTop: 12, borderTopWidth: 1, borderTopColor: C.brd },
  line: { alignItems: 'flex-start' },
  label: { maxWidth: '55%' },
  value: { ...T.text.num, textAlign: 'right' },
});

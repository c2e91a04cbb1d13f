import { useToday } from '@/core/load/renewed';
import { hoursText } from '@/garage/format';
import { rub } from '@/garage/requestTexts';
import { Button } from '@/ui/controls/Button';
import { DateField, FieldError, FormSheet, TextField } from '@/ui/form';
import { Icon, type IconName } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { afterSheet, runAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { digits, type MoveSheetProps, NOTE_FIELD, ButtonHint, useSheetForm } from './sheetForm';

export function AcceptSheet(props: MoveSheetProps) {
  const start = { plannedAt: props.request.plannedAt ?? '', priceEstimate: '', note: '' };
  const { values, field, submit, frame } = useSheetForm('accept', props, start);
  const today = useToday();
  const day = field('plannedAt');
  return (
    <FormSheet
      {...frame}
      title="Принять заявку"
      submitLabel="Принять"
      onSubmit={() =>
        submit({
          plannedAt: values.plannedAt || null,
          priceEstimate: digits(values.priceEstimate),
          note: values.note,
        })
      }
      footer={<ButtonHint>Владелец получит уведомление и сообщение в чате.</ButtonHint>}
    >
      <DateField
        label="Когда привезти"
        placeholder="Не указано"
        minimumDate={today}
        value={day.value}
        error={day.error}
        onChange={day.onChangeText}
      />
      <FieldError text={day.error} />
      <TextField
        label="Примерная стоимость, ₽"
        placeholder="6000"
        keyboardType="number-pad"
        {...field('priceEstimate')}
      />
      <TextField
        label="Комментарий"
        placeholder="Возьму колодки, приезжайте к 10"
        {...NOTE_FIELD}
        {...field('note')}
      />
    </FormSheet>
  );
}

export function DeclineSheet(props: MoveSheetProps) {
  const { values, field, fail, submit, frame } = useSheetForm('decline', props, { note: '' });
  return (
    <FormSheet
      {...frame}
      title="Не можете взять?"
      submitLabel="Отправить ответ"
      onSubmit={() => (values.note.trim() ? submit(values) : fail('note', 'Напишите причину'))}
      footer={
        <ButtonHint>
          Владелец увидит причину и сможет отправить заявку другому механику или в сервис.
        </ButtonHint>
      }
    >
      <TextField label="Причина" placeholder="Нет мест до ноября" {...NOTE_FIELD} {...field('note')} />
    </FormSheet>
  );
}

export function ConfirmSheet({ request, run, onChat, ...sheet }: MoveSheetProps) {
  const { works, hours, amount, note } = request.result ?? {};
  const ask = () => {
    sheet.onClose();
    afterSheet(onChat);
  };
  return (
    <FormSheet
      {...sheet}
      title="Принять работы"
      submitLabel="Принять"
      onSubmit={() => void runAction(() => run('confirm'))}
      footer={
        request.chatId ? (
          <Button look="plain" label="Есть вопрос" disabled={sheet.busy} onPress={ask} />
        ) : null
      }
    >
      <Txt color={C.mu}>Проверьте работы. После приёмки они попадут в журнал, а сроки ТО пересчитаются.</Txt>
      <Panel gap={6} style={{ marginVertical: 12, backgroundColor: C.bg3 }}>
        {works?.map(({ title }, i) => (
          <Txt key={i} weight="600">
            • {title}
          </Txt>
        ))}
        <Fact icon="speedometer-outline" text={`Моточасы: ${hoursText(hours ?? request.moto?.hours)}`} />
        <Fact icon="cash-outline" text={`Сумма: ${rub(amount)}`} />
        {note ? (
          <Txt kind="bodySm" color={C.mu}>
            «{note}»
          </Txt>
        ) : null}
      </Panel>
    </FormSheet>
  );
}

const Fact = ({ icon, text }: { icon: IconName; text: string }) => (
  <Row gap={6}>
    <Icon name={icon} size={14} color={C.mu} />
    <Txt kind="bodySm" color={C.mu} style={T.text.num}>
      {text}
    </Txt>
  </Row>
);

import { StyleSheet } from 'react-native';

import { type Id } from '@/core/api/record';
import { hoursField } from '@/garage/typed';
import { Pressable } from '@/platform/screen/Pressable';
import { FieldError, FormSheet, Label, Row2, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { digits, type MoveSheetProps, NOTE_FIELD, ButtonHint, useSheetForm } from './sheetForm';

const MOST_LINES = 10;

/** The last line that gets a text brings an empty one after it. */
function withLine(lines: string[], at: number, text: string): string[] {
  const next = lines.map((line, i) => (i === at ? text : line));
  return at === lines.length - 1 && text.trim() && lines.length < MOST_LINES ? [...next, ''] : next;
}

/** The executor's report. */
export function ReadySheet(props: MoveSheetProps) {
  const { request } = props;
  const works = (request.works ?? []).flatMap(({ id, title }) => (id == null ? [] : { id, title }));
  const { values, errors, field, fail, clear, set, submit, frame } = useSheetForm('ready', props, {
    works: works.map(({ id }) => id),
    lines: [''],
    hours: request.moto?.hours ? hoursField(request.moto.hours) : '',
    amount: String(request.priceEstimate || ''),
    note: '',
  });
  const ticked = values.works;

  const toggle = (id: Id) =>
    set({ works: ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id] });

  function report() {
    const extraWorks = values.lines.map((line) => line.trim()).filter(Boolean);
    if (!ticked.length && !extraWorks.length) return fail('works', 'Отметьте выполненные работы');
    const hours = values.hours.replace(',', '.').trim() || null;
    return submit({
      doneWorkIds: ticked,
      extraWorks,
      hours,
      amount: digits(values.amount),
      note: values.note,
    });
  }

  return (
    <FormSheet
      {...frame}
      title="Работы готовы"
      submitLabel="Готово"
      onSubmit={report}
      footer={
        <ButtonHint>
          Владелец примет работы, и они попадут в его журнал с отметкой «Подтверждено механиком».
        </ButtonHint>
      }
    >
      <Label>Что сделано</Label>
      {works.map(({ id, title }) => {
        const isDone = ticked.includes(id);
        return (
          <Pressable
            key={id}
            role="checkbox"
            aria-label={title}
            aria-checked={isDone}
            onPress={() => toggle(id)}
            style={[styles.work, isDone && styles.done]}
          >
            <Icon name={isDone ? 'checkbox' : 'square-outline'} size={22} color={isDone ? C.grn : C.mu2} />
            <Txt grow>{title}</Txt>
          </Pressable>
        );
      })}
      {values.lines.map((line, i) => {
        const placeholder = i ? 'Ещё работа' : 'Другая работа, например «Замена колодок»';
        return (
          <TextField
            key={i}
            aria-label={placeholder}
            placeholder={placeholder}
            value={line}
            onChangeText={(text) => {
              set({ lines: withLine(values.lines, i, text) });
              clear('works');
            }}
          />
        );
      })}
      <FieldError text={errors.works} />
      <Row2>
        <TextField style={styles.half} label="Моточасы" keyboardType="decimal-pad" {...field('hours')} />
        <TextField
          style={styles.half}
          label="Сумма, ₽"
          placeholder="0"
          keyboardType="number-pad"
          {...field('amount')}
        />
      </Row2>
      <TextField label="Комментарий" placeholder="Колодки были в ноль" {...NOTE_FIELD} {...field('note')} />
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  work: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    marginBottom: 8,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
  },
  done: { borderColor: C.grn + '66' },
  half: { flex: 1 },
});

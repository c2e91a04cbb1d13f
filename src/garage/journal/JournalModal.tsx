import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dayKey, fmtDateDots } from '@/core/time/civilDay';
import {
  Chips,
  DateField,
  FieldError,
  fk,
  FormSheet,
  GrowInput,
  Label,
  TextField,
  useFormErrors,
  useKeptForm,
} from '@/ui/form';
import { another } from '@/ui/sheets/another';
import { useReveal } from '@/ui/sheets/reveal';
import { Txt } from '@/ui/Txt';

import { WorkChips } from '../plan/WorkChips';
import { type FullVehicle, type MaintenanceReminder, type ServiceRecord } from '../records';
import { GARAGE } from '../useGarage';
import { COST_CATEGORIES } from './categories';
import { CostFields } from './CostFields';
import {
  editedEntry,
  type EntryForm,
  type EntryPayload,
  entryPayload,
  isSameEntry,
  keptEntry,
  newEntry,
  takesWorks,
} from './entryForm';

const CATEGORIES = Object.entries(COST_CATEGORIES).map(([key, category]) => ({ key, ...category }));

type JournalModalProps = {
  visible: boolean;
  motorcycleId: Id;
  currentHours: number;
  reminders: readonly MaintenanceReminder[];
  /** The works that a new entry opens with. */
  prefill?: { works: Id[] };
  editRecord?: ServiceRecord;
  onSave: () => void;
  onClose: () => void;
};

/** Writes one entry of the service book. It takes its values when it is mounted. */
export function JournalModal(props: JournalModalProps) {
  const { visible, motorcycleId, currentHours, reminders, prefill, editRecord, onSave, onClose } = props;
  const [opened] = useState(() => {
    const today = dayKey(new Date());
    return editRecord ? editedEntry(today, editRecord) : newEntry(today, currentHours, prefill?.works);
  });
  const { touched, change, ...kept } = useKeptForm<EntryForm>(
    editRecord ? `entry ${editRecord.id}` : `entry of ${motorcycleId}`,
    props,
    editRecord ? {} : keptEntry(opened, motorcycleId),
  );
  const form = { ...opened, ...touched };
  const { errors, fail, clear } = useFormErrors();
  const [scrollRef, reveal] = useReveal();

  function add(body: EntryPayload) {
    const vehicle = apiPath`/garage/${motorcycleId}`;
    const recordsOf = (full?: FullVehicle) => full && listOf(full.service?.records);
    return arrivalsAt(`${vehicle}/service`)({
      what: body,
      send: () => write.post(`${vehicle}/service`, body),
      read: async () => recordsOf(await readFresh<FullVehicle>(`${vehicle}?full=1`))!,
      before: kept.isRetry ? undefined : recordsOf(api.peek(`${vehicle}?full=1`)),
      isIt: (record) => isSameEntry(record, body),
      isRetry: kept.isRetry,
      wantsAnother: kept.isRetry && another('запись'),
    });
  }

  function save() {
    if (!form.date) return fail('date', 'Укажите дату записи');
    const body = entryPayload(form, !editRecord, reminders);
    return kept.save(
      async () => {
        if (editRecord) await write.put(apiPath`/moto/service/${editRecord.id}`, body);
        else await add(body);
        onSave();
        onClose();
      },
      { drop: GARAGE },
    );
  }

  return (
    <FormSheet
      visible={visible}
      title={editRecord ? 'Редактирование записи' : 'Новая запись'}
      snapTo="95%"
      contentPan={false}
      scrollRef={scrollRef}
      changed={kept.changed}
      submitLabel="Сохранить"
      busy={kept.saving}
      onSubmit={() => void save()}
      onClose={kept.leave}
    >
      <Label>Категория затрат</Label>
      <Chips items={CATEGORIES} value={form.category} onChange={(category) => change({ category })} />
      {takesWorks(form, !editRecord) && reminders.length > 0 ? (
        <>
          <Label>Работы по регламенту</Label>
          <Txt style={fk.hint}>Отметьте выполненное — сроки в графике пересчитаются автоматически</Txt>
          <WorkChips works={reminders} ticked={form.works} onChange={(works) => change({ works })} />
        </>
      ) : null}
      <DateField
        label="Дата"
        placeholder="Выбрать дату"
        format={fmtDateDots}
        maximumDate={new Date()}
        value={form.date}
        error={errors.date}
        onChange={(date) => {
          clear('date');
          change({ date });
        }}
      />
      <FieldError text={errors.date} />
      <TextField
        label="Моточасы при выполнении"
        placeholder="Текущие моточасы"
        keyboardType="decimal-pad"
        value={form.motoHoursAtService}
        onChangeText={(motoHoursAtService) => change({ motoHoursAtService })}
      />
      <Label>Описание</Label>
      <GrowInput
        aria-label="Описание"
        placeholder="Заменил масло и фильтр…"
        minHeight={72}
        style={fk.inp}
        value={form.description}
        onChangeText={(description) => change({ description })}
      />
      <CostFields form={form} onChange={change} onFocus={() => reveal()} />
    </FormSheet>
  );
}

import { useState } from 'react';

import { Chips, FormSheet, Label, TextField } from '@/ui/form';
import { showToast, useAction } from '@/ui/sheets';
import { useReveal } from '@/ui/sheets/reveal';

import { hoursText } from '../format';
import { ownWork, type OwnWorkForm, type OwnWorkPayload, type Repeat } from './ownWork';

const REPEATS: { key: Repeat; label: string }[] = [
  { key: 'H', label: 'моточасы' },
  { key: 'M', label: 'месяцы' },
  { key: 'NONE', label: 'разово' },
];

type OwnWorkSheetProps = {
  visible: boolean;
  hours: number;
  onSave: (work: OwnWorkPayload) => Promise<void>;
  onClose: () => void;
};

/** A work that belongs to no plan. */
export function OwnWorkSheet({ visible, hours, onSave, onClose }: OwnWorkSheetProps) {
  const [form, setForm] = useState<OwnWorkForm>({ title: '', repeat: 'H', interval: '', due: '' });
  const change = (part: Partial<OwnWorkForm>) => setForm((now) => ({ ...now, ...part }));
  const [saving, run] = useAction();
  const [scrollRef, reveal] = useReveal();
  const inMonths = form.repeat === 'M';
  const unit = inMonths ? 'N месяцев' : 'N моточасов';

  function saveReminder() {
    const work = ownWork(form, hours, new Date());
    if ('refusal' in work) showToast(work.refusal);
    else void run(() => onSave(work.body));
  }

  return (
    <FormSheet
      visible={visible}
      title="Своя работа"
      snapTo="85%"
      contentPan={false}
      scrollRef={scrollRef}
      submitLabel="Сохранить"
      busy={saving}
      onSubmit={saveReminder}
      onClose={onClose}
    >
      <TextField
        label="Название"
        placeholder="Замена масла"
        value={form.title}
        onChangeText={(title) => change({ title })}
      />
      <Label>Повторение</Label>
      <Chips fill items={REPEATS} value={form.repeat} onChange={(key) => change({ repeat: key as Repeat })} />
      {form.repeat === 'NONE' ? null : (
        <TextField
          label={`Интервал — каждые ${unit}`}
          placeholder={inMonths ? '12' : '15'}
          keyboardType="numeric"
          value={form.interval}
          onChangeText={(interval) => change({ interval })}
          onFocus={() => reveal()}
        />
      )}
      <TextField
        label={`Ближайший срок — через ${unit}${inMonths ? '' : ` (сейчас ${hoursText(hours)})`}`}
        placeholder={inMonths ? '6' : '10'}
        keyboardType="numeric"
        value={form.due}
        onChangeText={(due) => change({ due })}
        onFocus={() => reveal()}
      />
    </FormSheet>
  );
}

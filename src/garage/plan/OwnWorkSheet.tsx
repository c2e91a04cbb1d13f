import { type Id } from '@/core/api/record';
import { Chips, FormSheet, Label, TextField, useKeptForm } from '@/ui/form';
import { showToast } from '@/ui/sheets';
import { useReveal } from '@/ui/sheets/reveal';

import { hoursText } from '../format';
import { ownWork, type OwnWorkForm, type OwnWorkPayload, type Repeat } from './ownWork';

const REPEATS: { key: Repeat; label: string }[] = [
  { key: 'H', label: 'моточасы' },
  { key: 'M', label: 'месяцы' },
  { key: 'NONE', label: 'разово' },
];

const EMPTY: OwnWorkForm = { title: '', repeat: 'H', interval: '', due: '' };

type OwnWorkSheetProps = {
  visible: boolean;
  motoId: Id;
  hours: number;
  onSave: (work: OwnWorkPayload, isRetry: boolean) => Promise<void>;
  onClose: () => void;
};

/** A work that belongs to no plan. */
export function OwnWorkSheet({ visible, motoId, hours, onSave, onClose }: OwnWorkSheetProps) {
  const { touched, change, ...kept } = useKeptForm<OwnWorkForm & { from: number }>(`work of ${motoId}`, {
    visible,
    onClose,
  });
  const form = { ...EMPTY, ...touched };
  // "In ten hours" counts from the reading that stood there when it was typed, also after a ride.
  const from = (form.due && touched.from) || hours;
  const [scrollRef, reveal] = useReveal();
  const inMonths = form.repeat === 'M';
  const unit = inMonths ? 'N месяцев' : 'N моточасов';

  function saveReminder() {
    const work = ownWork(form, from, new Date());
    if ('refusal' in work) showToast(work.refusal);
    else void kept.save(() => onSave(work.body, kept.isRetry));
  }

  return (
    <FormSheet
      visible={visible}
      title="Своя работа"
      snapTo="85%"
      contentPan={false}
      scrollRef={scrollRef}
      submitLabel="Сохранить"
      busy={kept.saving}
      onSubmit={saveReminder}
      changed={kept.changed}
      onClose={kept.leave}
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
        label={`Ближайший срок — через ${unit}${inMonths ? '' : ` (${from === hours ? 'сейчас' : 'считая от'} ${hoursText(from)})`}`}
        placeholder={inMonths ? '6' : '10'}
        keyboardType="numeric"
        value={form.due}
        onChangeText={(due) => change({ due, from: hours })}
        onFocus={() => reveal()}
      />
    </FormSheet>
  );
}

import { useState } from 'react';

import { FormSheet, TextField } from '@/ui/form';
import { useAction } from '@/ui/sheets';

import { rounded } from '../format';
import { type HoursCounter } from '../records';
import { TotalRow } from '../TotalRow';
import { hoursField, typedHours } from '../typed';

export type Reading = { counterId: string; hours: number };

type HoursModalProps = {
  visible: boolean;
  counters: readonly HoursCounter[];
  /** One for each counter, changed or not, in their order. */
  onSubmit: (readings: Reading[]) => Promise<void>;
  onClose: () => void;
};

/** Corrects a vehicle's counters of engine hours. */
export function HoursModal({ visible, counters, onSubmit, onClose }: HoursModalProps) {
  // A field follows its counter until it is touched.
  const [typed, setTyped] = useState<ReadonlyMap<string, string>>(new Map());
  const [saving, run] = useAction();
  const fields = counters.map(({ id, name, hours }) => {
    const counterId = String(id);
    return { counterId, name, text: typed.get(counterId) ?? hoursField(hours ?? 0) };
  });
  const readings = fields.map(({ counterId, text }) => ({ counterId, hours: typedHours(text) ?? 0 }));
  const total = readings.reduce((sum, { hours }) => sum + hours, 0);

  async function save() {
    if (await run(() => onSubmit(readings))) onClose();
  }

  return (
    <FormSheet
      visible={visible}
      title="Моточасы"
      submitLabel="Сохранить"
      busy={saving}
      disabled={!counters.length}
      onSubmit={() => void save()}
      onClose={onClose}
    >
      <TotalRow total={`${rounded(total, 1).toFixed(1)} мч`} />
      {fields.map(({ counterId, name, text }) => (
        <TextField
          key={counterId}
          label={name ?? undefined}
          placeholder="0"
          keyboardType="decimal-pad"
          selectTextOnFocus
          value={text}
          onChangeText={(next) => setTyped((now) => new Map(now).set(counterId, next))}
        />
      ))}
    </FormSheet>
  );
}

import { type Id } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { FormSheet, TextField, useKeptForm } from '@/ui/form';

import { rounded } from '../format';
import { type HoursCounter } from '../records';
import { TotalRow } from '../TotalRow';
import { hoursField, typedHours } from '../typed';

export type Reading = { counterId: string; hours: number };

type HoursModalProps = {
  visible: boolean;
  motoId: Id;
  counters: readonly HoursCounter[];
  /** One for each counter, changed or not, in their order. */
  onSubmit: (readings: Reading[]) => Promise<void>;
  onClose: () => void;
};

/** Corrects a vehicle's counters of engine hours. */
export function HoursModal({ visible, motoId, counters, onSubmit, onClose }: HoursModalProps) {
  // A field follows its counter until it is touched.
  const { touched, change, ...kept } = useKeptForm<Record<string, string>>(`hours of ${motoId}`, {
    visible,
    onClose,
  });
  const fields = counters.map(({ id, name, hours }) => {
    const counterId = String(id);
    return { counterId, name, text: own(touched, counterId) ?? hoursField(hours ?? 0) };
  });
  const readings = fields.map(({ counterId, text }) => ({ counterId, hours: typedHours(text) ?? 0 }));
  const total = readings.reduce((sum, { hours }) => sum + hours, 0);

  async function save() {
    await onSubmit(readings);
    onClose();
  }

  return (
    <FormSheet
      visible={visible}
      title="Моточасы"
      submitLabel="Сохранить"
      busy={kept.saving}
      disabled={!counters.length}
      changed={kept.changed}
      onSubmit={() => void kept.save(save)}
      onClose={kept.leave}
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
          onChangeText={(next) => change({ [counterId]: next })}
        />
      ))}
    </FormSheet>
  );
}

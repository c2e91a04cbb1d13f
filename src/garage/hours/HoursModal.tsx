import { useState } from 'react';

import { type Id } from '@/core/api/record';
import { FormSheet, TextField, useKeptForm } from '@/ui/form';

import { rounded } from '../format';
import { type HoursCounter } from '../records';
import { TotalRow } from '../TotalRow';
import { hoursFields, leftReading, type Reading, readingsToSend, type TypedReadings } from './readings';

type HoursModalProps = {
  visible: boolean;
  motoId: Id;
  counters: readonly HoursCounter[];
  onSubmit: (readings: Reading[]) => Promise<void>;
  onClose: () => void;
};

/** Corrects a vehicle's counters of engine hours. */
export function HoursModal({ visible, motoId, counters, onSubmit, onClose }: HoursModalProps) {
  const [opening] = useState(Date.now);
  const { touched, change, ...kept } = useKeptForm<TypedReadings>(
    `hours of ${motoId}`,
    { visible, onClose },
    { fits: (typed) => counters.some((counter) => leftReading(counter, typed)) },
  );
  const fields = hoursFields(counters, touched, opening);
  const total = fields.reduce((sum, { hours }) => sum + hours, 0);

  async function save() {
    await onSubmit(readingsToSend(fields));
    onClose();
  }

  return (
    <FormSheet
      visible={visible}
      title="Моточасы"
      submitLabel="Сохранить"
      busy={kept.saving}
      disabled={!counters.length}
      changed={kept.changed && fields.some(({ isChanged }) => isChanged)}
      onSubmit={() => void kept.save(save)}
      onClose={kept.leave}
    >
      <TotalRow total={`${rounded(total, 1).toFixed(1)} мч`} />
      {fields.map(({ counterId, name, text, over }) => (
        <TextField
          key={counterId}
          label={name ?? undefined}
          placeholder="0"
          keyboardType="decimal-pad"
          selectTextOnFocus
          value={text}
          onChangeText={(next) => change({ [counterId]: { text: next, over, opening } })}
        />
      ))}
    </FormSheet>
  );
}

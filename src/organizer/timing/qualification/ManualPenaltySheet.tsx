import { useState } from 'react';
import { ScrollView } from 'react-native';

import { arrivals, type Arrived } from '@/core/api/arrived';
import { type Id } from '@/core/api/record';
import { type PenaltyRequest } from '@/race/course/records';
import { type RaceResultRow } from '@/race/results/records';
import { Button } from '@/ui/controls/Button';
import { FormSheet, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { useReveal } from '@/ui/sheets/reveal';
import { C } from '@/ui/theme';

import { riderLabel, secondsOf } from './penalties';

type ManualPenaltySheetProps = {
  visible: boolean;
  participants: RaceResultRow[];
  /** A failure keeps the sheet open with its fields. */
  onAdd: (penalty: PenaltyRequest, arrived: Arrived) => Promise<void>;
  onClose: () => void;
};

const EMPTY = { registrationId: null as Id | null, reason: '', minutes: '' };

/** A penalty for any other breach of the rules. */
export function ManualPenaltySheet({ visible, participants, onAdd, onClose }: ManualPenaltySheetProps) {
  const [fields, setFields] = useState(EMPTY);
  const [arrived, begin] = useState(arrivals);
  if (!visible && fields !== EMPTY) {
    setFields(EMPTY);
    begin(arrivals);
  }
  const { registrationId, reason, minutes } = fields;
  const change = (part: Partial<typeof fields>) => setFields((now) => ({ ...now, ...part }));
  const [saving, run] = useAction();
  const [scrollRef, reveal] = useReveal();

  const add = () =>
    onAdd(
      {
        registrationId: registrationId!,
        type: 'MANUAL',
        penaltySec: secondsOf(minutes),
        reason: reason || null,
      },
      arrived,
    );

  return (
    <FormSheet
      visible={visible}
      title="Добавить штраф"
      onClose={onClose}
      contentPan={false}
      scrollRef={scrollRef}
      submitLabel={saving ? 'Сохраняем...' : 'Добавить штраф'}
      disabled={registrationId === null || !minutes || saving}
      changed={Boolean(reason || minutes)}
      onSubmit={() => run(add)}
      footer={<Button look="plain" label="Отмена" onPress={onClose} />}
    >
      <Label>Участник</Label>
      <Panel flush style={{ marginBottom: 14 }}>
        <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={{ maxHeight: 260 }}>
          {participants.map(({ registration_id: id, start_number, participant_name }, place) => (
            <ListRow
              key={id}
              oneLine
              divided={place > 0}
              title={riderLabel(start_number, participant_name)}
              selected={id === registrationId}
              titleColor={id === registrationId ? C.accTxt : undefined}
              right={id === registrationId ? <Icon name="checkmark-circle" color={C.acc} /> : null}
              onPress={() => change({ registrationId: id })}
            />
          ))}
        </ScrollView>
      </Panel>
      <TextField
        label="Причина"
        placeholder="Что именно нарушено…"
        value={reason}
        onChangeText={(text) => change({ reason: text })}
        onFocus={() => reveal()}
      />
      <TextField
        label="Штрафное время (минуты)"
        placeholder="60"
        keyboardType="number-pad"
        value={minutes}
        onChangeText={(text) => change({ minutes: text })}
        onFocus={() => reveal()}
      />
    </FormSheet>
  );
}

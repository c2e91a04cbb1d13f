/*
 * Asks for the minutes and the reason of a penalty for one result row. A submission is checked
 * here and then handed to onSubmit; the form closes only when that answers true, so after a false
 * answer the typed values are still there to send again.
 */
import { useState } from 'react';

import { arrivals, type Arrived } from '@/core/api/arrived';
import { usePressLock } from '@/core/load/pressLock';
import { wholeNumber } from '@/core/text/numbers';
import { Button } from '@/ui/controls/Button';
import { TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { showToast } from '@/ui/sheets';
import { CenterCard } from '@/ui/sheets/CenterCard';
import { C } from '@/ui/theme';

import { type PenaltyTarget, suggestedReason } from './penalty';

type PenaltyFormProps = {
  target: PenaltyTarget;
  /** True when the penalty is given. */
  onSubmit: (target: PenaltyTarget, minutes: number, reason: string, arrived: Arrived) => Promise<boolean>;
  onClose: () => void;
};

export function PenaltyForm({ target, onSubmit, onClose }: PenaltyFormProps) {
  const [typed, setTyped] = useState('');
  // Read from the target at mount only, so a different target needs a newly mounted form.
  const [reason, setReason] = useState(suggestedReason(target));
  const [busy, run] = usePressLock();
  // The function itself is passed, so React calls it once at mount, and each submission from this
  // form hands over the same value.
  const [arrived] = useState(arrivals);

  async function submit() {
    // Text that yields no number counts as 0 and is refused like 0 itself, before anything is
    // sent.
    const minutes = wholeNumber(typed) ?? 0;
    if (minutes <= 0) showToast({ text: 'Введите минуты штрафа', tone: 'ok' });
    else if (await onSubmit(target, minutes, reason, arrived)) onClose();
  }

  return (
    <CenterCard title={`Штраф · ${target.row.participant_name ?? ''}`} onClose={onClose}>
      <TextField
        autoFocus
        label="Минуты"
        placeholder="1"
        keyboardType="number-pad"
        value={typed}
        onChangeText={setTyped}
      />
      <TextField label="Причина" placeholder="Нарушение правил…" value={reason} onChangeText={setReason} />
      <Row style={{ marginTop: 6 }}>
        <Button grow look="plain" label="Отмена" onPress={onClose} />
        <Button grow color={C.gold} label="Начислить" busy={busy} onPress={() => void run(submit)} />
      </Row>
    </CenterCard>
  );
}

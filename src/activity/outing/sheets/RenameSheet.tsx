import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { FormSheet, TextField } from '@/ui/form';
import { useAction } from '@/ui/sheets';
import { Txt } from '@/ui/Txt';

import { RIDE_LISTS } from '../../rides';

type RenameSheetProps = {
  visible: boolean;
  onClose: () => void;
  rideId: string;
  note: string;
  onRenamed: (note: string | null) => void;
};

export function RenameSheet({ visible, onClose, rideId, note, onRenamed }: RenameSheetProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const [busy, run] = useAction();
  const text = typed ?? note;

  function close() {
    setTyped(null);
    onClose();
  }

  const saveRename = () =>
    run(
      async () => {
        const saved = await write.patch<Sent<{ note: string }> | null>(apiPath`/rides/${rideId}`, {
          note: text,
        });
        onRenamed(saved?.note ?? (text.trim() || null));
        close();
      },
      { phrase: 'переименовать', drop: RIDE_LISTS },
    );

  return (
    <FormSheet
      title="Название поездки"
      visible={visible}
      onClose={close}
      submitLabel="Сохранить"
      onSubmit={saveRename}
      busy={busy}
    >
      <TextField
        autoFocus
        aria-label="Название"
        placeholder="Напр. Утро в Таймасе"
        maxLength={120}
        returnKeyType="done"
        value={text}
        onChangeText={setTyped}
        onSubmitEditing={saveRename}
      />
      <Txt kind="note" style={{ marginBottom: 8 }}>
        Оставьте пусто — вернём «Личная поездка».
      </Txt>
    </FormSheet>
  );
}

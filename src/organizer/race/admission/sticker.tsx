import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useLastDefined } from '@/core/load/previous';
import { formatDate } from '@/core/time/dates';
import { type Booking } from '@/events/records/registration';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { FormSheet, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

// The sticker with the start number, which is handed out at the desk.

function fmtDateTime(moment: string | null | undefined): string {
  const at = Date.parse(moment ?? '');
  return at ? formatDate(at, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' }) : '';
}

export function Sticker({
  entry,
  onIssue,
  onRevoke,
}: {
  entry: Booking;
  onIssue: () => void;
  onRevoke: () => void;
}) {
  const number = entry.startNumber ?? '';
  if (!entry.stickerIssued)
    return (
      <Button
        look="plain"
        icon="pricetag-outline"
        label={`Выдать наклейку №${number}`}
        style={styles.dashed}
        onPress={onIssue}
      />
    );
  return (
    <Row gap={4} style={styles.issued}>
      <Icon name="pricetag" size={18} color={HUE.green} />
      <Column grow gap={0} style={styles.texts}>
        <Txt weight="700" color={HUE.green}>
          Наклейка №{number} выдана
        </Txt>
        {[entry.stickerNote, fmtDateTime(entry.stickerIssuedAt)].map((line, i) =>
          line ? (
            <Txt key={i} kind="note" color={C.mu}>
              {line}
            </Txt>
          ) : null,
        )}
      </Column>
      <IconButton bare icon="pencil" label="Редактировать" color={C.mu} onPress={onIssue} />
      <IconButton bare icon="trash-outline" label="Удалить" color={C.mu} onPress={onRevoke} />
    </Row>
  );
}

type StickerModalProps = {
  reg: Booking | null;
  onSave: (reg: Booking, note: string) => Promise<unknown>;
  onClose: () => void;
};

/** It closes when the note is saved: a failure does not take it away. */
export function StickerModal({ reg, onSave, onClose }: StickerModalProps) {
  const shown = useLastDefined(reg ?? undefined);
  const [draft, setDraft] = useState({ reg, note: '' });
  if (draft.reg !== reg) setDraft({ reg, note: reg ? (reg.stickerNote ?? '') : draft.note });
  const [saving, run] = useAction();
  return (
    <FormSheet
      visible={reg !== null}
      title={`Наклейка №${shown?.startNumber ?? ''}`}
      submitLabel={shown?.stickerIssued ? 'Сохранить' : 'Выдать'}
      busy={saving}
      changed={draft.note !== (shown?.stickerNote ?? '')}
      onSubmit={() => void (reg && run(() => onSave(reg, draft.note).then(onClose)))}
      onClose={onClose}
      footer={<Button look="link" color={C.mu} label="Отмена" disabled={saving} onPress={onClose} />}
    >
      <Txt center color={C.mu} lines={1} style={styles.rider}>
        {shown?.user?.name}
      </Txt>
      <TextField
        multiline
        autoFocus
        autoCorrect={false}
        spellCheck={false}
        maxLength={500}
        label="Заметка о выдаче"
        placeholder="Куда наклеена, особые приметы — для маршала"
        value={draft.note}
        onChangeText={(note) => setDraft({ reg, note })}
      />
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  dashed: { borderStyle: 'dashed', borderColor: C.brd2, backgroundColor: 'transparent' },
  issued: {
    paddingLeft: 12,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    backgroundColor: HUE.green + '14',
  },
  texts: { paddingLeft: 6 },
  rider: { marginBottom: 10 },
});

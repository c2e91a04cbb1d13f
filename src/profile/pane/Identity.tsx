/*
 * Shows the rider's name, phone number and short ID next to each other in the profile. The name
 * turns into a text input when pressed, with useFieldSave holding the draft and the saving state.
 * The ID is a chip that copies itself to the clipboard and confirms this with a checkmark for two
 * seconds.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { formatPhone } from '@/core/text/phone';
import { copyToClipboard } from '@/platform/device/clipboard';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { field } from '../card/fieldStyles';
import { SaveState } from '../card/SaveState';
import { shortOstraId } from '../ostraId';
import { type ProfileRecord } from '../records';
import { useFieldSave } from './useFieldSave';

const COPIED_MS = 2000;

/** Who the rider is: the name, the phone number and the Ostra ID. */
export const Identity = ({ record, asksName }: { record: ProfileRecord; asksName: boolean }) => (
  <Column grow gap={4}>
    <EditableName value={record.name ?? ''} startsOpen={asksName && !record.name} />
    <Row gap={4}>
      <Txt kind="caption" color={C.mu} lines={1}>
        {formatPhone(record.phone)}
      </Txt>
      <Icon name="checkmark-circle" size={13} color={C.grn} label="Номер подтверждён" />
    </Row>
    <IdChip id={shortOstraId(record.ostraId)} />
  </Column>
);

function EditableName({ value, startsOpen }: { value: string; startsOpen: boolean }) {
  // The input is open from the start only when the caller asks for a name and the record has none.
  const edit = useFieldSave({ field: 'name', value, startsOpen });
  if (edit.editing) {
    return (
      <AppTextInput
        {...edit.input}
        aria-label="Имя и фамилия"
        placeholder="Имя и фамилия"
        placeholderTextColor={C.mu2}
        autoCapitalize="words"
        style={field.input}
      />
    );
  }
  // An empty name is drawn as a muted prompt, which is pressable like a real name. The pencil sits
  // inside SaveState, so the state of the last save appears at the same spot.
  return (
    <Pressable
      role="button"
      hitSlop={8}
      onPress={edit.start}
      style={({ pressed }) => [styles.name, pressed && field.pressed]}
    >
      <Txt kind="h1" color={value ? C.text : C.mu2} lines={3}>
        {value || 'Имя не указано'}
      </Txt>
      <SaveState state={edit.state}>
        <Icon name="pencil" size={13} color={C.mu2} />
      </SaveState>
    </Pressable>
  );
}

function IdChip({ id }: { id: string }) {
  const [copied, setCopied] = useState(false);
  // Runs when copied changes. A second press while the checkmark is shown changes nothing, so the
  // time is not extended: presses at 0 and 1500 ms still end at 2000 ms.
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    // Stops the timer if the chip goes away first, so no state is set after that.
    return () => clearTimeout(timer);
  }, [copied]);

  function copy() {
    // A record without an ID gives an empty string. The press then leaves the clipboard as it was
    // and shows no checkmark.
    if (!id) return;
    copyToClipboard(id);
    setCopied(true);
  }
  return (
    <Pressable
      role="button"
      hitSlop={10}
      onPress={copy}
      style={({ pressed }) => [styles.chip, pressed && field.pressed]}
    >
      <Txt kind="caption" weight="700" color={C.mu}>
        ID {id}
      </Txt>
      {copied ? (
        <Icon name="checkmark" size={13} color={C.grn} label="Скопировано" />
      ) : (
        <Icon name="copy-outline" size={13} color={C.mu2} label="Скопировать" />
      )}
    </Pressable>
  );
}

/**
 * The minimum height keeps the name row at 30 even when its text is lower, and flex-start makes
 * the chip as wide as its content instead of the whole column.
 */
const styles = StyleSheet.create({
  name: { minHeight: 30, flexDirection: 'row', alignItems: 'center', gap: 6 },
  chip: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 2,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: T.radius.sm,
    backgroundColor: T.color.chipSunk,
  },
});

/*
 * Small parts shared by the tour editors for lists of short entries: a row that adds one, chips
 * that show and remove them, and a note on saving. The lists belong to the caller: `AddRow` hands
 * over text, `ChipList` hands over a position, and the caller makes the new array, for removal
 * with `without`. The one state held here is the text being typed.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { IconButton } from '@/ui/controls/IconButton';
import { fk, TextField, useDraft } from '@/ui/form';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC } from '../frame/look';

/**
 * Returns a new array and leaves the given one untouched; a position outside it removes nothing.
 * The comma in `<Item,>` keeps the type parameter from being read as a JSX tag.
 */
export const without = <Item,>(items: readonly Item[], at: number): Item[] =>
  items.filter((_, i) => i !== at);

type AddRowProps = { placeholder: string; label: string; maxLength?: number; onAdd: (text: string) => void };

export function AddRow({ label, onAdd, ...input }: AddRowProps) {
  const [text, setText] = useState('');
  // Typed text is not part of the form until it is added, so it is reported as a draft with its
  // own message. Spaces alone count too.
  useDraft(text !== '', 'Набранная строка не добавлена.');
  const add = () => {
    // Both the keyboard's done key and the button come here. Blank text is not handed on and stays
    // in the field.
    if (!text.trim()) return;
    onAdd(text.trim());
    setText('');
  };
  return (
    <Row>
      <TextField
        {...input}
        aria-label={input.placeholder}
        returnKeyType="done"
        style={styles.grow}
        inputStyle={styles.flush}
        value={text}
        onChangeText={setText}
        onSubmitEditing={add}
      />
      <IconButton icon="add" label={label} size={44} color={ACC} onPress={add} />
    </Row>
  );
}

type ChipListProps = {
  items: readonly { label?: string | null; count?: number | null }[];
  empty?: string;
  onRemove: (at: number) => void;
};

export function ChipList({ items, empty, onRemove }: ChipListProps) {
  // With no entries the hint stands in for the chips, or nothing at all if the caller gave none.
  if (items.length === 0) return empty ? <Text style={fk.hint}>{empty}</Text> : null;
  // A count is shown when it is not zero: "Обед" with 3 reads "Обед ×3". Entries are told apart by
  // position, so repeated labels are allowed.
  return (
    <Row style={fk.chips}>
      {items.map(({ label, count }, at) => (
        <Row key={at} gap={0} style={styles.chip}>
          <Txt kind="bodySm" weight="600">
            {count ? `${label} ×${count}` : label}
          </Txt>
          <IconButton
            bare
            icon="close"
            size={32}
            color={C.mu}
            label={`Убрать «${label}»`}
            onPress={() => onRemove(at)}
          />
        </Row>
      ))}
    </Row>
  );
}

export const SavedByBar = () => (
  <Txt kind="note" color={C.mu} center>
    Изменения сохранятся кнопкой «Сохранить изменения»
  </Txt>
);

/**
 * `maxWidth` keeps a chip with a long label within the width of its row.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  flush: { marginBottom: 0 },
  chip: {
    maxWidth: '100%',
    paddingLeft: 11,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
});

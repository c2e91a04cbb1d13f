/*
 * Edits a list of paid extras: a row for each, and a line below for adding one. The parent owns
 * the list and gets a whole new array at each change. Changes from the rows and from the new line
 * all pass through `edit`, which applies them to the list in `newest` and reports the result.
 */
import { memo, useCallback, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';

import { digitsOnly } from '@/core/text/numbers';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon } from '@/ui/Icon';
import { C, inkOn } from '@/ui/theme';

import { useNewLine } from './newLine';
import { fk } from './styles';

/** A paid extra of a tour or a training. `price` holds digits only, or nothing yet. */
export type ExtraService = { id: string; label: string; price: string };

type ExtrasEditorProps = {
  items: readonly ExtraService[];
  onChange: (items: ExtraService[]) => void;
  accent?: string;
  addPlaceholder?: string;
  priceWidth?: number;
};

type Edit = (items: readonly ExtraService[]) => ExtraService[];

export function ExtrasEditor(props: ExtrasEditorProps) {
  const { items, onChange, accent = C.acc, addPlaceholder = 'Добавить услугу', priceWidth = 90 } = props;

  // A name, a price and a removal can be reported before the form is drawn again: each builds on the one before.
  const newest = useRef({ items, onChange });
  // Runs after each render of the editor, so the parent's list replaces the one kept in between,
  // even if the parent did not take a change over.
  useLayoutEffect(() => {
    newest.current = { items, onChange };
  });
  // It never changes identity, so the memoised rows are not drawn again on its account.
  const edit = useCallback((change: Edit) => {
    const next = change(newest.current.items);
    // Stored before it is reported: a price put in right after a name, with no render between,
    // starts from the list that has the name.
    newest.current.items = next;
    newest.current.onChange(next);
  }, []);

  // The new line's list goes through `edit` as well, so that a row's change right after it builds
  // on it.
  const { rows, item, text, type, add } = useNewLine(items, (next) => edit(() => next));
  const name = (typed: string) => {
    const label = typed.trim();
    // The order of the spreads matters: `item` overrides the empty price and the fresh id, and the
    // typed label overrides the item's. An item that exists thus keeps its id and price while its
    // name grows. A blank text gives no item.
    type(typed, label ? { price: '', id: `custom_${Date.now()}`, ...item, label } : undefined);
  };

  return (
    <View>
      {rows.map((row) => (
        <ExtraRow key={row.id} item={row} priceWidth={priceWidth} onEdit={edit} />
      ))}
      <View style={fk.extraRow}>
        <AppTextInput
          aria-label={addPlaceholder}
          value={text}
          onChangeText={name}
          placeholder={addPlaceholder}
          placeholderTextColor={C.mu2}
          returnKeyType="done"
          onSubmitEditing={add}
          style={[fk.inpSm, WIDE]}
        />
        <Pressable
          role="button"
          aria-label={addPlaceholder}
          hitSlop={8}
          onPress={add}
          style={[fk.addBtn, { backgroundColor: accent }]}
        >
          <Icon name="add" size={18} color={inkOn(accent)} />
        </Pressable>
      </View>
    </View>
  );
}

const WIDE = { flex: 1, minWidth: 0, marginBottom: 0 };

type ExtraRowProps = { item: ExtraService; priceWidth: number; onEdit: (change: Edit) => void };

const ExtraRow = memo(function ExtraRow({ item, priceWidth, onEdit }: ExtraRowProps) {
  // Only the row with this id gets a new object; the others stay the same objects, which lets
  // `memo` skip them. The ids must therefore be unique.
  const put = (change: Partial<ExtraService>) =>
    onEdit((now) => now.map((one) => (one.id === item.id ? { ...one, ...change } : one)));
  return (
    <View style={fk.extraRow}>
      <AppTextInput
        aria-label="Название услуги"
        value={item.label}
        onChangeText={(label) => put({ label })}
        placeholder="Название услуги"
        placeholderTextColor={C.mu2}
        style={[fk.inpSm, WIDE]}
      />
      <AppTextInput
        aria-label={`Цена услуги ${item.label}`}
        value={item.price}
        onChangeText={(price) => put({ price: digitsOnly(price) })}
        placeholder="0"
        placeholderTextColor={C.mu2}
        keyboardType="number-pad"
        style={[fk.inpSm, { width: priceWidth, textAlign: 'right', marginBottom: 0 }]}
      />
      <Pressable
        role="button"
        aria-label={`Убрать услугу ${item.label}`}
        hitSlop={{ top: 8, bottom: 8, left: 6, right: 6 }}
        onPress={() => onEdit((now) => now.filter((one) => one.id !== item.id))}
      >
        <Icon name="close-circle" size={19} color={C.mu2} />
      </Pressable>
    </View>
  );
});

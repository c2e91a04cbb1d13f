import { memo, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { digitsOnly } from '@/core/text/numbers';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon } from '@/ui/Icon';
import { C, inkOn } from '@/ui/theme';

import { CommitInput } from './CommitInput';
import { useHeldText } from './editing';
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
  const [added, setAdded] = useState('');

  // A name, a price and a removal can be reported before the form is drawn again: each builds on the one before.
  const newest = useRef({ items, onChange });
  useLayoutEffect(() => {
    newest.current = { items, onChange };
  });
  const edit = useCallback((change: Edit) => {
    const next = change(newest.current.items);
    newest.current.items = next;
    newest.current.onChange(next);
  }, []);

  const add = () => {
    const label = added.trim();
    if (!label) return;
    edit((now) => [...now, { id: `custom_${Date.now()}`, label, price: '' }]);
    setAdded('');
  };
  useHeldText(added.trim() !== '', add);

  return (
    <View>
      {items.map((item) => (
        <ExtraRow key={item.id} item={item} priceWidth={priceWidth} onEdit={edit} />
      ))}
      <View style={fk.extraRow}>
        <AppTextInput
          aria-label={addPlaceholder}
          value={added}
          onChangeText={setAdded}
          placeholder={addPlaceholder}
          placeholderTextColor={C.mu2}
          returnKeyType="done"
          onSubmitEditing={add}
          style={[fk.inpSm, name]}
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

const name = { flex: 1, minWidth: 0, marginBottom: 0 };

type ExtraRowProps = { item: ExtraService; priceWidth: number; onEdit: (change: Edit) => void };

const ExtraRow = memo(function ExtraRow({ item, priceWidth, onEdit }: ExtraRowProps) {
  const put = (change: Partial<ExtraService>) =>
    onEdit((now) => now.map((one) => (one.id === item.id ? { ...one, ...change } : one)));
  return (
    <View style={fk.extraRow}>
      <CommitInput
        aria-label="Название услуги"
        value={item.label}
        onCommit={(label) => put({ label })}
        placeholder="Название услуги"
        style={[fk.inpSm, name]}
      />
      <CommitInput
        aria-label={`Цена услуги ${item.label}`}
        value={item.price}
        onCommit={(price) => put({ price })}
        clean={digitsOnly}
        placeholder="0"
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

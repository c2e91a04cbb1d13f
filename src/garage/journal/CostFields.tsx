import { money } from '@/core/text/numbers';
import { Chips, fk, Label, Row2, TextField } from '@/ui/form';
import { Column } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { TotalRow } from '../TotalRow';
import { categoryOf } from './categories';
import { type EntryForm, entryTotal } from './entryForm';

const EXECUTORS = [
  { key: 'SELF', label: 'Сам' },
  { key: 'SERVICE', label: 'СТО' },
];

type CostFieldsProps = {
  form: EntryForm;
  onChange: (part: Partial<EntryForm>) => void;
  onFocus: () => void;
};

/** The end of an entry's form: who did the work, and what it cost. */
export function CostFields({ form, onChange, onFocus }: CostFieldsProps) {
  const { isWork } = categoryOf(form.category);
  const total = entryTotal(form);
  const cost = (name: 'partsCost' | 'laborCost' | 'amount', label: string) => (
    <TextField
      aria-label={label}
      placeholder="0 ₽"
      keyboardType="number-pad"
      value={form[name] ?? ''}
      onChangeText={(text) => onChange({ [name]: text })}
      onFocus={onFocus}
    />
  );
  const half = (name: 'partsCost' | 'laborCost', label: string) => (
    <Column grow gap={4}>
      <Txt kind="caption" color={C.mu2}>
        {label}
      </Txt>
      {cost(name, label)}
    </Column>
  );
  return (
    <>
      {isWork ? (
        <>
          <Label>Исполнитель</Label>
          <Chips
            fill
            items={EXECUTORS}
            value={form.executor}
            onChange={(executor) => onChange({ executor })}
          />
          {form.executor === 'SERVICE' ? (
            <>
              <Txt style={fk.hint}>Такую запись потом не изменить и не удалить</Txt>
              <TextField
                aria-label="Название СТО"
                placeholder="Название СТО"
                value={form.executorName ?? ''}
                onChangeText={(executorName) => onChange({ executorName })}
                onFocus={onFocus}
              />
            </>
          ) : null}
        </>
      ) : null}
      <Label>Стоимость</Label>
      {isWork ? (
        <Row2>
          {half('partsCost', 'Запчасти')}
          {half('laborCost', 'Работа')}
        </Row2>
      ) : (
        cost('amount', 'Стоимость')
      )}
      {total > 0 ? <TotalRow total={money(total)} /> : null}
    </>
  );
}

import { Text, View } from 'react-native';

import { useForm } from '@/organizer/create/form';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, fk, Label, TextField, useDraft } from '@/ui/form';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, BAD, tick } from '../frame/look';
import { nightLabel, type RoomDraft, type StayDraft } from './plan';

// The contents of the sheets that edit rooms and stays.

type StepperProps = { label: string; value: number; max?: number; onChange: (value: number) => void };

function Stepper({ label, value, max = 30, onChange }: StepperProps) {
  const step = (by: number) => {
    tick();
    onChange(Math.max(1, Math.min(max, value + by)));
  };
  return (
    <Row role="group" aria-label={label}>
      <Txt grow weight="600">
        {label}
      </Txt>
      <IconButton icon="remove" label="Меньше" size={44} onPress={() => step(-1)} />
      <Txt kind="h1" center aria-live="polite" style={{ minWidth: 36 }}>
        {value}
      </Txt>
      <IconButton icon="add" label="Больше" size={44} onPress={() => step(1)} />
    </Row>
  );
}

type RoomFieldsProps = { room: RoomDraft; onDone: (room: RoomDraft) => void; onDelete: (id: string) => void };

export function RoomFields({ room, onDone, onDelete }: RoomFieldsProps) {
  const [draft, set] = useForm(room);
  useDraft(draft.name !== room.name, 'Номер не будет сохранён.');
  const { id } = room;
  return (
    <>
      <TextField
        label="Название"
        placeholder="Номер 3, домик у реки…"
        inputStyle={{ marginBottom: 0 }}
        value={draft.name}
        onChangeText={(name) => set({ name })}
      />
      <Stepper label="Мест" value={draft.beds} onChange={(beds) => set({ beds })} />
      <Button label={id ? 'Готово' : 'Добавить'} color={ACC} onPress={() => onDone(draft)} />
      {id ? (
        <>
          <Button look="link" label="Удалить номер" color={BAD} onPress={() => onDelete(id)} />
          <Txt kind="note" color={C.mu} center>
            Жильцы удалённого номера вернутся в «Без номера»
          </Txt>
        </>
      ) : null}
    </>
  );
}

export function BulkFields({
  count: offered,
  onDone,
}: {
  count: number;
  onDone: (count: number, beds: number) => void;
}) {
  const [{ count, beds }, set] = useForm({ count: offered, beds: 2 });
  return (
    <>
      <Stepper label="Номеров" max={50} value={count} onChange={(next) => set({ count: next })} />
      <Stepper label="Мест в каждом" value={beds} onChange={(next) => set({ beds: next })} />
      <Txt kind="note" color={C.mu}>
        Разные номера потом поправите по одному: название и число мест.
      </Txt>
      <Button label={`Добавить ${count} × ${beds}`} color={ACC} onPress={() => onDone(count, beds)} />
    </>
  );
}

type StayFieldsProps = {
  stay: StayDraft;
  nights: number[];
  firstDay: string;
  onDone: (stay: StayDraft) => void;
  onDelete?: () => void;
};

export function StayFields({ stay, nights, firstDay, onDone, onDelete }: StayFieldsProps) {
  const [draft, set] = useForm(stay);
  useDraft(draft.title !== stay.title, 'Ночёвка не будет сохранена.');
  return (
    <>
      <View>
        <TextField
          label="Где"
          placeholder="Гостевой дом «У перевала»"
          value={draft.title}
          onChangeText={(title) => set({ title })}
        />
        <Label>Ночи</Label>
        <Chips
          multi
          ticks
          accent={ACC}
          items={nights.map((night) => ({ key: String(night), label: nightLabel(firstDay, night) }))}
          value={draft.nights.map(String)}
          onChange={(keys) => set({ nights: nights.filter((night) => keys.includes(String(night))) })}
        />
        <Text style={fk.note}>Ночь после этого дня тура. Ничего не отмечено — все ночи.</Text>
      </View>
      <Button label={stay.id ? 'Готово' : 'Добавить ночёвку'} color={ACC} onPress={() => onDone(draft)} />
      {stay.id ? null : (
        <Txt kind="note" color={C.mu} center>
          Номера скопируются из текущей ночёвки — поправите
        </Txt>
      )}
      {onDelete ? <Button look="link" label="Удалить ночёвку" color={BAD} onPress={onDelete} /> : null}
    </>
  );
}

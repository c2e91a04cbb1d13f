import { useEffect, useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';

import { formatPhone, fullPhone, typedOstraId } from '@/core/text/phone';
import { PhoneField } from '@/people/PhoneField';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, FormSheet, Label, TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { showToast, useAction } from '@/ui/sheets';
import { C, M } from '@/ui/theme';

import { deleting } from '../questions';
import { MarshalLine } from './cards';
import { type CoursePoint, marshalOf, type MarshalRequest, type RecentMarshal } from './points';

type MarshalModalProps<Point> = {
  point: Point | null;
  recentMarshals: RecentMarshal[];
  /** What is incomplete is not sent. Otherwise it is for the server to refuse it. */
  checks?: boolean;
  /** null takes the marshal away. A failure keeps the sheet open. */
  onChange: (point: Point, marshal: MarshalRequest | null) => Promise<unknown>;
  onClose: () => void;
};

const MODES = [
  { key: 'phone', label: 'По телефону' },
  { key: 'id', label: 'По Ostra ID' },
];
const UNTOUCHED = { mode: 'phone', phone: '+7', id: '' };
const MOST_RECENT = 5;

/** Who stands at a point. */
export function MarshalModal<Point extends CoursePoint>(props: MarshalModalProps<Point>) {
  const { point, recentMarshals, checks, onChange, onClose } = props;
  const [typed, setTyped] = useState(UNTOUCHED);
  if (!point && typed !== UNTOUCHED) setTyped(UNTOUCHED);
  const { mode, phone, id } = typed;
  const change = (part: Partial<typeof typed>) => setTyped((now) => ({ ...now, ...part }));
  const [busy, run] = useAction();
  const marshal = marshalOf(point ?? undefined);

  // A window that is still sliding in does not have the keyboard's ear yet.
  const field = useRef<TextInput>(null);
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), M.dur.sheet);
    return () => clearTimeout(timer);
  }, [point, mode]);

  const send = (request: MarshalRequest | null) => async () => {
    await onChange(point!, request);
    onClose();
  };
  function assignTyped() {
    if (checks && mode === 'phone' && !fullPhone(phone)) return showToast('Введите полный номер телефона');
    if (checks && mode === 'id' && !id.trim()) return showToast('Введите Ostra ID');
    void run(
      send(
        mode === 'phone' ? { phone: fullPhone(phone) ?? phone } : { ostraId: typedOstraId(id).toUpperCase() },
      ),
    );
  }

  return (
    <FormSheet
      visible={point !== null}
      title="Маршал"
      onClose={onClose}
      submitLabel="Назначить"
      busy={busy}
      onSubmit={assignTyped}
    >
      {marshal ? (
        <Panel style={{ marginBottom: 14 }}>
          <MarshalLine marshal={marshal}>
            <IconButton
              icon="trash-outline"
              label="Удалить"
              color={C.red}
              onPress={() => run(send(null), deleting('Удалить маршала?', marshal.name))}
            />
          </MarshalLine>
        </Panel>
      ) : null}
      <Label>{marshal ? 'Изменить маршала' : 'Назначить маршала'}</Label>
      <Chips fill items={MODES} value={mode} onChange={(key) => change({ mode: key })} />
      {mode === 'phone' ? (
        <PhoneField
          ref={field}
          aria-label="Телефон"
          value={phone}
          onChangeText={(text) => change({ phone: text })}
        />
      ) : (
        <TextField
          ref={field}
          aria-label="Ostra ID"
          placeholder="A1B2C3D4"
          autoCapitalize="characters"
          autoCorrect={false}
          value={id}
          onChangeText={(text) => change({ id: checks ? text.toUpperCase() : text })}
        />
      )}
      {recentMarshals.length ? (
        <View style={{ marginBottom: 6 }}>
          <Label>Недавние</Label>
          <Panel flush>
            {recentMarshals.slice(0, MOST_RECENT).map((recent, place) => (
              <ListRow
                key={place}
                divided={place > 0}
                left={<Avatar name={recent.name} />}
                title={recent.name || 'Без имени'}
                sub={formatPhone(recent.phone)}
                right={<Icon name="add-circle" size={24} color={C.acc} />}
                onPress={() => run(send({ phone: recent.phone ?? '' }))}
              />
            ))}
          </Panel>
        </View>
      ) : null}
    </FormSheet>
  );
}

import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useLastDefined } from '@/core/load/previous';
import { digitsOnly } from '@/core/text/numbers';
import { fullPhone, typedOstraId } from '@/core/text/phone';
import { PhoneField } from '@/people/PhoneField';
import { Button } from '@/ui/controls/Button';
import { TextField } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { LuxTabs } from '@/ui/lux';
import { afterSheet, openInfo, useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';

export type NewRole = 'MODERATOR' | 'BOTH';

const WORDS = {
  MODERATOR: { title: 'Добавить модератора', added: '✓ Модератор добавлен' },
  BOTH: { title: 'Добавить соорганизатора', added: '✓ Соорганизатор добавлен' },
};
const MODES = [
  ['phone', 'Телефон'],
  ['id', 'Ostra ID'],
] as const;

type FormProps = { eventId: string; role: NewRole; onAdded: () => Promise<void>; onClose: () => void };

function MemberForm({ eventId, role, onAdded, onClose }: FormProps) {
  const [mode, setMode] = useState<'phone' | 'id'>('phone');
  const [text, setText] = useState('');
  const [adding, run] = useAction();
  const typed = text.trim();

  async function addTeamMember() {
    const path = apiPath`/events/${eventId}`;
    const byPhone = mode === 'phone';
    const id = typedOstraId(typed);
    if (role === 'MODERATOR')
      await write.patch(path, byPhone ? { moderatorPhone: typed } : { moderatorOstraId: id });
    const who = byPhone ? { phone: fullPhone(typed) ?? digitsOnly(typed) } : { ostraId: id.toUpperCase() };
    await write.post(`${path}/admins`, { ...who, role });
    await onAdded();
    onClose();
    afterSheet(() => openInfo({ title: WORDS[role].added, body: 'Событие появится в его календаре' }));
  }
  const add = () => void (typed && run(addTeamMember));
  const field = { value: text, onChangeText: setText, autoCapitalize: 'none', onSubmitEditing: add } as const;

  return (
    <Column gap={10} style={styles.content}>
      <LuxTabs
        fill
        items={MODES}
        value={mode}
        onChange={(next) => {
          if (next !== mode) setText('');
          setMode(next);
        }}
      />
      {mode === 'phone' ? (
        <PhoneField {...field} placeholder="+7 (___) ___-__-__" />
      ) : (
        <TextField {...field} placeholder="OV-XXXXXX" autoCorrect={false} />
      )}
      <Row>
        <Button grow look="plain" label="Отмена" onPress={onClose} />
        <Button grow label="Добавить" busy={adding} onPress={add} />
      </Row>
    </Column>
  );
}

/** Open while it has a role. */
export function AddMemberSheet({ role, ...form }: Omit<FormProps, 'role'> & { role: NewRole | null }) {
  const shown = useLastDefined(role ?? undefined) ?? 'MODERATOR';
  return (
    <AppSheet scroll visible={role !== null} title={WORDS[shown].title} onClose={form.onClose}>
      <MemberForm key={shown} role={shown} {...form} />
    </AppSheet>
  );
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 16, paddingBottom: 8 } });

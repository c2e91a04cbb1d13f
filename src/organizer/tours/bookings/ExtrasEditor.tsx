import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useLoad } from '@/core/load/load';
import { rebased } from '@/core/state/rebased';
import { rub } from '@/events/page/rub';
import { DigitsField } from '@/organizer/create/fields';
import { useForm, whole } from '@/organizer/create/form';
import { Button } from '@/ui/controls/Button';
import { Label, TextField, useDraft } from '@/ui/form';
import { Row } from '@/ui/layout';
import { showError, showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Choice } from '../frame/Choice';
import { ACC, tick } from '../frame/look';
import { SumLine, Warning } from './parts';
import { type BookingExtras } from './records';
import { figuresOf, paymentLine, serviceState } from './terms';

const KINDS = [
  { kind: 'RUB', label: '₽', spoken: 'В рублях' },
  { kind: 'PCT', label: '%', spoken: 'В процентах' },
];

type ExtrasEditorProps = { regId: string; onCancel: () => void; onSaved: () => void };

/** Changes the extras of one booking, and gives it a discount. */
export function ExtrasEditor({ regId, onCancel, onSaved }: ExtrasEditorProps) {
  const path = apiPath`/registrations/${regId}/extras`;
  const { data, error } = useLoad<BookingExtras>(path, (show) => readFresh<BookingExtras>(path).then(show));
  const giveUp = useEffectEvent(() => {
    showError(error);
    onCancel();
  });
  useEffect(() => {
    if (error) giveUp();
  }, [error]);
  return data ? (
    <Terms terms={data} path={path} onCancel={onCancel} onSaved={onSaved} />
  ) : (
    <Spinner color={ACC} />
  );
}

/** What can be changed here. The discount and its unit are one value: a half of mine and a half of theirs is a third one. */
function editsOf({ services, personalDiscount }: BookingExtras) {
  const { kind, value, note } = personalDiscount ?? {};
  return {
    extras: listOf(services).flatMap(({ id, picked }) => (picked ? id : [])),
    off: value ? `${value} ${kind === 'PCT' ? 'PCT' : 'RUB'}` : '',
    note: (value && note) || '',
  };
}

function bodyOf({ extras, off, note }: ReturnType<typeof editsOf>) {
  const [value, kind] = off.split(' ');
  return { extras, discount: value ? { kind, value: Number(value), note } : null };
}

function Terms({
  terms,
  path,
  onCancel,
  onSaved,
}: Omit<ExtrasEditorProps, 'regId'> & { terms: BookingExtras; path: string }) {
  const services = listOf(terms.services);
  const stored = terms.personalDiscount;
  const [filled] = useState(() => editsOf(terms));
  const [ticked, setTicked] = useState(filled.extras);
  const [value, note] = [String(stored?.value || ''), stored?.note ?? ''];
  const [typed, set] = useForm({ kind: stored?.kind === 'PCT' ? 'PCT' : 'RUB', value, note });
  useDraft(typed.value !== value || typed.note !== note, 'Скидка не будет сохранена.');
  const [saving, run] = useAction();
  const discount = { kind: typed.kind, value: whole(typed.value), note: typed.note.trim() };
  const { extras, off, total, due, tooHigh } = figuresOf(terms, ticked, discount);

  const save = async () => {
    const mine = editsOf({
      services: services.map((one) => ({ ...one, picked: ticked.includes(one.id) })),
      personalDiscount: discount,
    });
    const newest = editsOf(await readFresh<BookingExtras>(path));
    const reply = await write.post<{ changed?: boolean } | null>(path, bodyOf(rebased(filled, mine, newest)));
    // The server tells of no change where an earlier try, whose answer was lost, has made it already.
    const isChanged = reply?.changed || JSON.stringify(mine) !== JSON.stringify(filled);
    showToast(isChanged ? 'Условия оплаты обновлены. Участник уведомлён' : 'Изменений нет');
    onSaved();
  };

  return (
    <>
      {services.map((service) => {
        const { id, label, price } = service;
        const on = ticked.includes(id);
        const { caption, disabled } = serviceState(service, on);
        return (
          <Choice
            key={id}
            label={`${label}, ${rub(price)}${caption && `. ${caption}`}`}
            checked={on}
            disabled={disabled}
            onPress={() => setTicked(on ? ticked.filter((one) => one !== id) : [...ticked, id])}
          >
            <SumLine label={label} sum={rub(price)} />
            {caption ? (
              <Txt kind="note" color={C.mu}>
                {caption}
              </Txt>
            ) : null}
          </Choice>
        );
      })}
      <View style={styles.divided}>
        <Label>Скидка участнику</Label>
        <Row gap={6}>
          <DigitsField
            aria-label="Скидка участнику"
            placeholder="0"
            style={styles.grow}
            inputStyle={styles.flush}
            value={typed.value}
            onChangeText={(text) => set({ value: text })}
          />
          {KINDS.map(({ kind, ...words }) => (
            <Button
              key={kind}
              {...words}
              look={kind === typed.kind ? 'filled' : 'plain'}
              selected={kind === typed.kind}
              color={ACC}
              style={styles.kind}
              onPress={() => {
                tick();
                set({ kind });
              }}
            />
          ))}
        </Row>
      </View>
      {tooHigh ? <Warning>Процент — от 1 до 100</Warning> : null}
      {discount.value > 0 ? (
        <TextField
          aria-label="Основание"
          placeholder="Основание (видит только организатор)"
          maxLength={120}
          inputStyle={styles.flush}
          value={typed.note}
          onChangeText={(text) => set({ note: text })}
        />
      ) : null}
      <View style={styles.divided}>
        <SumLine
          label={`Стоимость тура${terms.discountLabel ? ` (льгота ${terms.discountLabel})` : ''}`}
          sum={rub(terms.fee)}
        />
      </View>
      {extras > 0 ? <SumLine label="Доп. услуги" sum={rub(extras)} /> : null}
      {off > 0 ? <SumLine label="Скидка участнику" sum={`−${rub(off)}`} /> : null}
      <SumLine bold label="Итого" sum={rub(total)} />
      <Txt kind="note" color={C.mu}>
        {paymentLine(terms.paid ?? 0, due)}
      </Txt>
      {terms.manual ? <Warning>Сумма установлена вручную. При сохранении будет пересчитана</Warning> : null}
      <Row>
        <Button grow look="plain" label="Отмена" onPress={onCancel} />
        <Button
          grow
          label="Сохранить"
          color={ACC}
          busy={saving}
          disabled={tooHigh}
          onPress={() => run(save)}
        />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  divided: { marginTop: 4, paddingTop: 12, borderTopWidth: 1, borderTopColor: C.brd },
  grow: { flex: 1 },
  flush: { marginBottom: 0 },
  kind: { width: 48, minHeight: 44 },
});

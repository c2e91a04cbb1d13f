import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { own } from '@/core/ownKey';
import { plural } from '@/core/text/numbers';
import { rub } from '@/events/page/rub';
import { peopleWord } from '@/events/vocabulary';
import { DashedRow, DigitsField, HALF } from '@/organizer/create/fields';
import { useForm, whole } from '@/organizer/create/form';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { DragList } from '@/ui/controls/DragList';
import { Toggle } from '@/ui/controls/Toggle';
import { Card, fk, Row2, TextField, useDraft } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { openConfirm } from '@/ui/sheets';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, BAD, WARN } from '../frame/look';
import { Sheet } from '../frame/Sheet';
import { type ExtraDraft } from './form';
import { SavedByBar } from './lists';

/** An extra's id → how many bookings hold it. */
export type Taken = Record<string, number>;

const ROW_HEIGHT = 68;
const BLANK: ExtraDraft = { id: '', label: '', price: '', cap: '', note: '', hidden: false };
const took = (n: number) => `${plural(n, 'взял', 'взяли', 'взяли')} ${n}`;

type ExtrasProps = { extras: ExtraDraft[]; taken: Taken; onChange: (extras: ExtraDraft[]) => void };

/** The paid extras of a tour, in the order in which riders see them. */
export function Extras({ extras, taken, onChange }: ExtrasProps) {
  const [editing, setEditing] = useState<ExtraDraft | null>(null);
  const replace = (next: ExtraDraft) => onChange(extras.map((one) => (one.id === next.id ? next : one)));

  const save = (draft: ExtraDraft) => {
    const next = { ...draft, label: draft.label.trim(), note: draft.note.trim() };
    if (next.id) replace(next);
    else onChange([...extras, { ...next, id: `x_${Date.now().toString(36)}` }]);
    setEditing(null);
  };
  const remove = (id: string) => {
    const drop = () => {
      onChange(extras.filter((one) => one.id !== id));
      setEditing(null);
    };
    const n = own(taken, id) ?? 0;
    if (n === 0) return drop();
    void openConfirm({
      title: 'Удалить услугу?',
      body: `Её уже ${took(n)} ${peopleWord(n)} — у них она останется в заявке. Чтобы просто перестать продавать, выключите её.`,
      confirmLabel: 'Удалить',
      cancelLabel: 'Оставить',
      tone: 'danger',
    }).then((agreed) => agreed && drop());
  };

  return (
    <Card
      title="Доп.услуги"
      right={
        extras.length > 1 ? (
          <Txt kind="note" color={C.mu}>
            тяните за ⋮⋮
          </Txt>
        ) : null
      }
    >
      <Column gap={extras.length > 0 ? 8 : 0} style={styles.list}>
        <DragList
          items={extras}
          keyOf={({ id }) => id}
          rowHeight={ROW_HEIGHT}
          onReorder={(ids) => onChange(ids.flatMap((id) => extras.find((one) => one.id === id) ?? []))}
          renderHandle={() => (
            <View style={styles.handle}>
              <Icon name="reorder-three" size={22} color={C.mu2} />
            </View>
          )}
          renderRow={(extra, { handle }) => (
            <Row gap={0} style={[styles.row, extra.hidden && styles.hidden]}>
              {handle}
              <ExtraLine extra={extra} takers={own(taken, extra.id) ?? 0} onPress={() => setEditing(extra)} />
              <Toggle
                label={`Продавать «${extra.label}»`}
                color={ACC}
                value={!extra.hidden}
                onChange={(on) => replace({ ...extra, hidden: !on })}
              />
            </Row>
          )}
        />
        <DashedRow icon="add" label="Добавить услугу" accent={ACC} onPress={() => setEditing(BLANK)} />
      </Column>
      <Sheet
        visible={editing !== null}
        title={editing?.id ? 'Услуга' : 'Новая услуга'}
        onClose={() => setEditing(null)}
      >
        {editing ? <ExtraFields extra={editing} onSave={save} onRemove={() => remove(editing.id)} /> : null}
      </Sheet>
    </Card>
  );
}

function ExtraLine({ extra, takers, onPress }: { extra: ExtraDraft; takers: number; onPress: () => void }) {
  const price = rub(whole(extra.price));
  const cap = whole(extra.cap);
  const tags = [
    takers > 0 && { label: took(takers), color: ACC },
    cap > 0 &&
      (takers >= cap
        ? { label: 'закончилась', color: BAD }
        : { label: `осталось ${cap - takers} из ${cap}`, color: readable(WARN) }),
    extra.hidden && { label: 'скрыта', color: C.mu },
  ].filter((tag) => tag !== false);
  return (
    <Pressable
      role="button"
      aria-label={`${extra.label}, ${price}. Изменить`}
      onPress={onPress}
      style={styles.line}
    >
      <Txt weight="700" lines={1} maxFontSizeMultiplier={1.2}>
        {extra.label || 'Без названия'}
      </Txt>
      <Txt kind="caption" lines={2} maxFontSizeMultiplier={1.2}>
        {price}
        {tags.map(({ label, color }) => (
          <Text key={label} style={{ color }}>{` · ${label}`}</Text>
        ))}
      </Txt>
    </Pressable>
  );
}

type ExtraFieldsProps = { extra: ExtraDraft; onSave: (draft: ExtraDraft) => void; onRemove: () => void };

function ExtraFields({ extra, onSave, onRemove }: ExtraFieldsProps) {
  const [draft, set] = useForm(extra);
  useDraft(JSON.stringify(draft) !== JSON.stringify(extra), 'Услуга не будет сохранена.');
  return (
    <>
      <View>
        <TextField
          label="Название"
          placeholder="Трансфер мотоцикла"
          autoFocus={!extra.id}
          value={draft.label}
          onChangeText={(label) => set({ label })}
        />
        <TextField
          label="Пояснение для участника"
          placeholder="Перевозка включена"
          maxLength={80}
          value={draft.note}
          onChangeText={(note) => set({ note })}
        />
        <Row2>
          <DigitsField
            label="Цена, ₽"
            placeholder="0"
            style={HALF}
            value={draft.price}
            onChangeText={(price) => set({ price })}
          />
          <DigitsField
            label="Сколько есть"
            placeholder="без лимита"
            style={HALF}
            value={draft.cap}
            onChangeText={(cap) => set({ cap })}
          />
        </Row2>
        <Text style={fk.note}>
          Лимит — для того, чего ограниченно: мотоциклов в аренду, одноместных номеров. Когда закончится,
          новые участники услугу не выберут.
        </Text>
      </View>
      <Button
        label={extra.id ? 'Готово' : 'Добавить'}
        color={ACC}
        disabled={!draft.label.trim()}
        onPress={() => onSave(draft)}
      />
      {extra.id ? <Button look="link" label="Удалить услугу" color={BAD} onPress={onRemove} /> : null}
      <SavedByBar />
    </>
  );
}

const styles = StyleSheet.create({
  list: { marginBottom: -10 },
  row: {
    height: ROW_HEIGHT,
    paddingRight: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
  hidden: { opacity: 0.55 },
  handle: { width: 40, height: ROW_HEIGHT - 2, alignItems: 'center', justifyContent: 'center' },
  line: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: 2, paddingRight: 6 },
});

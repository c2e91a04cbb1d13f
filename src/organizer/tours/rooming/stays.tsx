import { ScrollView, StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Toggle } from '@/ui/controls/Toggle';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { MetricStrip } from '@/ui/lux';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, ACC_INK, OK, tick } from '../frame/look';
import { type occupancy, type Stay } from './plan';

export const NoPlan = ({ onBegin }: { onBegin?: () => void }) => (
  <Panel style={styles.empty}>
    <Icon name="bed-outline" size={32} color={ACC} />
    <Txt kind="h2">Расселение не заполнено</Txt>
    <Txt kind="note" color={C.mu} center>
      {onBegin
        ? 'Добавьте номера с числом мест — потом расселите людей тапом или одной кнопкой.'
        : 'Организатор ещё не распределил номера.'}
    </Txt>
    {onBegin ? <Button label="Добавить номера" color={ACC} onPress={onBegin} /> : null}
  </Panel>
);

type StayChipsProps = {
  stays: readonly Stay[];
  current: Stay;
  onChoose: (at: number) => void;
  /** Without a stay: a new one. */ onEdit?: (stay?: Stay) => void;
};

export const StayChips = ({ stays, current, onChoose, onEdit }: StayChipsProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.scroller}
    contentContainerStyle={styles.chips}
  >
    {stays.map((stay, at) => (
      <Pressable
        key={stay.id}
        role="button"
        aria-selected={stay === current}
        onPress={() => {
          tick();
          onChoose(at);
        }}
        onLongPress={onEdit && (() => onEdit(stay))}
        style={[styles.chip, stay === current && { backgroundColor: ACC, borderColor: ACC }]}
      >
        <Txt kind="bodySm" weight="700" lines={1} color={stay === current ? ACC_INK : C.mu}>
          {stay.title}
        </Txt>
      </Pressable>
    ))}
    {onEdit ? (
      <Button
        small
        look="tinted"
        icon="add"
        label="Ночёвка"
        spoken="Добавить ночёвку в другом месте"
        color={ACC}
        onPress={() => onEdit()}
      />
    ) : null}
  </ScrollView>
);

type StaySummaryProps = {
  title: string;
  line: string;
  figures: ReturnType<typeof occupancy>;
  published: boolean;
  saving: boolean;
  edits?: { onEdit: () => void; onAutoFill: () => void; onPublish: (on: boolean) => void };
};

export const StaySummary = ({
  title,
  line,
  figures: { placed, unplaced, free },
  published,
  saving,
  edits,
}: StaySummaryProps) => (
  <Panel gap={12}>
    <Row>
      <Column grow gap={2}>
        <Txt kind="h2">{title}</Txt>
        <Txt kind="note" color={C.mu}>
          {line}
        </Txt>
      </Column>
      {/* Up here it moves nothing under the finger that is placing people. */}
      {saving ? (
        <Txt kind="note" color={C.mu}>
          Сохраняем…
        </Txt>
      ) : null}
      {edits ? (
        <IconButton icon="create-outline" label="Изменить ночёвку" color={ACC} onPress={edits.onEdit} />
      ) : null}
    </Row>
    <MetricStrip
      items={[
        { label: 'расселено', value: placed, tone: OK },
        {
          label: 'без номера',
          value: unplaced.length,
          tone: unplaced.length > 0 ? readable(C.gold) : undefined,
        },
        { label: 'свободно мест', value: free },
      ]}
    />
    {edits && unplaced.length > 0 && free > 0 ? (
      <Button look="tinted" label="Расселить остальных по порядку" color={ACC} onPress={edits.onAutoFill} />
    ) : null}
    {edits ? (
      <Row>
        <Column grow gap={2}>
          <Txt weight="700">Показать участникам</Txt>
          <Txt kind="note" color={C.mu}>
            {published ? 'Каждый видит свой номер и соседей' : 'Пока видите только вы и команда'}
          </Txt>
        </Column>
        <Toggle
          label="Показать расселение участникам"
          color={ACC}
          value={published}
          onChange={edits.onPublish}
        />
      </Row>
    ) : null}
  </Panel>
);

const styles = StyleSheet.create({
  empty: { alignItems: 'center', padding: 24 },
  scroller: { flexGrow: 0, marginHorizontal: -16 },
  chips: { gap: 8, paddingHorizontal: 16 },
  chip: {
    maxWidth: 220,
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
});

import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { type Id, sameId } from '@/core/api/record';
import { classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type StartFormat, type StartList } from '@/race/course/records';
import { START_FORMAT_LABELS } from '@/race/startList/sections';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Oswald } from '@/ui/Oswald';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { settingsOf, type StartSettings, swapped } from './settings';

const FORMATS: { format: StartFormat; icon: IconName; about: string }[] = [
  { format: 'MASS', icon: 'people', about: 'Все стартуют одновременно' },
  { format: 'LINE', icon: 'reorder-four', about: 'Участники стартуют линиями по N человек' },
  { format: 'QUEUE', icon: 'list', about: 'Каждый участник стартует отдельно' },
];

type Classes = EventClass[] | null | undefined;
type SettingsProps = { list: StartList | null; classes: Classes; onSave: (settings: StartSettings) => void };

/** Closing it keeps nothing: it opens with the settings of the list that there is. */
export const FormatConfigModal = ({
  visible,
  onClose,
  ...form
}: SettingsProps & { visible: boolean; onClose: () => void }) => (
  <AppSheet visible={visible} onClose={onClose} snapTo="85%" contentPan={false}>
    <Row style={styles.inset}>
      <Txt role="heading" kind="h1" grow>
        Настройки старта
      </Txt>
      <IconButton icon="close" label="Закрыть" onPress={onClose} />
    </Row>
    {/* A load that brings another list, or other classes, begins the form anew. */}
    <Settings key={JSON.stringify(settingsOf(form.list, form.classes))} {...form} />
  </AppSheet>
);

function Settings({ list, classes, onSave }: SettingsProps) {
  const [settings, setSettings] = useState(() => settingsOf(list, classes));
  const set = (part: Partial<StartSettings>) => setSettings((now) => ({ ...now, ...part }));
  const { format, lineSize, intervalSeconds, classOrder } = settings;
  return (
    <>
      <ScrollView style={styles.fill} contentContainerStyle={[styles.inset, styles.body]}>
        <SectionTitle>Формат</SectionTitle>
        {FORMATS.map((one) => {
          const isChosen = one.format === format;
          return (
            <Panel key={one.format} flush style={isChosen && styles.chosen}>
              <ListRow
                icon={one.icon}
                color={isChosen ? C.acc : C.mu}
                title={START_FORMAT_LABELS[one.format]!}
                sub={one.about}
                selected={isChosen}
                right={isChosen && <Icon name="checkmark-circle" color={C.acc} />}
                onPress={() => set({ format: one.format })}
              />
            </Panel>
          );
        })}
        {format === 'LINE' ? (
          <Counter
            label="Участников в линии"
            value={lineSize}
            step={1}
            onChange={(lineSize) => set({ lineSize })}
          />
        ) : null}
        {format === 'MASS' ? null : (
          <Counter
            label={`Интервал между ${format === 'LINE' ? 'линиями' : 'участниками'}, сек`}
            value={intervalSeconds}
            unit="с"
            step={5}
            onChange={(intervalSeconds) => set({ intervalSeconds })}
          />
        )}
        <ClassOrderEditor
          classes={classes}
          order={classOrder}
          onChange={(classOrder) => set({ classOrder })}
        />
      </ScrollView>
      <Button label="Сформировать ведомость" style={styles.save} onPress={() => onSave(settings)} />
    </>
  );
}

type CounterProps = {
  label: string;
  value: number;
  unit?: string;
  step: number;
  onChange: (value: number) => void;
};

/** It does not go below one step. */
const Counter = ({ label, value, unit = '', step, onChange }: CounterProps) => (
  <Row style={styles.counter}>
    <Txt grow>{label}</Txt>
    <IconButton
      icon="remove"
      label={`${label}: меньше`}
      size={44}
      onPress={() => onChange(Math.max(step, value - step))}
    />
    <Oswald bold center size={20} aria-live="polite" style={styles.value}>
      {value + unit}
    </Oswald>
    <IconButton icon="add" label={`${label}: больше`} size={44} onPress={() => onChange(value + step)} />
  </Row>
);

type ClassOrderProps = { classes: Classes; order: Id[]; onChange: (order: Id[]) => void };

const ClassOrderEditor = ({ classes, order, onChange }: ClassOrderProps) => (
  <Column gap={6} style={styles.order}>
    <Txt kind="bodySm" color={C.mu}>
      Порядок классов (сверху = стартует первым):
    </Txt>
    {order.map((id, i) => {
      const label = classLabel(classes?.find((one) => sameId(one.id, id))?.name ?? String(id));
      const move = (to: number) => ({
        disabled: order[to] === undefined,
        onPress: () => onChange(swapped(order, i, to)),
      });
      return (
        <Row key={id}>
          <Oswald bold center size={17} color={C.accTxt} style={styles.place}>
            {i + 1}
          </Oswald>
          <Txt kind="h2" grow lines={1}>
            {label}
          </Txt>
          <IconButton icon="chevron-up" label={`${label}: выше`} size={44} {...move(i - 1)} />
          <IconButton icon="chevron-down" label={`${label}: ниже`} size={44} {...move(i + 1)} />
        </Row>
      );
    })}
  </Column>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  inset: { paddingHorizontal: 16 },
  body: { gap: 8, paddingBottom: 12 },
  chosen: { borderColor: C.acc, backgroundColor: C.acc + '0f' },
  counter: { marginTop: 4 },
  value: { minWidth: 48 },
  order: { marginTop: 10 },
  place: { width: 24 },
  save: { marginHorizontal: 16, marginTop: 8 },
});

/*
 * Lets the rider choose what the map shows: a switch for each layer, chips for the vehicle and,
 * while events are on, chips for their period. A last row leads to the offline packs. The sheet
 * holds no state: it reads `now` and writes through `tab`, so a choice comes back as new props.
 */
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { ChipRow } from '@/ui/controls/ChipRow';
import { Toggle } from '@/ui/controls/Toggle';
import { type IconName } from '@/ui/Icon';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { Spinner } from '@/ui/Spinner';
import { Txt } from '@/ui/Txt';

import { LAYER_KEYS, type LayerKey } from '../choice';
import { KINDS } from '../places';
import { type Tab, type TabState } from '../tab';
import { Head } from './parts';

type Layer = { title: string; icon: IconName; color: string };

/**
 * The place layers take icon and colour from `KINDS`; the title stands after the spread, so it
 * wins. Being a full record, it makes a new `LayerKey` without an entry a type error.
 */
const LAYERS: Record<LayerKey, Layer> = {
  trails: { title: 'Тропы райдеров', icon: 'map-marker-path', color: '#22c55e' },
  bases: { ...KINDS.base, title: 'Прокат и обучение' },
  lodging: { ...KINDS.lodging, title: 'Проживание' },
  service: { ...KINDS.service, title: 'Сервис' },
  guides: { ...KINDS.guide, title: 'Гиды' },
  events: { title: 'События', icon: 'flag-outline', color: '#2fd06e' },
};
const VEHICLES = [
  { key: 'all', label: 'Все' },
  { key: 'moto', label: 'Мотоцикл' },
  { key: 'quad', label: 'Квадроцикл' },
] as const;
/**
 * `useContent` lets each event through for `all` and tests the date for the other key.
 */
const PERIODS = [
  { key: 'month', label: 'Ближайшие 30 дней' },
  { key: 'all', label: 'Все даты' },
] as const;

/**
 * The rows follow the order of `LAYER_KEYS`. `chooseVehicle` is handed over bare, so it must work
 * without `this`.
 */
export const LayersSheet = ({ tab, now, loadsEvents }: { tab: Tab; now: TabState; loadsEvents: boolean }) => (
  <>
    <Head title="Слои карты" sub="Что показывать на карте. Выбор действует и во время записи." />
    <View>
      {LAYER_KEYS.map((key) => (
        <LayerRow
          key={key}
          layer={LAYERS[key]}
          isOn={now.layers[key]}
          busy={key === 'events' && loadsEvents}
          onToggle={() => tab.toggleLayer(key)}
        />
      ))}
    </View>
    <Column>
      <SectionTitle>Техника</SectionTitle>
      <ChipRow items={VEHICLES} value={now.vehicle} onChange={tab.chooseVehicle} inset={0} />
      {now.layers.events ? (
        <>
          <SectionTitle>Срок событий</SectionTitle>
          <ChipRow
            items={PERIODS}
            value={now.period}
            onChange={(period) => tab.change({ period })}
            inset={0}
          />
        </>
      ) : null}
    </Column>
    <Panel flush>
      <ListRow
        icon="download-outline"
        title="Скачанные районы"
        sub="Карта без сети. Район вокруг вас сохраняется автоматически"
        onPress={() => tab.leaveFor('/offline-packs')}
      />
    </Panel>
  </>
);

/**
 * `busy` adds a spinner but blocks nothing: the layer can be switched off again while it loads.
 * The pressable label and the switch share `onToggle`, which flips the layer and takes no new
 * value, so it must run once per press; that is why the two stand side by side and not one inside
 * the other.
 */
type LayerRowProps = { layer: Layer; isOn: boolean; busy: boolean; onToggle: () => void };

/** The whole row switches: a glove does not hit the switch alone. A screen reader finds only the switch. */
const LayerRow = ({ layer: { title, icon, color }, isOn, busy, onToggle }: LayerRowProps) => (
  <View style={styles.row}>
    <Pressable aria-hidden tabIndex={-1} onPress={onToggle} style={[styles.row, styles.label]}>
      <IconTile icon={icon} color={color} size={34} />
      <Txt kind="h2" grow>
        {title}
      </Txt>
      {busy ? <Spinner /> : null}
    </Pressable>
    <Toggle label={title} value={isOn} onChange={onToggle} />
  </View>
);

/**
 * `row` serves the whole line and, joined with `label`, its pressable part, whose 48 points keep
 * it tall enough to hit.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  label: { flex: 1, minHeight: 48, gap: 12, paddingRight: 12 },
});

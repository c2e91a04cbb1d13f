import { ScrollView, StyleSheet } from 'react-native';

import { type EventRecord } from '@/events/records/event';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type EventFilter, typeCounts } from './eventLayer';

type MapChipProps = {
  label: string;
  icon: IconName;
  onPress: () => void;
  /** For a chip that is a switch. */
  on?: boolean;
  color?: string;
  spoken?: string;
};

/** Opaque: over a map a tint cannot be read. */
export const MapChip = ({ label, icon, onPress, on, color = C.acc, spoken }: MapChipProps) => (
  <Pressable
    role={on === undefined ? 'button' : 'switch'}
    aria-label={spoken ?? label}
    aria-checked={on}
    hitSlop={{ top: 4, bottom: 4 }}
    onPress={onPress}
    style={({ pressed }) => [styles.chip, on && { borderColor: color }, pressed && styles.pressed]}
  >
    <Icon name={icon} size={15} color={on === false ? C.mu : color} />
    <Txt kind="bodySm" weight="700" color={on ? readable(color) : C.text} maxFontSizeMultiplier={1.3}>
      {label}
    </Txt>
  </Pressable>
);

type LayerChipsProps = {
  isOn: boolean;
  onToggle: () => void;
  loading: boolean;
  /** All that are loaded; none while the layer is off. */
  events?: EventRecord[];
  /** How many the filters leave. */
  listed: number;
  filter: EventFilter;
  onFilter: (filter: EventFilter) => void;
};

export const LayerChips = ({
  isOn,
  onToggle,
  loading,
  events,
  listed,
  filter,
  onFilter,
}: LayerChipsProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.scroll}
    contentContainerStyle={styles.row}
  >
    <MapChip
      icon="flag"
      label={events ? `События · ${listed}` : 'События'}
      spoken="Слой событий"
      on={isOn}
      onPress={onToggle}
    />
    {loading ? <Spinner /> : null}
    {typeCounts(events ?? []).map(({ type, label, count, icon, color }) => (
      <MapChip
        key={type}
        icon={icon}
        color={color}
        label={`${label} · ${count}`}
        on={filter.type === type}
        onPress={() => onFilter({ ...filter, type: filter.type === type ? null : type })}
      />
    ))}
    {events ? (
      <MapChip
        icon="calendar-outline"
        label={filter.allDates ? 'Все даты' : '30 дней'}
        on={filter.allDates}
        onPress={() => onFilter({ ...filter, allDates: !filter.allDates })}
      />
    ) : null}
  </ScrollView>
);

const styles = StyleSheet.create({
  // No wider than its chips: beside them the map takes the touch.
  scroll: { flexGrow: 0, alignSelf: 'flex-start', maxWidth: '100%' },
  row: { gap: 6, paddingHorizontal: 12, alignItems: 'center' },
  chip: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  pressed: { backgroundColor: C.bg3 },
});

import { type ReactNode, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';

import { newestWins } from '@/core/load/newestWins';
import { usePressLock } from '@/core/load/pressLock';
import { regionAt } from '@/geo/regions/regionAt';
import { type Region, regionsWith } from '@/geo/regions/regions';
import { RU_TIMEZONES, zoneCity } from '@/geo/regions/zones';
import { locationService } from '@/platform/location/location';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon, type IconName } from '@/ui/Icon';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';

import { fk } from './styles';

type Point = { lat: number; lng: number };

type RegionSheetProps = {
  visible: boolean;
  region: Region | null;
  /** The meeting point, when the region may come from it. */
  point: Point | null;
  onRegion: (name: string) => void;
  onAutomatic: () => void;
  /** The phone has told where it is. */
  onPosition: (at: Point, regionName: string | null) => void;
  onZoneOnly: () => void;
  onClose: () => void;
};

export function RegionSheet(props: RegionSheetProps) {
  // Here, so that they outlive a closing of the sheet.
  const [search, setSearch] = useState('');
  const [answers] = useState(newestWins);
  return (
    <AppSheet
      visible={props.visible}
      onClose={props.onClose}
      title="Регион проведения"
      snapTo="88%"
      contentPan={false}
    >
      <RegionList {...props} search={search} setSearch={setSearch} answers={answers} />
    </AppSheet>
  );
}

/** Where the phone is, null when the rider does not want to tell. */
async function here(): Promise<Point | null> {
  if (!(await locationService.inUse.ask())) return null;
  const { coords } = await locationService.current('balanced');
  return { lat: coords.latitude, lng: coords.longitude };
}

type RegionListProps = RegionSheetProps & {
  search: string;
  setSearch: (text: string) => void;
  answers: ReturnType<typeof newestWins>;
};

function RegionList(props: RegionListProps) {
  const { region, point, search, setSearch, onRegion, onAutomatic, onPosition, onZoneOnly, onClose } = props;
  const [finding, find] = usePressLock();

  const automatic = async () => {
    onAutomatic();
    const counts = props.answers.ticket();
    try {
      const at = point ?? (await here());
      const name = at && (await regionAt(at));
      if (!counts()) return; // the rider has not waited, and picked one
      if (name) onRegion(name);
      if (at && !point) onPosition(at, name);
    } catch {
      // Without a position the region stays as it is, and the list is there to pick from.
    }
    onClose();
  };

  return (
    <View style={styles.fill}>
      <Row
        icon="navigate-outline"
        title={point ? 'Определять по точке сбора' : 'Определить по геопозиции'}
        busy={finding}
        onPress={() => void find(automatic)}
      />
      <AppTextInput
        aria-label="Поиск региона"
        value={search}
        onChangeText={setSearch}
        placeholder="Московская, Краснодарский…"
        placeholderTextColor={C.mu2}
        style={[fk.inp, styles.search]}
      />
      <FlatList
        data={regionsWith(search)}
        keyExtractor={({ name }) => name}
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        ListEmptyComponent={<Text style={[fk.hint, styles.empty]}>Ничего не найдено</Text>}
        renderItem={({ item }) => (
          <Row
            title={item.name}
            note={zoneCity(item.tz)}
            on={item === region}
            onPress={() => {
              props.answers.forget();
              onRegion(item.name);
              setSearch('');
              onClose();
            }}
          />
        )}
      />
      <Row icon="time-outline" title="Только часовой пояс…" onPress={onZoneOnly} />
    </View>
  );
}

type ZoneSheetProps = {
  visible: boolean;
  timezone: string;
  /** Absent while the zone follows by itself. */
  onAutomatic?: () => void;
  onZone: (tz: string) => void;
  onClose: () => void;
};

export function ZoneSheet({ visible, timezone, onAutomatic, onZone, onClose }: ZoneSheetProps) {
  const choose = (choice: () => void) => () => {
    choice();
    onClose();
  };
  return (
    <AppSheet visible={visible} onClose={onClose} title="Часовой пояс события" scroll>
      {onAutomatic ? (
        <Row
          icon="navigate-outline"
          title="Определять автоматически по региону и точке"
          onPress={choose(onAutomatic)}
        />
      ) : null}
      {RU_TIMEZONES.map(({ tz, label }) => (
        <Row key={tz} title={label} on={tz === timezone} onPress={choose(() => onZone(tz))} />
      ))}
    </AppSheet>
  );
}

type RowProps = {
  icon?: IconName;
  title: string;
  note?: string;
  on?: boolean;
  busy?: boolean;
  onPress: () => void;
};

function Row({ icon, title, note, on = false, busy = false, onPress }: RowProps) {
  let mark: ReactNode = null;
  if (busy) mark = <Spinner size="small" color={C.acc} />;
  else if (icon) mark = <Icon name={icon} size={18} color={C.acc} />;
  return (
    <Pressable role="button" aria-selected={on} disabled={busy} onPress={onPress} style={styles.row}>
      {mark}
      <Text style={[T.text.body, styles.title, on && { color: C.accTxt }]}>{title}</Text>
      {note ? <Text style={[T.text.caption, { color: C.mu2 }]}>{note}</Text> : null}
      {on ? <Icon name="checkmark" size={18} color={C.accTxt} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  search: { marginHorizontal: 18, marginTop: 4 },
  empty: { textAlign: 'center', marginTop: 24 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 46, paddingHorizontal: 18 },
  title: { flex: 1, color: C.text },
});

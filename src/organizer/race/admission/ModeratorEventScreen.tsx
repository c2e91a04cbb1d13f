import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { EventPageRow } from '@/events/cards/EventPageRow';
import { type EventViewer } from '@/events/records/event';
import { type Booking } from '@/events/records/registration';
import { Pressable } from '@/platform/screen/Pressable';
import { SearchField } from '@/ui/controls/SearchField';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { saveSticker } from './actions';
import { EntryCard } from './EntryCard';
import { type Filter, FILTERS, shownOf } from './filters';
import { StickerModal } from './sticker';
import { useAdmission } from './useAdmission';

type ChipProps = { filter: Filter; count: number; chosen: boolean; onPress: () => void };

const Chip = ({ filter: { label, color }, count, chosen, onPress }: ChipProps) => (
  <Pressable
    role="button"
    aria-label={`${label}, ${count}`}
    aria-selected={chosen}
    onPress={onPress}
    style={[styles.chip, chosen && { borderColor: color, backgroundColor: color + '14' }]}
  >
    <Txt kind="h1" color={chosen ? readable(color) : C.text}>
      {count}
    </Txt>
    <Txt kind="micro" color={chosen ? readable(color) : C.mu2}>
      {label.toUpperCase()}
    </Txt>
  </Pressable>
);

const keyOf = ({ id }: Booking) => String(id);

/** A moderator's ways to his other parts in the event. The organiser has come from its console. */
function OtherParts({ eventId, viewer }: { eventId: string; viewer: EventViewer | null | undefined }) {
  if (viewer?.role !== 'MODERATOR') return null;
  return (
    <Panel flush style={styles.parts}>
      <EventPageRow eventId={eventId} />
      {listOf(viewer.checkpoints).length ? (
        <ListRow
          divided
          icon="location-outline"
          title="Мои выходы на КП"
          sub="Сканеры, в которых вы отмечаете"
          onPress={() => router.navigate(apiPath`/marshal/checkpoints?id=${eventId}`)}
        />
      ) : null}
    </Panel>
  );
}

function Admission({ eventId }: { eventId: string }) {
  const { query: admission, entries, event, isFree, load } = useAdmission(eventId);
  const [chosen, selectFilter] = useState<Filter>(FILTERS[0]);
  const filters = FILTERS.filter(({ key }) => key !== 'unpaid' || !isFree);
  // «Не оплатили» can be chosen before the event is known to be free.
  const filter = filters.includes(chosen) ? chosen : FILTERS[0];
  const role = useApi<EventViewer>(event && !event.viewer ? apiPath`/events/${eventId}/my-role` : null);
  const [query, setQuery] = useState('');
  const [stickerOf, setStickerOf] = useState<Booking | null>(null);
  return (
    <Screen title="Участники и допуск" subtitle={event?.title || '...'}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.chips}
        contentContainerStyle={styles.chipRow}
      >
        {filters.map((one) => (
          <Chip
            key={one.key}
            filter={one}
            count={shownOf(entries ?? [], one, '').length}
            chosen={one === filter}
            onPress={() => selectFilter(one)}
          />
        ))}
      </ScrollView>
      <SearchField
        placeholder="Имя или номер…"
        autoCapitalize="none"
        spellCheck={false}
        value={query}
        onChangeText={setQuery}
        style={styles.search}
      />
      <Loaded query={admission}>
        {({ entries: all }) => (
          <ScreenList
            data={shownOf(all, filter, query)}
            extraData={event}
            estimatedItemSize={280}
            keyExtractor={keyOf}
            renderItem={({ item }) => (
              <EntryCard
                entry={item}
                isFree={isFree}
                classes={event && listOf(event.classes)}
                load={load}
                onSticker={setStickerOf}
              />
            )}
            ListHeaderComponent={<OtherParts eventId={eventId} viewer={event?.viewer ?? role.data} />}
            ListEmptyComponent={<LuxEmpty icon="people-outline" title="Нет участников" />}
            onRefresh={load}
          />
        )}
      </Loaded>
      <StickerModal
        reg={stickerOf}
        onSave={(entry, note) => saveSticker(entry, true, note).then(load)}
        onClose={() => setStickerOf(null)}
      />
    </Screen>
  );
}

/** Where riders are admitted to an event, whatever its type. */
export function ModeratorEventScreen() {
  const { eventId } = useLocalSearchParams<{ eventId: string }>();
  return <Admission key={eventId} eventId={eventId} />;
}

const styles = StyleSheet.create({
  chips: { flexGrow: 0, flexShrink: 0 },
  chipRow: { gap: 6, paddingHorizontal: 16 },
  chip: {
    minWidth: 64,
    alignItems: 'center',
    paddingHorizontal: 10,
    paddingVertical: 7,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  parts: { marginBottom: 10 },
  search: { marginHorizontal: 16, marginVertical: 8 },
});

/*
 * Draws the list of chats with its search field, filter chips, notices banner and closing hints.
 * useChats supplies the query and the row actions, and Loaded hands the reply on to Chats. There
 * the filter and the search text are local state, and entriesOf works out the shown rows from them
 * again on each render, so no second copy of the list has to be kept in step. The id of the chat
 * whose muting can be undone comes from the store inside the actions.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { ChipRow } from '@/ui/controls/ChipRow';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { closeOpenRow } from '@/ui/controls/SwipeRow';
import { tap } from '@/ui/cues';
import { Column } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ChatSummary } from '../records';
import { ChatRow } from './ChatRow';
import { NoChats } from './NoChats';
import { NoticesBanner } from './NoticesBanner';
import { type RowActions } from './rowActions';
import { settingsMenu } from './settingsMenu';
import { type ChatFilter, entriesOf, filtersOf, type ListEntry } from './shownChats';
import { unlessRowOpen } from './unlessRowOpen';
import { useChats } from './useChats';

/** Those below come into sight by scrolling, and must not keep the rider waiting. */
const FADING_ROWS = 12;

/** The list of chats: a screen of its own, or `embedded` in a tab that brings the header. */
export function ChatsHub({ embedded = false }: { embedded?: boolean }) {
  // Called above Loaded, so the polling and the undo store don't depend on whether the list itself
  // is drawn yet.
  const { query, actions } = useChats();
  // A reply without `chats` counts as an empty list. An error of the query goes down as `isStale`,
  // which adds a line above the rows.
  const body = (
    <Loaded
      query={query}
      placeholder={<Spinner size="large" style={styles.spinner} />}
      failed={{ title: 'Не удалось загрузить переписки' }}
    >
      {({ chats }) => (
        <>
          <NoticesBanner />
          <Chats
            chats={chats ?? []}
            isStale={Boolean(query.error)}
            reload={query.reload}
            actions={actions}
            embedded={embedded}
          />
        </>
      )}
    </Loaded>
  );
  if (embedded) return body;
  return (
    <Screen title="Сообщения" right={<SettingsButton />}>
      {body}
    </Screen>
  );
}

/**
 * `bare` is for the place inside the search field when the list is embedded; the screen's own
 * header takes the plain button.
 */
const SettingsButton = ({ bare }: { bare?: boolean }) => (
  <IconButton bare={bare} icon="options-outline" label="Настройки сообщений" onPress={settingsMenu} />
);

type ChatsProps = {
  chats: ChatSummary[];
  actions: RowActions;
  embedded: boolean;
  /** The last load has failed. */
  isStale: boolean;
  reload: () => Promise<void>;
};

/**
 * Headings serve as their own keys, which works because entriesOf puts each heading in at most
 * once.
 */
const keyOf = (entry: ListEntry) => (typeof entry === 'string' ? entry : String(entry.id));

function Chats({ chats, actions, embedded, isStale, reload }: ChatsProps) {
  const [filter, setFilter] = useState<ChatFilter>('all');
  const [search, setSearch] = useState('');
  // The id is no part of the entries, so it also goes to the list as `extraData`, the prop that
  // tells a list its rows depend on more than the data.
  const undoable = useStore(actions.undoable);
  const filters = filtersOf(chats);
  // The clubs and archive chips go away with their last chat. If "archive" is chosen and its one
  // chat is restored, the filter falls back to "all" during this render, before the children are
  // drawn. It can't loop, since filtersOf always includes "all".
  if (!filters.some(({ key }) => key === filter)) setFilter('all');

  const choose = (key: ChatFilter) =>
    unlessRowOpen(() => {
      tap();
      setFilter(key);
    });

  // Search, chips and hints are missing only when there are no chats at all; a filter or search
  // that finds nothing keeps them, so that it can be changed. A search of mere spaces doesn't
  // count as one for NoChats. Each row fades in 40 ms after the one before, up to 360: row 3 waits
  // 120 ms, rows 9 to 11 wait 360, and from row 12 on the fade is skipped.
  return (
    <>
      {chats.length ? (
        <Column gap={10} style={styles.tools}>
          <SearchField
            placeholder="Поиск чатов"
            clearLabel="Очистить поиск"
            autoCapitalize="none"
            value={search}
            onChangeText={setSearch}
            onFocus={closeOpenRow}
            right={embedded ? <SettingsButton bare /> : null}
            style={styles.search}
          />
          <ChipRow items={filters} value={filter} onChange={choose} />
        </Column>
      ) : null}
      <ScreenList
        inset={0}
        gap={0}
        estimatedItemSize={70}
        data={entriesOf(chats, filter, search)}
        extraData={undoable}
        keyExtractor={keyOf}
        renderItem={({ item, index }) => (
          <FadeInUp distance={8} duration={200} delay={Math.min(360, 40 * index)} skip={index >= FADING_ROWS}>
            {typeof item === 'string' ? (
              <Txt role="heading" kind="label" color={C.mu} style={styles.heading}>
                {item}
              </Txt>
            ) : (
              <ChatRow chat={item} actions={actions} offersUndo={item.id === undoable} />
            )}
          </FadeInUp>
        )}
        ListHeaderComponent={isStale ? StaleLine : null}
        ListEmptyComponent={<NoChats filter={filter} isSearched={Boolean(chats.length && search.trim())} />}
        ListFooterComponent={chats.length ? Hints : null}
        onScrollBeginDrag={() => {
          // Runs when a finger starts to drag the list, not when code scrolls it.
          closeOpenRow();
          Keyboard.dismiss();
        }}
        onRefresh={reload}
      />
    </>
  );
}

const StaleLine = () => (
  <View style={styles.stale}>
    <Txt kind="caption" color={C.mu} center>
      Нет связи — показан последний загруженный список
    </Txt>
  </View>
);

const Hints = () => (
  <View style={styles.hints}>
    <Txt kind="note" center>
      Смахните чат влево, чтобы отключить уведомления, удалить его или перенести в архив, вправо — чтобы
      закрепить. Те же действия доступны по долгому нажатию.
      {'\n\n'}
      Запрещено размещать оскорбления, спам и материалы, нарушающие законодательство РФ. На любое сообщение
      можно подать жалобу.
    </Txt>
  </View>
);

const styles = StyleSheet.create({
  spinner: { marginTop: 80 },
  tools: { paddingTop: 2, paddingBottom: 6 },
  search: { marginHorizontal: 16 },
  heading: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 6 },
  stale: { paddingHorizontal: 16, paddingBottom: 6 },
  hints: { paddingHorizontal: 24, paddingTop: 20 },
});

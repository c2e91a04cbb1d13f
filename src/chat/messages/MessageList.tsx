/*
 * Draws a conversation as a scrolling list with the oldest row on top, or a centred notice while
 * there are no rows. Pieces of the thread go through `rowsOf`, and each resulting row object is
 * handed to a `MessageRow`. Scroll position decides whether the button back to the newest row is
 * up, the viewable keys go into a store that rows read through `RowsInSight`, and reaching the top
 * asks for older messages. The list ref is shared by the jump to the newest row and by
 * `useReveal`.
 */
import { type LegendListProps, type LegendListRef } from '@legendapp/list/react-native';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { createStore, useStore } from '@/core/state/store';
import { scrollToNewest } from '@/platform/screen/listScrolling';
import { VirtualList } from '@/platform/screen/VirtualList';
import { tap } from '@/ui/cues';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Chat, usePiece } from '../conversation/chat';
import { emptyText } from '../conversation/meta';
import { loadMore } from '../conversation/sync';
import { RowsInSight, VIEWABLE } from './inSight';
import { MessageRow } from './MessageRow';
import { isSameRow, keyOf, type MessageRowData, rowsOf } from './rows';
import { ToNewest } from './ToNewest';
import { useReveal } from './useReveal';

/** So far from the newest end, the rider is reading the history. */
const AWAY = 400;

/** A tap reaches a row while the keyboard is up. The browser's list knows no such option. */
const OVER_KEYBOARD = { keyboardShouldPersistTaps: 'handled' } as const;

function useRows({ thread }: Chat): MessageRowData[] {
  const messages = usePiece(thread, (now) => now.messages);
  const pending = usePiece(thread, (now) => now.pending);
  const deleting = usePiece(thread, (now) => now.deleting);
  const meta = usePiece(thread, (now) => now.meta);
  const users = usePiece(thread, (now) => now.users);
  // `rowsOf` makes a new object for each row, so it runs again only when one of these five pieces
  // has changed. `isSameRow` then finds the rows whose fields are still equal.
  return useMemo(
    () => rowsOf({ messages, pending, deleting, meta, users }),
    [messages, pending, deleting, meta, users],
  );
}

export function MessageList({ chat }: { chat: Chat }) {
  const rows = useRows(chat);
  // Read before the early return below, because hooks must run in the same order on each render.
  const empty = usePiece(chat.thread, ({ meta }) => emptyText(meta));
  // Unsent messages are rows too, so the first one written replaces the notice at once. Should the
  // rows fall to none, `Rows` unmounts and its scroll state starts anew.
  if (rows.length) return <Rows chat={chat} rows={rows} />;
  return (
    <View style={styles.empty}>
      <Icon name="chatbubbles-outline" size={40} color={C.mu3} />
      <Txt color={C.mu} center>
        {empty}
      </Txt>
    </View>
  );
}

/** Keeps its height whether it spins or not: the rows below it must not jump. */
function OldestEnd({ chat }: { chat: Chat }) {
  const isLoading = useStore(chat.loadingMore);
  // A failed load is told here only while there is no `meta`.
  const isMissing = usePiece(chat.thread, ({ loadFailed, meta }) => loadFailed && !meta);
  return (
    <View style={styles.oldestEnd}>
      {isLoading ? <Spinner /> : null}
      {isMissing ? (
        <Txt kind="bodySm" color={C.mu} center>
          Не удалось загрузить переписку
        </Txt>
      ) : null}
    </View>
  );
}

function Rows({ chat, rows }: { chat: Chat; rows: MessageRowData[] }) {
  const list = useRef<LegendListRef>(null);
  // Null while near the newest end, otherwise the thread's `lastSeq` at the moment of leaving it.
  // `ToNewest` counts from that number, so it must stay put while the reader is away.
  const [awaySinceSeq, setAwaySinceSeq] = useState<number | null>(null);
  useReveal(chat, rows, list);

  const toNewest = useCallback(() => void scrollToNewest(list.current), []);
  // Whoever writes wants to see it go, wherever they were reading.
  const justSent = rows.at(-1)?.pending?.clientMsgId;
  // Remembers the unsent messages that have already been scrolled to. With A and then B waiting, B
  // may go first; A is then the last row again, and without this set the list would jump a second
  // time.
  const shown = useRef(new Set<string>());
  useEffect(() => {
    if (!justSent || shown.current.has(justSent)) return;
    shown.current.add(justSent);
    toNewest();
  }, [justSent, toNewest]);

  const onScroll: LegendListProps['onScroll'] = ({ nativeEvent }) => {
    const { contentSize, layoutMeasurement, contentOffset } = nativeEvent;
    // What is left below the visible part: with a content of 3000, a window of 700 and an offset
    // of 1800 it is 500, which is away; at an offset of 2000 it is 300, which is not.
    const isAway = contentSize.height - layoutMeasurement.height - contentOffset.y > AWAY;
    // Sets state only when the border is crossed, not on each scroll event. The comparison is with
    // null, since a `lastSeq` of 0 would count as false.
    if (isAway !== (awaySinceSeq !== null)) setAwaySinceSeq(isAway ? chat.thread.get().lastSeq : null);
  };
  const renderRow = useCallback(
    ({ item }: { item: MessageRowData }) => <MessageRow chat={chat} row={item} />,
    [chat],
  );
  // Begins as an empty set and not as null: null would mean that all rows are seen, and round
  // videos would count as seen before the list has reported anything.
  const [inSight] = useState(() => createStore<ReadonlySet<string> | null>(new Set()));
  // These keys come from `keyOf`, the same function with which `Attached` looks itself up. A new
  // set is made for each report, so the store gets a new value instead of a changed old one.
  const onViewableItemsChanged = useCallback(
    ({ viewableItems }: { viewableItems: { key: string }[] }) =>
      inSight.set(new Set(viewableItems.map(({ key }) => key))),
    [inSight],
  );
  // The same element is handed over on each render of the list; `OldestEnd` follows the loading
  // state by its own subscriptions.
  const oldestEnd = useMemo(() => <OldestEnd chat={chat} />, [chat]);

  return (
    <View style={styles.fill}>
      <RowsInSight value={inSight}>
        <VirtualList<MessageRowData>
          ref={list}
          data={rows}
          keyExtractor={keyOf}
          renderItem={renderRow}
          itemsAreEqual={isSameRow}
          estimatedItemSize={70}
          recycleItems={false}
          alignItemsAtEnd
          initialScrollAtEnd
          maintainScrollAtEnd
          maintainVisibleContentPosition
          onStartReached={() => void loadMore(chat)}
          onStartReachedThreshold={0.4}
          onScroll={onScroll}
          viewabilityConfig={VIEWABLE}
          onViewableItemsChanged={onViewableItemsChanged}
          scrollEventThrottle={64}
          {...OVER_KEYBOARD}
          ListHeaderComponent={oldestEnd}
          style={styles.fill}
          contentContainerStyle={styles.content}
        />
      </RowsInSight>
      {awaySinceSeq === null ? null : (
        <ToNewest
          chat={chat}
          awaySinceSeq={awaySinceSeq}
          onPress={() => {
            tap();
            toNewest();
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingBottom: 8 },
  oldestEnd: { height: 28, justifyContent: 'flex-end' },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, paddingHorizontal: 40 },
});

/*
 * Searches the messages of one chat from a sheet and hands the id of the tapped hit to the caller.
 * The typed text is trimmed, delayed and turned into a path, whose reply feeds the list. The last
 * reply is held in state as well, so that the list does not blink between two searches. Picking a
 * hit does not close the sheet here: that is left to `onPick`.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { useDelayed } from '@/core/load/delayed';
import { useApi } from '@/core/load/useApi';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { SearchField } from '@/ui/controls/SearchField';
import { Row } from '@/ui/layout';
import { showError } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { userOf } from '../conversation/meta';
import { type ChatMessage, type SearchReply } from '../records';
import { chatTime } from '../times';
import { Sheet, type SheetProps } from './Sheet';

/**
 * Counted after trimming, so a letter with spaces around it is still too short.
 */
const SHORTEST = 2;
/**
 * A reply of this many hits is taken to be cut short, and the list then ends with a request to
 * narrow the search. The text of that note spells the number out, so the two must change together.
 */
const MOST_HITS = 50;

type SearchProps = {
  chatId: Id;
  /** A club's or an event's chat. */
  isEvent: boolean;
  /**
   * Stands over a hit that is not the rider's own when the chat is not an event's.
   */
  peerName: string;
  /**
   * The fallback for an author whom the reply does not name.
   */
  nameOf: (userId: Id) => string;
  onPick: (messageId: Id) => void;
};

export const ChatSearch = ({ visible, onClose, ...search }: SearchProps & SheetProps) => (
  <Sheet visible={visible} title="Поиск по чату" onClose={onClose}>
    <Search {...search} />
    <Button look="plain" label="Закрыть" onPress={onClose} />
  </Sheet>
);

const Note = ({ children }: { children: string }) => (
  <Txt kind="bodySm" color={C.mu} center style={styles.note}>
    {children}
  </Txt>
);

function Search(props: SearchProps) {
  const [text, setText] = useState('');
  const query = text.trim();
  const settled = useDelayed(query, 350);
  // Both are checked because they change at different times. After a quick "ab" the query has two
  // letters but `settled` is still empty, so nothing is asked yet. After deleting back to "a" the
  // query is short at once, and the hits go without waiting for `settled` to follow.
  const isEnough = query.length >= SHORTEST && settled.length >= SHORTEST;
  const path = isEnough ? apiPath`/chats/${props.chatId}/search?q=${settled}` : null;
  const { data, error, loading } = useApi<SearchReply>(path, { onFocus: false });
  // Runs when the error changes, not on each render, so typing on does not show the same failure
  // again.
  useEffect(() => {
    if (error) showError(error, 'найти');
  }, [error]);

  // The hits stay while the next search runs or fails, and go with the query.
  const [found, setFound] = useState<SearchReply>();
  // The fresh reply comes first, then the one kept from before. Too short a query gives undefined,
  // which also clears `found` below, so old hits cannot return with the next search.
  const shown = isEnough ? (data ?? found) : undefined;
  // Setting state while rendering makes React run this component again at once. The condition ends
  // that: on the second pass `shown` and `found` are the same object, or both undefined.
  if (shown !== found) setFound(shown);

  const hits = shown?.messages ?? [];
  const authorOf = ({ mine, userId }: ChatMessage) => {
    if (mine) return 'Вы';
    // The `||` passes over an empty name too, so a user listed without one still gets the name
    // known to the chat.
    return props.isEvent ? userOf(shown?.users ?? {}, userId)?.name || props.nameOf(userId) : props.peerName;
  };
  return (
    <>
      <SearchField
        autoFocus
        value={text}
        onChangeText={setText}
        placeholder="Слово или фраза"
        aria-label="Что искать"
        busy={loading}
      />
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
        {shown ? null : <Note>Введите хотя бы две буквы.</Note>}
        {shown && !hits.length ? <Note>Ничего не нашлось.</Note> : null}
        {hits.map((hit) => (
          <Pressable
            key={hit.id}
            role="button"
            aria-label={`Перейти к сообщению: ${hit.text ?? ''}`}
            onPress={() => props.onPick(hit.id)}
            style={({ pressed }) => [styles.hit, pressed && styles.pressed]}
          >
            <Row>
              <Txt kind="bodySm" weight="700" color={C.accTxt} lines={1} grow>
                {authorOf(hit)}
              </Txt>
              <Txt kind="note">{chatTime(hit.createdAt)}</Txt>
            </Row>
            <Txt lines={3}>{hit.text}</Txt>
          </Pressable>
        ))}
        {hits.length >= MOST_HITS ? <Note>Показаны первые 50 — уточните запрос.</Note> : null}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 360 },
  note: { paddingVertical: 24 },
  hit: { gap: 2, paddingVertical: 10, borderBottomWidth: 1, borderBottomColor: C.brd },
  pressed: { opacity: 0.6 },
});

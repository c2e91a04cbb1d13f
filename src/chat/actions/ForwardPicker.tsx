/*
 * Lets the rider choose several chats to forward to, and reports their ids at one press of the
 * button. The chats are loaded when the list is mounted, and the choice lives in its state until
 * it is sent. A failed load closes the sheet and leaves the error to be shown after it.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { type Id, sameId } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { afterSheet, showError } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatPicture, chatTitle } from '../ChatPicture';
import { type ChatsReply } from '../records';
import { SelectMark } from '../SelectMark';
import { Sheet, type SheetProps } from './Sheet';

type ChoiceProps = {
  /**
   * The chat to leave out of the list; without it none is left out for its id.
   */
  skipId?: Id;
  /**
   * The most chats that can be chosen at once, 5 unless told otherwise.
   */
  max?: number;
  /** In the order in which they were chosen. */
  onPick: (chatIds: Id[]) => void;
  /**
   * Called after a failed load and just before `onPick`, as well as by the sheet itself.
   */
  onClose: () => void;
};

export const ForwardPicker = ({ visible, ...choice }: ChoiceProps & SheetProps) => (
  <Sheet visible={visible} title="Переслать в…" onClose={choice.onClose}>
    <Choice {...choice} />
  </Sheet>
);

function Choice({ skipId, max = 5, onPick, onClose }: ChoiceProps) {
  const { data, error } = useApi<ChatsReply>('/chats', { onFocus: false });
  const [chosen, setChosen] = useState<Id[]>([]);

  // An effect event sees the latest `error` and `onClose` without being a dependency. With
  // `onClose` listed in the effect instead, a new function from the parent would show the same
  // error twice.
  const giveUp = useEffectEvent(() => {
    // Handed over before closing, so that the message is already waiting when the sheet goes.
    afterSheet(() => showError(error, 'загрузить чаты'));
    onClose();
  });
  useEffect(() => {
    if (error) giveUp();
  }, [error]);

  const toggle = (id: Id) => {
    tap();
    // A second tap removes the chat, and choosing it again puts it last: from [a, b], two taps on
    // a give [b, a]. When `max` are chosen, a further id is appended and cut off again by `slice`,
    // so the tap changes nothing and the earlier choices stay.
    setChosen((ids) => (ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id].slice(0, max)));
  };
  // Chats that are still an incoming request are not offered. The result is undefined until the
  // data is there, which keeps the spinner apart from the note about an empty list.
  const chats = data?.chats?.filter(({ id, request }) => request !== 'incoming' && !sameId(id, skipId));
  return (
    <>
      <ScrollView style={styles.list}>
        {data ? null : <Spinner style={styles.note} />}
        {data && !chats?.length ? (
          <Txt color={C.mu} center style={styles.note}>
            Других чатов пока нет. Откройте паспорт райдера и нажмите «Написать».
          </Txt>
        ) : null}
        {chats?.map((chat) => (
          <Pressable
            key={chat.id}
            role="button"
            aria-label={chatTitle(chat)}
            aria-selected={chosen.includes(chat.id)}
            onPress={() => toggle(chat.id)}
            style={styles.row}
          >
            <ChatPicture chat={chat} size={40} />
            <Txt kind="h2" weight="600" lines={1} grow>
              {chatTitle(chat)}
            </Txt>
            <SelectMark checked={chosen.includes(chat.id)} />
          </Pressable>
        ))}
      </ScrollView>
      <Button
        label={chosen.length ? `Переслать (${chosen.length})` : 'Выберите чат'}
        disabled={!chosen.length}
        onPress={() => {
          setChosen([]); // a second tap, while the sheet slides away, has nothing to forward
          onClose();
          // `chosen` is still the list of this render, since setting the state does not change the
          // constant. The ids therefore arrive whole although the choice was cleared two lines
          // above.
          onPick(chosen);
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 380 },
  note: { marginVertical: 48, paddingHorizontal: 16 },
  row: { minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: 12 },
});

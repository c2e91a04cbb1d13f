/*
 * Replaces the header and the bottom bar of a chat while messages are being selected. Both parts
 * work out the selected messages from the same two sources, the thread and the chat's `selection`
 * store, so they agree without passing anything to each other. The header ends the selection, and
 * the bar hands the chosen messages to the functions that forward, copy or delete them.
 */
import { useCallback, useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { overlay } from '@/platform/screen/overlay';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Header } from '@/ui/screen/Header';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Chat, usePiece } from '../conversation/chat';
import { runsChat } from '../conversation/meta';
import { copySelected, deleteSelected, forwardSelected, selectedOf } from './selection';

/**
 * Gives the messages themselves rather than their ids, so the actions can look at the text and the
 * author.
 */
function useSelected(chat: Chat) {
  const messages = usePiece(chat.thread, (thread) => thread.messages);
  const selection = useStore(chat.selection);
  // Recounted only when the messages or the selection change, not on every render of a bar.
  return useMemo(() => selectedOf(messages, selection), [messages, selection]);
}

export function SelectionHeader({ chat }: { chat: Chat }) {
  const { length } = useSelected(chat);
  // Null ends the selecting. It is not the same as nothing chosen, for which the header stays and
  // asks to choose messages. The callback stays the same for one chat, so the dismiss handler
  // below is not set anew on each render.
  const end = useCallback(() => chat.selection.set(null), [chat]);
  // The back button ends the selection: leaving the chat would drop the draft that waits behind it.
  useScreenFocus(useCallback(() => overlay.onDismissKey(end), [end]));
  return (
    <Header
      title={
        <>
          <IconButton icon="close" label="Отменить выделение" onPress={end} />
          <Txt role="heading" kind="h1" grow>
            {length ? `Выбрано: ${length}` : 'Выберите сообщения'}
          </Txt>
        </>
      }
    />
  );
}

/**
 * Forwarding needs one message, and copying needs one with text. Deleting needs all of them to be
 * the rider's own, unless `runsChat` holds: with two own messages and one of another rider it is
 * off for an ordinary member. The length is checked first because `every` is true for an empty
 * list.
 */
export function SelectionBar({ chat }: { chat: Chat }) {
  const selected = useSelected(chat);
  const runs = usePiece(chat.thread, ({ meta }) => runsChat(meta));
  return (
    <Row gap={0}>
      <Action
        icon="arrow-redo-outline"
        label="Переслать"
        enabled={selected.length > 0}
        onPress={() => forwardSelected(chat, selected)}
      />
      <Action
        icon="copy-outline"
        label="Копировать"
        enabled={selected.some(({ text }) => text)}
        onPress={() => copySelected(chat, selected)}
      />
      <Action
        icon="trash-outline"
        label="Удалить"
        color={C.red}
        enabled={selected.length > 0 && (runs || selected.every(({ mine }) => mine))}
        onPress={() => void deleteSelected(chat, selected)}
      />
    </Row>
  );
}

type ActionProps = { icon: IconName; label: string; color?: string; enabled: boolean; onPress: () => void };

/**
 * The spoken label adds a word to the visible one, since "Удалить" alone does not say what is
 * deleted.
 */
const Action = ({ icon, label, color = C.text, enabled, onPress }: ActionProps) => (
  <Pressable
    role="button"
    aria-label={`${label} выбранное`}
    disabled={!enabled}
    onPress={onPress}
    style={({ pressed }) => [styles.action, (pressed || !enabled) && styles.dim]}
  >
    <Icon name={icon} size={22} color={color} />
    <Txt kind="caption" color={color}>
      {label}
    </Txt>
  </Pressable>
);

/**
 * `dim` serves for a pressed button and for a disabled one alike.
 */
const styles = StyleSheet.create({
  action: { flex: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', gap: 2 },
  dim: { opacity: 0.4 },
});

/*
 * Draws the top bar of a chat: picture, title, a line of status and a mark for a muted chat. All
 * of it is derived from the thread's `meta` and `users`, and until `meta` is there both controls
 * are disabled. The title leads to the other person's passport or to the chat's info, the button
 * on the right always to the info.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { openPassport } from '@/people/openPassport';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { Header } from '@/ui/screen/Header';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatPicture, chatTitle } from '../ChatPicture';
import { type Chat, usePiece } from './chat';
import { isGroup, subtitleOf } from './meta';

export function ChatHeader({ chat, onBack }: { chat: Chat; onBack: () => void }) {
  const meta = usePiece(chat.thread, (thread) => thread.meta);
  // Read at every tick: "5 мин назад" grows older though the chat says nothing new.
  const subtitle = usePiece(
    chat.thread,
    ({ meta, users }) => meta && subtitleOf(meta, users, Date.now()).text,
  );
  // Taken apart from the text and with a fixed 0 for the time, so the passing clock is no input to
  // the colour.
  const isLive = usePiece(chat.thread, ({ meta, users }) => meta && subtitleOf(meta, users, 0).live);

  const group = isGroup(meta);
  // A chat that isn't a group gets the mark `?dm=1` in its address, so the info screen can tell
  // the two apart from the link alone.
  const openInfo = () => router.navigate(apiPath`/chat-info/${chat.id}` + (group ? '' : '?dm=1'));
  // Reads as `(group || deleted) ? null : peer`. Null means there is no passport to open, and a
  // press on the title falls back to the chat's info: that covers groups, deleted accounts and
  // chats without a `peer`.
  const peer = group || meta?.peer?.deleted ? null : meta?.peer;
  return (
    <Header
      onBack={onBack}
      title={
        <Pressable
          role="button"
          aria-label={
            group ? 'О чате: участники и настройки' : `Паспорт райдера: ${meta?.peer?.name || 'собеседник'}`
          }
          disabled={!meta}
          onPress={peer ? () => openPassport(peer.id) : openInfo}
          style={({ pressed }) => [styles.chat, pressed && styles.pressed]}
        >
          {meta ? <ChatPicture chat={meta} size={32} /> : null}
          <Column gap={0} style={styles.texts}>
            <Txt kind="h1" lines={1} maxFontSizeMultiplier={1.3}>
              {meta ? chatTitle(meta) : ' '}
            </Txt>
            {subtitle ? (
              <Txt kind="caption" color={isLive ? C.accTxt : C.mu2} lines={1} maxFontSizeMultiplier={1.3}>
                {subtitle}
              </Txt>
            ) : null}
          </Column>
          {meta?.muted ? <Icon name="notifications-off" size={15} color={C.mu2} /> : null}
        </Pressable>
      }
      right={
        <IconButton
          icon="ellipsis-horizontal"
          label={group ? 'О чате: участники, медиа и настройки' : 'О чате: звук, поиск, медиа, блокировка'}
          disabled={!meta}
          onPress={openInfo}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  chat: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flexShrink: 1 },
  pressed: { opacity: 0.7 },
});

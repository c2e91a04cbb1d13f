/*
 * Shows what an invitation link leads to and lets the rider join. The token from the route makes
 * the path of the preview, and the same path with `/join` takes the request to enter. A failed
 * preview ends in a screen with a way to the chats; a loaded one goes to `Invitation`, which shows
 * a ban, a button for a chat that the rider is already in, or the offer to join as a guest.
 */
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { fmtDay } from '@/core/time/localDay';
import { Button } from '@/ui/controls/Button';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatPicture } from '../ChatPicture';
import { type ChatInvitePreview } from '../infoRecords';
import { Portrait, PORTRAIT_SIZE } from './controls';

/** Where a chat's invitation link leads. */
export function ChatInvite() {
  const { token = '' } = useLocalSearchParams<{ token?: string }>();
  const path = apiPath`/chat-invite/${token}`;
  const { data, error } = useApi<ChatInvitePreview>(path);
  return (
    <Screen title="Приглашение в чат">
      {error ? (
        <LuxEmpty
          icon="link-outline"
          title="Ссылка не работает"
          sub={(error as Error).message || 'Ссылка не открылась'}
          action={
            <Button label="К сообщениям" onPress={() => router.replace('/chats')} style={styles.below} />
          }
        />
      ) : data ? (
        <Invitation preview={data} path={path} />
      ) : (
        <Spinner size="large" style={styles.spinner} />
      )}
    </Screen>
  );
}

/**
 * Both kinds need the same keys, since `Invitation` picks one set and reads it without checks. The
 * `guest` texts tell that entering the chat doesn't make one a member of the club or a participant
 * of the event.
 */
const WORDS = {
  team: {
    banned: 'Администратор клуба отстранил вас от этого чата.',
    guest:
      'Вы войдёте в чат как гость: сможете читать и писать. В клуб это не принимает — вступить можно на странице клуба.',
    open: 'Открыть клуб',
  },
  event: {
    banned: 'Организатор отстранил вас от этого чата.',
    guest:
      'Вы войдёте в чат как гость: сможете читать и писать. На само событие это не записывает — запись на карточке события.',
    open: 'Открыть событие',
  },
};

/**
 * Replaces this screen instead of adding to it, so going back from the chat doesn't lead to the
 * invitation again.
 */
const openChat = (id: Id) => router.replace(apiPath`/chat/${id}`);

function Invitation({
  preview: { chat, inviter, banned, already },
  path,
}: {
  preview: ChatInvitePreview;
  path: string;
}) {
  const [isJoining, run] = useAction();
  const navigation = useNavigation();
  // Whatever isn't a club is treated as an event, so `WORDS[kind]` is there for any kind that the
  // server sends.
  const kind = chat.kind === 'team' ? 'team' : 'event';
  const words = WORDS[kind];
  // When this comes out empty, the `day &&` below gives the portrait no line at all, rather than
  // one that ends in a bare dot.
  const day = fmtDay(chat.startDate ?? '');
  const page = kind === 'team' ? apiPath`/team/${chat.teamId ?? ''}` : apiPath`/event/${chat.eventId ?? ''}`;

  async function join() {
    // The body is empty: the token in the path says which chat is meant.
    const reply = await write.post<Sent<{ chatId: Id }> | null>(`${path}/join`, {});
    // A reply without a chat's id leaves nothing to open, so it is thrown as a lost connection and
    // goes to `run`, like a failed request.
    if (!reply?.chatId) throw noConnection();
    // Whoever has gone on meanwhile keeps the screen that they are on.
    if (navigation.isFocused()) openChat(reply.chatId);
  }

  // The ban is tested before `already`, so a rider for whom both hold gets the note and no button
  // into the chat. The button to the club's or event's page stays in all three cases.
  return (
    <ScreenScroll inset={24} contentContainerStyle={styles.invitation}>
      <Portrait title={chat.title} line={kind === 'team' ? 'Чат клуба' : day && `Событие · ${day}`}>
        <ChatPicture chat={{ kind, event: chat }} size={PORTRAIT_SIZE} />
      </Portrait>
      {inviter ? <Txt center>{`Вас позвал(а) ${inviter.name ?? ''}`}</Txt> : null}
      {banned ? (
        <Note icon="ban-outline" color={C.red}>
          {words.banned}
        </Note>
      ) : already ? (
        <Button label="Открыть чат" onPress={() => openChat(chat.id)} style={styles.below} />
      ) : (
        <>
          <Txt kind="bodySm" color={C.mu} center>
            {words.guest}
          </Txt>
          <Button
            label="Войти в чат"
            busy={isJoining}
            onPress={() => run(join, { phrase: 'войти в чат' })}
            style={styles.below}
          />
        </>
      )}
      <Button look="plain" label={words.open} onPress={() => router.navigate(page)} />
    </ScreenScroll>
  );
}

const styles = StyleSheet.create({
  spinner: { marginTop: 80 },
  invitation: { paddingTop: 56 },
  below: { marginTop: 16 },
});

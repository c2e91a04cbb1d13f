/*
 * Draws the tiles for sound, search and leaving, with the caller's own tile between them, and
 * carries out what they do. Sound is changed on the server first and then in the app; search and
 * leaving end by moving to another screen.
 */
import { router } from 'expo-router';
import { type ReactNode } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useGoBack } from '@/core/links/goBack';
import { Row } from '@/ui/layout';
import { useAction } from '@/ui/sheets';

import { noteChat } from '../changes';
import { setChatAction } from '../chatAction';
import { askToLeave } from '../leaving';
import { Quick } from './controls';
import { type Info } from './details';

/** `children`: the tile that leads to whom or what the chat belongs to. */
export function QuickRow({ info, children }: { info: Info; children: ReactNode }) {
  const { id, chat } = info;
  const [, run] = useAction();
  const backToChat = useGoBack(apiPath`/chat/${id}`);

  async function toggleMute() {
    const muted = !chat.muted;
    const reply = await write.post<Sent<{ muted: boolean }> | null>(apiPath`/chats/${id}/mute`, { muted });
    // The server's answer wins, a `false` included; only when it is missing does the requested
    // value count. The same value goes to `noteChat`, because `change` patches no more than the
    // details on this screen.
    info.change({ muted: reply?.muted ?? muted });
    noteChat(id, { muted: reply?.muted ?? muted });
  }
  // The action is set before going back, so that it is already there when the chat's screen
  // returns.
  function searchInChat() {
    setChatAction(id, 'search');
    backToChat();
  }
  async function leave() {
    // A refusal ends it here, with the rider still on this screen.
    if (!(await askToLeave(id, chat.kind))) return;
    // The chat's own screen lies below this one, and has to go as well.
    if (router.canDismiss()) router.dismiss();
    router.dismissTo('/chats');
  }

  return (
    <Row>
      <Quick
        icon={chat.muted ? 'notifications-off-outline' : 'notifications-outline'}
        label={chat.muted ? 'без звука' : 'звук'}
        on={chat.muted}
        onPress={() => void run(toggleMute, { phrase: 'сохранить' })}
      />
      <Quick icon="search-outline" label="поиск" onPress={searchInChat} />
      {children}
      {chat.kind === 'dm' ? (
        <Quick danger icon="trash-outline" label="удалить" onPress={leave} />
      ) : (
        <Quick danger icon="exit-outline" label="выйти" onPress={leave} />
      )}
    </Row>
  );
}

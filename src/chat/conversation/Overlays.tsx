/*
 * Draws over the conversation whatever `chat.overlay` holds: a message's menu, the media viewer,
 * the forward picker or the search. The store has room for one value, so opening one replaces
 * another, and `close` empties it. The menu and the viewer are mounted only while chosen, whereas
 * the picker and the search stay mounted and follow `visible`.
 */
import { useIsFocused } from 'expo-router';

import { useStore } from '@/core/state/store';
import { afterSheet } from '@/ui/sheets';

import { ChatSearch } from '../actions/ChatSearch';
import { forwardMany, forwardTo } from '../actions/forwarding';
import { ForwardPicker } from '../actions/ForwardPicker';
import { menuOf } from '../actions/menu';
import { MessageSheet } from '../actions/MessageSheet';
import { ChatMediaViewer } from '../gallery/ChatMediaViewer';
import { Bubble } from '../messages/Bubble';
import { type Chat } from './chat';
import { isGroup, nameOf, peerName } from './meta';
import { jumpTo } from './sync';

/** The menu of a message, the sheets and the viewer: one at a time. */
export function Overlays({ chat }: { chat: Chat }) {
  const chosen = useStore(chat.overlay);
  // Out of focus nothing is shown, but the store keeps its value, so the overlay returns together
  // with the screen.
  const overlay = useIsFocused() ? chosen : null;
  const close = () => chat.overlay.set(null);
  const { meta, users } = chat.thread.get();
  return (
    <>
      {overlay?.kind === 'menu' ? (
        <MessageSheet
          {...menuOf(chat, overlay.row.message)}
          rect={overlay.rect}
          bubble={<Bubble chat={chat} row={overlay.row} />}
          onClose={close}
        />
      ) : null}
      {overlay?.kind === 'viewer' ? (
        <ChatMediaViewer media={overlay.media} index={overlay.index} onClose={close} />
      ) : null}
      <ForwardPicker
        visible={overlay?.kind === 'forward'}
        onClose={close}
        onPick={(chatIds) => {
          // The picker is mounted for every kind, so the kind is checked again before `target` can
          // be read.
          if (overlay?.kind !== 'forward') return;
          const { target } = overlay;
          void (Array.isArray(target)
            ? forwardMany(chat, target, chatIds)
            : forwardTo(chat, target, chatIds));
        }}
      />
      <ChatSearch
        visible={overlay?.kind === 'search'}
        chatId={chat.id}
        isEvent={isGroup(meta)}
        peerName={peerName(meta)}
        nameOf={(userId) => nameOf(users, userId)}
        onClose={close}
        onPick={(messageId) => {
          // The store is emptied first, and the jump is left to `afterSheet` instead of running
          // while the search is still up.
          close();
          afterSheet(() => jumpTo(chat, messageId));
        }}
      />
    </>
  );
}

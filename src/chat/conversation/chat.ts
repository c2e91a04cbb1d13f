import { useSyncExternalStore } from 'react';

import { type Id } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { serial } from '@/core/state/serial';
import { createStore, type Store } from '@/core/state/store';

import { type Frame } from '../actions/menuLayout';
import { type Draft, EMPTY_DRAFT } from '../composer/draft';
import { type MessageRowData } from '../messages/rows';
import { type ChatAttachment, type ChatMessage } from '../records';
import { NEW_THREAD, nextThread, type PendingMessage, type ThreadEvent } from './thread';

/** What lies over the conversation. */
export type Overlay =
  | { kind: 'menu'; row: MessageRowData; rect: Frame | null }
  | { kind: 'forward'; target: ChatMessage | ChatMessage[] }
  | { kind: 'viewer'; media: ChatAttachment[]; index: number }
  | { kind: 'search' };

/**
 * One conversation: all that its screen knows. Each piece has a store of its own, so that a typed letter or an upload's
 * progress draws only the view that shows it.
 */
export function newChat(id: string) {
  const thread = createStore(NEW_THREAD);
  const chat = {
    id,
    thread: thread as Pick<typeof thread, 'get' | 'subscribe'>,
    /** The only way to change the thread. */
    tell: (event: ThreadEvent) => thread.set((now) => nextThread(now, event)),
    /** How many screens show it. While none does, only what is being sent goes on, and says nothing. */
    screens: 0,
    draft: createStore<Draft>(EMPTY_DRAFT),
    /** An attachment's `lid` → its uploaded fraction, while it is being uploaded. */
    progress: createStore<Record<string, number>>({}),
    /** Null outside the selection mode. */
    selection: createStore<Id[] | null>(null),
    overlay: createStore<Overlay | null>(null),
    /** The message that the list is to bring into view. */
    revealTarget: createStore<Id | null>(null),
    flashed: createStore<Id | null>(null),
    loadingMore: createStore(false),
    firstPages: newestWins(),
    isTicking: false,
    /** The server does not know yet that the rider has seen the newest messages. */
    isUnread: false,
    /** Ends with the last answer to that. */
    receipt: Promise.resolve() as Promise<unknown>,
    isJumping: false,
    typingToldAt: -Infinity,
    /** Sent again as it was, it is the same message: the server may have stored it after all. */
    refused: null as PendingMessage | null,
    /** A message's id → a new wording that was not saved, while the composer had no room for it. */
    unsavedEdits: new Map<string, string>(),
    /** New messages reach the server one after another, in the order of writing. */
    posting: serial(),
    /** What has been forwarded since a moment at which nothing was in doubt. */
    forwards: {
      since: null as string | null,
      /** The chat and the content of each copy that is known to have arrived. */
      arrived: [] as string[],
      /** The ids of messages of which a copy may have arrived without an answer. */
      doubtful: new Set<string>(),
    },
    /** A message's id → its edits, reactions and votes. They reach the server one after another. */
    changes: new Map<string, { inOrder: ReturnType<typeof serial>; doubtfulSince: string | null }>(),
  };
  return chat;
}

export type Chat = ReturnType<typeof newChat>;

/** One piece of a store: the view is drawn again only when that piece changes. `pick` must not build a new object. */
export function usePiece<Whole, Piece>(
  store: Pick<Store<Whole>, 'get' | 'subscribe'>,
  pick: (whole: Whole) => Piece,
): Piece {
  const read = () => pick(store.get());
  return useSyncExternalStore(store.subscribe, read, read);
}

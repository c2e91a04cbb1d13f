/*
 * Describes a chat to the rider who asks, both as a line in the list and as the header of the open
 * conversation. summaryOf and metaOf assemble these from the same smaller records of the peer, the
 * subject and a pending request, and take messages through visibleMessages, so previews and unread
 * counts follow what that rider may see. Rights and limits are worked out alongside and shared
 * with the message routes. Everything here reads the world without changing it.
 */
import {
  type ChatMeta,
  type ChatPeer,
  type ChatSubject,
  type ChatSummary,
  type ChatUsers,
  type Presence,
} from '@/chat/records';
import { type World } from '@server/world';
import { personOf } from '@server/world/accounts';
import { type ChatRow } from '@server/world/chats/rows';
import { areFriends, isBlocked } from '@server/world/friends';
import { minutesAgo } from '@server/world/time';

import { type Ask } from '../ask';
import { canWrite, clubOfChat, eventOfChat, isOver, peerOf, runsChat, visibleMessages } from './access';
import { previewText } from './messageRecord';

// A chat as the rider who asks sees it.

export const REACTIONS = ['👍', '❤️', '🔥', '😂', '😮', '🤘'];
export const EDIT_HOURS = 48;
/**
 * Five seconds, written as a part of a minute because minutesAgo counts in minutes.
 */
const TYPING_MINUTES = 5 / 60;

export function usersOf(world: World, ids: (number | string | null | undefined)[]): ChatUsers {
  // Empty ids and zero are dropped. The set would keep 7 and '7' apart, but the result is keyed by
  // id, so they end as one entry.
  const people = [...new Set(ids)].filter(Boolean).map((id) => personOf(world, Number(id)));
  return Object.fromEntries(people.map(({ id, name, avatarUrl }) => [id, { name, avatarUrl }]));
}

/** Whoever hides their own time sees nobody else's. */
export function presenceOf({ world, me }: Ask, userId: number): Presence | null {
  const { seenAt, seenPolicy } = world.chats;
  // An unset policy means 'all', and 'none' passes neither test. For 'contacts' the friendship
  // checked is between the two riders in either case, whichever one's policy is being read.
  const allows = (id: number) =>
    (seenPolicy[id] ?? 'all') === 'all' ||
    (seenPolicy[id] === 'contacts' && areFriends(world, me.id, userId));
  const at = seenAt[userId];
  // Both policies must allow it. If the peer shows their time to all but the asker has chosen
  // 'none', the answer is still null.
  if (!at || !allows(userId) || !allows(me.id) || isBlocked(world, me.id, userId)) return null;
  return { online: at > minutesAgo(1), at };
}

export function peerRecord({ world, me }: Ask, chat: ChatRow): ChatPeer | null {
  const peer = peerOf(chat, me.id);
  if (!peer) return null;
  // A peer whose account is gone gets a placeholder name, so the chat can still be listed and
  // opened.
  if (!world.accounts.some(({ id }) => id === peer)) {
    return { id: peer, name: 'Удалённый аккаунт', deleted: true };
  }
  const { id, name, avatarUrl } = personOf(world, peer);
  return { id, name, avatarUrl };
}

export function subjectRecord({ world, me }: Ask, chat: ChatRow): ChatSubject | null {
  if (!chat.subjectId) return null;
  // The subject is a club or an event. A club's name comes before an event's title, and the chat's
  // own icon comes before the club's logo.
  const club = clubOfChat(world, chat);
  return {
    id: chat.subjectId,
    title: club?.name ?? eventOfChat(world, chat)?.title,
    iconUrl: chat.iconUrl ?? club?.logoUrl,
    customIcon: Boolean(chat.iconUrl),
    role: runsChat(world, chat, me.id) ? 'org' : 'member',
    mode: chat.mode,
    readOnly: isOver(world, chat),
    banned: chat.banned.includes(me.id),
  };
}

/**
 * The same pending request reads 'outgoing' for the one who made it and 'incoming' for the other.
 * It is null once a reply has cleared requestBy.
 */
const requestOf = ({ requestBy }: ChatRow, userId: number) =>
  requestBy ? (requestBy === userId ? 'outgoing' : 'incoming') : null;

/**
 * In a direct chat whoever may write may also pin; in other kinds it takes running the chat.
 */
export const canPin = ({ world, me }: Ask, chat: ChatRow): boolean =>
  chat.kind === 'dm' ? canWrite(world, chat, me.id) : runsChat(world, chat, me.id);

export function metaOf(ask: Ask, chat: ChatRow): ChatMeta {
  const { world, me } = ask;
  const peer = peerOf(chat, me.id);
  // A pin that was deleted, or that this rider cannot see, is shown as no pin at all, though
  // pinnedId stays on the chat.
  const pinned = visibleMessages(chat, me.id).find(({ id, deleted }) => id === chat.pinnedId && !deleted);
  // A seat without typingAt falls back to an empty string, which sorts before any time and so
  // never counts as typing.
  const typing = Object.entries(chat.seats)
    .filter(([id, { typingAt = '' }]) => Number(id) !== me.id && typingAt > minutesAgo(TYPING_MINUTES))
    .map(([id]) => Number(id));
  // The ids of banned riders go just to those who run the chat, while others get an empty list.
  // Without a peer, both the read time and the presence are null.
  return {
    kind: chat.kind,
    event: subjectRecord(ask, chat),
    peer: peerRecord(ask, chat),
    typing,
    request: requestOf(chat, me.id),
    muted: Boolean(chat.seats[me.id]?.muted),
    canWrite: canWrite(world, chat, me.id),
    canPin: canPin(ask, chat),
    needName: !me.name,
    reactions: REACTIONS,
    editHours: EDIT_HOURS,
    banned: runsChat(world, chat, me.id) ? chat.banned : [],
    pinned: pinned ? { id: pinned.id, userId: pinned.userId, text: previewText(pinned) } : null,
    peerReadAt: (peer && chat.seats[peer]?.readAt) || null,
    peerSeen: peer ? presenceOf(ask, peer) : null,
  };
}

/**
 * A rider with no seat or no readSeq starts from 0, so every visible message that is not deleted
 * counts as unread.
 */
export const unreadIn = (chat: ChatRow, userId: number): number =>
  visibleMessages(chat, userId).filter(
    (message) => message.seq > (chat.seats[userId]?.readSeq ?? 0) && !message.deleted,
  ).length;

export function summaryOf(ask: Ask, chat: ChatRow): ChatSummary {
  const { world, me } = ask;
  const { muted, archived, pinnedAt } = chat.seats[me.id] ?? {};
  // The last message is taken even if deleted: it then sets the time of the line but gives no
  // text. A chat with no visible message uses its own creation time.
  const last = visibleMessages(chat, me.id).at(-1);
  return {
    id: chat.id,
    kind: chat.kind,
    peer: peerRecord(ask, chat),
    event: subjectRecord(ask, chat),
    at: last?.createdAt ?? chat.createdAt,
    unread: unreadIn(chat, me.id),
    muted,
    archived,
    pinnedAt,
    pinned: Boolean(pinnedAt),
    request: requestOf(chat, me.id),
    last: last && {
      text: last.deleted ? null : previewText(last),
      mine: last.userId === me.id,
      deleted: last.deleted,
      by: chat.kind === 'dm' ? null : personOf(world, last.userId).name.split(' ')[0],
    },
  };
}

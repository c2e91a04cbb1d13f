/*
 * Derives from a chat's `meta` and its users what the screen needs to know: who is who, what the
 * rider may do, and which words to show. `applyMeta` folds each server reply into the previous
 * `meta`, and the other functions only read the result. They are pure; those that accept a null
 * `meta` treat it as a chat that has not been loaded.
 */
import { type Id, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { counted } from '@/core/text/numbers';

import { type ChatMessage, type ChatMeta, type ChatUsers, type MessagesReply } from '../records';
import { lastSeenLabel } from '../times';

// What the chat as a whole is like, and what follows from it.

/** What describes the chat stays when a reply leaves it out; what describes this moment does not. */
export const applyMeta = (before: ChatMeta | null, reply: MessagesReply): ChatMeta => ({
  kind: reply.kind || before?.kind || 'dm',
  event: reply.event ?? before?.event ?? null,
  banned: reply.banned ?? before?.banned ?? [],
  peer: reply.peer ?? before?.peer ?? null,
  reactions: reply.reactions ?? before?.reactions ?? [],
  editHours: reply.editHours || before?.editHours || 48,
  peerSeen: reply.peerSeen === undefined ? (before?.peerSeen ?? null) : reply.peerSeen,
  request: reply.request || null,
  canWrite: Boolean(reply.canWrite),
  muted: Boolean(reply.muted),
  peerReadAt: reply.peerReadAt ?? null,
  pinned: reply.pinned ?? null,
  typing: reply.typing ?? [],
  canPin: reply.canPin === true,
  needName: reply.needName === true,
});

/**
 * A club chat (`team`) counts as a group just like an event's chat. Before the first reply `meta`
 * is null and the answer is false.
 */
export const isGroup = (meta: ChatMeta | null): boolean => meta !== null && meta.kind !== 'dm';

/**
 * The role is read from `event`, so a group without one is run by nobody here.
 */
export const runsChat = (meta: ChatMeta | null): boolean => isGroup(meta) && meta?.event?.role === 'org';

/**
 * Ids are compared with `sameId` rather than `===`. Without `meta` nobody counts as banned.
 */
export const isBanned = (meta: ChatMeta | null, userId: Id): boolean =>
  Boolean(meta?.banned.some((id) => sameId(id, userId)));

/**
 * The id is turned into a string to serve as a key. A missing id becomes the key `null` or
 * `undefined`, so callers must be ready for no user.
 */
export const userOf = (users: ChatUsers, userId: Id | null | undefined) => own(users, String(userId));

/**
 * `||` and not `??`: an empty name gives way to the general word too, as it does in `peerName`.
 */
export const nameOf = (users: ChatUsers, userId: Id | null | undefined): string =>
  userOf(users, userId)?.name || 'Райдер';

export const peerName = (meta: ChatMeta | null): string => meta?.peer?.name || 'Собеседник';

/** Only a direct chat tells how far it has been read. */
export const isRead = (meta: ChatMeta | null, { mine, createdAt }: ChatMessage): boolean =>
  Boolean(mine) && meta?.kind === 'dm' && Date.parse(createdAt) <= Date.parse(meta.peerReadAt ?? '');

/** The line under the title. It is `live` while somebody is there. */
export function subtitleOf(meta: ChatMeta, users: ChatUsers, now: number): { text: string; live: boolean } {
  const { kind, typing, event, peerSeen } = meta;
  if (kind === 'dm') {
    // Typing takes precedence over the last visit. In a direct chat no name is needed, as only the
    // peer can be meant.
    if (typing.length) return { text: 'печатает…', live: true };
    return { text: lastSeenLabel(peerSeen, now), live: Boolean(peerSeen?.online) };
  }
  // One typist is named, from two on they are only counted.
  if (typing.length === 1) return { text: `${nameOf(users, typing[0])} печатает…`, live: true };
  if (typing.length)
    return { text: `${counted(typing.length, 'печатает', 'печатают', 'печатают')}…`, live: true };
  if (!event) return { text: '', live: false };
  const ofEvent = event.mode === 'ANNOUNCE' ? 'Объявления организатора' : 'Чат события';
  // The event's `mode` matters for event chats alone; a club chat has one title whatever the mode
  // is.
  return { text: kind === 'team' ? 'Чат клуба' : ofEvent, live: false };
}

/** Why the rider cannot write here. */
export function closedText({ kind, event }: ChatMeta): string {
  // The order decides which reason wins: in an event that is read-only the rider is told so, even
  // if also banned. Without a ban what remains is that only organizers write.
  if (kind === 'dm') return 'Переписка с этим райдером закрыта';
  if (event?.readOnly) return 'Событие завершилось — чат только для чтения';
  if (!event?.banned) return 'Здесь пишут только организаторы';
  return kind === 'team'
    ? 'Администратор клуба отстранил вас от чата — писать нельзя'
    : 'Организатор отстранил вас от чата — писать нельзя';
}

/**
 * A null `meta` gets the invitation of a direct chat, since its `request` cannot be `outgoing`.
 */
export function emptyText(meta: ChatMeta | null): string {
  if (!meta || meta.kind === 'dm') {
    return meta?.request === 'outgoing'
      ? 'Вы не в друзьях. Первое сообщение уйдёт как запрос: до ответа можно отправить три.'
      : 'Сообщений пока нет. Напишите первым.';
  }
  // Whoever may not write is not invited to do so.
  if (!meta.canWrite) return 'Сообщений пока нет.';
  return meta.kind === 'team'
    ? 'Сообщений пока нет. Это общий чат клуба: здесь все участники.'
    : 'Сообщений пока нет. Здесь участники и организатор договариваются о событии.';
}

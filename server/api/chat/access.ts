import { type World } from '@server/world';
import { type ChatRow, type MessageRow } from '@server/world/chats/rows';
import { isBlocked } from '@server/world/friends';

import { type Ask, Refusal, rowOf } from '../ask';

// Who is in a chat, and what they may do there.

const CLUB_ROLES: Record<string, string> = { OWNER: 'owner', ADMIN: 'admin', MODERATOR: 'moderator' };
/** Unanswered messages that a stranger may send. */
const REQUEST_MESSAGES = 3;

export const clubOfChat = (world: World, chat: ChatRow) =>
  chat.kind === 'team' ? world.clubs.find((club) => club.id === chat.subjectId) : undefined;

export const eventOfChat = (world: World, chat: ChatRow) =>
  chat.kind === 'event' ? world.events.rows.find((event) => event.id === chat.subjectId) : undefined;

export const peerOf = (chat: ChatRow, userId: number) => chat.pair?.find((id) => id !== userId);

/** Account → its role in the chat: "member", "guest", "owner", "admin", "marshal" … */
export function rolesIn(world: World, chat: ChatRow): Map<number, string> {
  const roles = new Map<number, string>();
  for (const id of chat.guests) roles.set(id, 'guest');
  for (const id of chat.pair ?? []) roles.set(id, 'member');
  for (const [id, role] of Object.entries(clubOfChat(world, chat)?.members ?? {})) {
    roles.set(Number(id), CLUB_ROLES[role] ?? 'member');
  }
  const event = eventOfChat(world, chat);
  if (!event) return roles;
  for (const { eventId, userId } of world.events.registrations) {
    if (eventId === event.id) roles.set(userId, 'member');
  }
  for (const [id, answer] of Object.entries(event.invites)) {
    if (answer !== 'DECLINED') roles.set(Number(id), 'member');
  }
  for (const [id, role] of Object.entries(event.staff)) {
    roles.set(Number(id), role === 'organizer' ? 'owner' : role);
  }
  return roles;
}

export const runsChat = (world: World, chat: ChatRow, userId: number): boolean =>
  ['owner', 'admin', 'moderator'].includes(rolesIn(world, chat).get(userId) ?? '');

export const isOver = (world: World, chat: ChatRow): boolean =>
  ['FINISHED', 'CANCELLED'].includes(eventOfChat(world, chat)?.status ?? '');

export function canWrite(world: World, chat: ChatRow, userId: number): boolean {
  const peer = peerOf(chat, userId);
  if (peer) return !isBlocked(world, userId, peer) && world.accounts.some(({ id }) => id === peer);
  if (isOver(world, chat) || chat.banned.includes(userId)) return false;
  return chat.mode !== 'ANNOUNCE' || runsChat(world, chat, userId);
}

/** Why the rider may not add a message now, if they may not. */
export function whyNotWrite(world: World, chat: ChatRow, userId: number): string | null {
  if (!rolesIn(world, chat).has(userId) || !canWrite(world, chat, userId)) return 'В этот чат писать нельзя';
  const waits = chat.requestBy === userId && chat.messages.length >= REQUEST_MESSAGES;
  return waits ? 'До ответа можно отправить три сообщения' : null;
}

/** The chat of the path, for one of its people. */
export function chatOf({ world, me, params }: Ask, id = params.id): ChatRow {
  const chat = rowOf(world.chats.rows, id, 'Чат не найден');
  if (!rolesIn(world, chat).has(me.id)) throw new Refusal(403, 'Нет доступа к этому чату');
  return chat;
}

export function writableChat(ask: Ask): ChatRow {
  const chat = chatOf(ask);
  if (!canWrite(ask.world, chat, ask.me.id)) throw new Refusal(403, 'В этот чат писать нельзя');
  return chat;
}

export function managedChat(ask: Ask, chat = chatOf(ask)): ChatRow {
  if (!runsChat(ask.world, chat, ask.me.id)) throw new Refusal(403, 'Это может только организатор');
  return chat;
}

/** Without those of a direct chat that the rider has deleted for themselves. */
export const visibleMessages = (chat: ChatRow, userId: number): MessageRow[] =>
  chat.messages.slice(chat.seats[userId]?.clearedSeq ?? 0);

/** A message that still stands; by default the one of the path's ":mid". */
export const messageOf = ({ me, params }: Ask, chat: ChatRow, id = params.mid): MessageRow =>
  rowOf(
    visibleMessages(chat, me.id).filter((message) => !message.deleted),
    id,
    'Сообщение не найдено',
  );

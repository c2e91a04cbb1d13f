import { type NewPoll, type NewRideProposal, type RideAnswer } from '@/chat/cardRecords';
import { type ChatPolicy } from '@/chat/infoRecords';
import { type ChatKind, type ChatMediaItem, type ChatMode, type LinkPreview } from '@/chat/records';

import { now } from '../time';

export type MessageRow = {
  id: string;
  seq: number;
  userId: number;
  text: string;
  createdAt: string;
  /** Of the last edit, reaction, vote or deletion: a tick reports what has changed since its `since`. */
  changedAt?: string;
  edited?: boolean;
  deleted?: boolean;
  clientMsgId?: string;
  /** The name of the first author of a forwarded message. */
  forwardedFrom?: string;
  replyToId?: string;
  media?: ChatMediaItem[];
  /** Account → its emoji. */
  reactions?: Record<number, string>;
  /** `votes`: account → the options that it chose. */
  poll?: NewPoll & { closed?: boolean; votes: Record<number, number[]> };
  ride?: NewRideProposal & { eventId?: string; answers: Record<number, RideAnswer> };
  /** The service request that the message shows as a card, or that it is a note about. */
  cardOfRequest?: string;
  noteOnRequest?: string;
  linkPreview?: LinkPreview;
};

/** One rider's place in a chat. Whoever has one has the chat in their list, unless they have `left`. */
export type Seat = {
  readSeq: number;
  readAt?: string;
  /** Of a direct chat that the rider has deleted: the messages up to this one are hidden from them. */
  clearedSeq?: number;
  left?: boolean;
  muted?: boolean;
  archived?: boolean;
  pinnedAt?: string | null;
  typingAt?: string;
};

export type ChatRow = {
  id: string;
  kind: ChatKind;
  createdAt: string;
  /** The two of a direct chat. */
  pair?: [number, number];
  /** Who has opened a direct chat with a stranger, until that one answers. */
  requestBy?: number;
  /** The club or the event. */
  subjectId?: string;
  mode: ChatMode;
  iconUrl?: string | null;
  guests: number[];
  banned: number[];
  pinnedId?: string | null;
  invite?: { token: string; by: number };
  /** Oldest first. */
  messages: MessageRow[];
  seats: Record<number, Seat>;
};

export const emptyChats = () => ({
  lastId: 9000,
  rows: [] as ChatRow[],
  /** Uploaded files, which a message names by their `token`. */
  media: [] as ChatMediaItem[],
  /** Account → when it last asked for messages. */
  seenAt: {} as Record<number, string>,
  /** Account → who may write to it, and who sees when it was online. Everybody, unless it has chosen. */
  dmPolicy: {} as Record<number, ChatPolicy>,
  seenPolicy: {} as Record<number, ChatPolicy>,
});
export type Chats = ReturnType<typeof emptyChats>;

export const nextId = (chats: Chats): string => String(++chats.lastId);

export function addChat(chats: Chats, fields: Pick<ChatRow, 'kind'> & Partial<ChatRow>): ChatRow {
  const empty = { guests: [], banned: [], messages: [], seats: {} };
  const chat: ChatRow = { id: nextId(chats), createdAt: now(), mode: 'DISCUSSION', ...empty, ...fields };
  chats.rows.push(chat);
  return chat;
}

export const seatOf = (chat: ChatRow, userId: number): Seat => (chat.seats[userId] ??= { readSeq: 0 });

export const lastSeqOf = (chat: ChatRow): number => chat.messages.at(-1)?.seq ?? 0;

/** Stores a message. It brings the chat back from everybody's archive, and a deleted direct chat into the list. */
export function addMessage(chats: Chats, chat: ChatRow, userId: number, fields: Partial<MessageRow>) {
  const seq = lastSeqOf(chat) + 1;
  const message: MessageRow = { id: nextId(chats), seq, userId, text: '', createdAt: now(), ...fields };
  chat.messages.push(message);
  for (const id of chat.pair ?? []) seatOf(chat, id).left = false;
  for (const seat of Object.values(chat.seats)) seat.archived = false;
  Object.assign(seatOf(chat, userId), { readSeq: seq, readAt: message.createdAt, typingAt: undefined });
  return message;
}

/** Every change of a stored message goes through here, or the others' ticks would not bring it. */
export const changeMessage = (message: MessageRow, fields: Partial<MessageRow> = {}): MessageRow =>
  Object.assign(message, fields, { changedAt: now() });

/** The direct chat of two riders, made if they have none. */
export const directChat = (chats: Chats, a: number, b: number): ChatRow =>
  chats.rows.find(({ pair }) => pair?.includes(a) && pair.includes(b)) ??
  addChat(chats, { kind: 'dm', pair: [a, b] });

/** The chat of a club or an event, made if it has none. */
export const groupChat = (chats: Chats, kind: 'team' | 'event', subjectId: string): ChatRow =>
  chats.rows.find((chat) => chat.kind === kind && chat.subjectId === subjectId) ??
  addChat(chats, { kind, subjectId });

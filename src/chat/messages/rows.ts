import { type Id, sameId } from '@/core/api/record';
import { dayKey } from '@/core/time/civilDay';

import { type ChatPoll, type RideProposal } from '../cardRecords';
import { isGroup, isRead, nameOf, peerName, runsChat, userOf } from '../conversation/meta';
import { asDeleted, type PendingMessage, type Thread } from '../conversation/thread';
import { type ChatAttachment, type ChatMessage, type Quote } from '../records';
import { chatDay } from '../times';

/** All that a row draws. Its fields are compared one by one: a row whose fields are the same is not drawn again. */
export type MessageRowData = {
  message: ChatMessage;
  /** The message has not reached the server yet. */
  pending: PendingMessage | null;
  /** The separator above it, where a day begins. */
  day: string | null;
  /** Of somebody else's message in a group. A run of one author has the name at its top, the face at its end. */
  author: string | null;
  avatarUrl: string | null;
  showsName: boolean;
  showsFace: boolean;
  quotedAuthor: string | null;
  read: boolean;
  canWrite: boolean;
  runsChat: boolean;
};

/** The one line that stands for a message. */
export function cardTitle({ service, kind, card, text }: ChatMessage): string {
  if (service) return `Заявка на обслуживание · ${service.moto ?? ''}`;
  if (kind === 'poll' && card) return `Голосование: ${(card as ChatPoll).question}`;
  if (kind && card) return `Предложение выезда: ${(card as RideProposal).title}`;
  return text ?? '';
}

export const isCard = ({ kind, service }: ChatMessage): boolean => Boolean(kind || service);

export const quoteOf = (message: ChatMessage): Quote => ({
  id: message.id,
  userId: message.userId,
  mine: message.mine,
  text: cardTitle(message) || 'Вложение',
});

/** Made once for each object: rows are compared by identity, and there may be thousands. */
function onceFor<From extends object, Made>(make: (from: From) => Made): (from: From) => Made {
  const made = new WeakMap<From, Made>();
  return (from) => {
    if (!made.has(from)) made.set(from, make(from));
    return made.get(from)!;
  };
}

const dayOf = onceFor(({ createdAt }: ChatMessage) => dayKey(new Date(createdAt)));
const deletedCopy = onceFor(asDeleted);
const shownAsOwn = onceFor(({ clientMsgId, text, replyTo, createdAt }: PendingMessage): ChatMessage => ({
  id: clientMsgId,
  seq: Infinity,
  userId: '',
  mine: true,
  text,
  replyTo,
  createdAt,
}));

type Shown = Pick<Thread, 'messages' | 'pending' | 'deleting' | 'meta' | 'users'>;

/** Oldest first; what is still being sent stands last. */
export function rowsOf({ messages, pending, deleting, meta, users }: Shown): MessageRowData[] {
  const isDeleting = (id: Id) => deleting.some((one) => sameId(one, id));
  const shown = [...messages.map((m) => (isDeleting(m.id) ? deletedCopy(m) : m)), ...pending.map(shownAsOwn)];
  const group = isGroup(meta);
  const rights = { canWrite: Boolean(meta?.canWrite), runsChat: runsChat(meta) };
  const quoted = ({ mine, userId }: Quote) => (mine ? 'Вы' : group ? nameOf(users, userId) : peerName(meta));

  return shown.map((message, i) => {
    const older = shown[i - 1];
    const isSameRun = (other?: ChatMessage) =>
      other !== undefined && sameId(other.userId, message.userId) && dayOf(other) === dayOf(message);
    const named = group && !message.mine;
    const unsent = pending[i - messages.length] ?? null;
    return {
      message,
      pending: unsent,
      day: older && dayOf(older) === dayOf(message) ? null : chatDay(message.createdAt),
      author: named ? nameOf(users, message.userId) : null,
      avatarUrl: (named && userOf(users, message.userId)?.avatarUrl) || null,
      showsName: named && !isSameRun(older),
      showsFace: named && !isSameRun(shown[i + 1]),
      quotedAuthor: message.replyTo ? quoted(message.replyTo) : null,
      read: !unsent && isRead(meta, message),
      ...rights,
    };
  });
}

export const isSameRow = (a: MessageRowData, b: MessageRowData): boolean =>
  (Object.keys(a) as (keyof MessageRowData)[]).every((field) => a[field] === b[field]);

export const keyOf = ({ message }: MessageRowData): string => String(message.id);

export const attachmentsOf = ({ message, pending }: MessageRowData): ChatAttachment[] =>
  message.deleted ? [] : (pending?.assets ?? message.media ?? []);

/** Pictures alone need no bubble around them. */
export function isBare(row: MessageRowData): boolean {
  const { text, replyTo, fwd } = row.message;
  const media = attachmentsOf(row);
  if (text || !media.length) return false;
  if (media.length === 1 && media[0]?.kind === 'video' && media[0].round) return true;
  return (
    !replyTo && !fwd && !row.showsName && media.every(({ kind }) => kind === 'image' || kind === 'video')
  );
}

/** Where the time stands: in the corner of a text or a voice message, on a picture, or on a line of its own. */
export function metaPlace(row: MessageRowData): 'corner' | 'picture' | 'line' {
  const { message } = row;
  if (isBare(row)) return 'picture';
  if (message.deleted || isCard(message) || message.linkPreview) return 'line';
  const media = attachmentsOf(row);
  return message.text || (media.length === 1 && media[0]?.kind === 'voice') ? 'corner' : 'line';
}

export function spokenRow({ message, pending, read, author }: MessageRowData): string {
  const what = message.deleted ? 'сообщение удалено' : cardTitle(message) || 'вложение';
  if (!message.mine) return author ? `${author}: ${what}` : what;
  if (pending) return `Вы: ${what}${pending.failed ? '. Не отправлено' : ''}`;
  return `Вы: ${what}${read ? '. Прочитано' : '. Отправлено'}`;
}

/** The same author has the same place in the list of colours, on every phone. */
export function colorIndex(userId: Id, colors: number): number {
  let hash = 0;
  for (const character of String(userId)) hash = (hash * 31 + character.charCodeAt(0)) >>> 0;
  return hash % colors;
}

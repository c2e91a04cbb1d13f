import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';

import { type ChatMessage, type MessageReply } from '../records';

export type CardProps = {
  m: ChatMessage;
  chatId: Id;
  /** The rider may write in this chat. */
  canAct: boolean;
  /** The message as the server has it after the rider's answer. */
  onUpdate: (message: ChatMessage) => void;
};

const pathOf = ({ chatId, m }: CardProps, what: string) => apiPath`/chats/${chatId}/messages/${m.id}/${what}`;

export async function changeCard(
  card: CardProps,
  what: 'vote' | 'close' | 'rsvp',
  body: object,
): Promise<void> {
  const reply = await write.post<MessageReply | null>(pathOf(card, what), body);
  if (reply?.message) card.onUpdate(reply.message); // else the next tick brings it
}

export async function readAnswers<Reply>(card: CardProps, what: 'voters' | 'rsvps'): Promise<Reply> {
  const reply = await api.get<Reply | null>(pathOf(card, what));
  if (!reply) throw noConnection();
  return reply;
}

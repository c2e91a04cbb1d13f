import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { write } from '@/core/api/write';

import { change } from '../actions/messageActions';
import { type ChatPoll, type RideProposal } from '../cardRecords';
import { type Chat } from '../conversation/chat';
import { type ChatMessage, type MessageReply } from '../records';

export type CardProps = {
  m: ChatMessage;
  chat: Chat;
  /** The rider may write in this chat. */
  canAct: boolean;
};

const pathOf = ({ chat, m }: CardProps, what: string) => apiPath`/chats/${chat.id}/messages/${m.id}/${what}`;

/** `isDone` tells by the server's card whether a request has arrived of which nobody knows the end. */
export const changeCard = <Card extends ChatPoll | RideProposal>(
  card: CardProps,
  what: 'vote' | 'close' | 'rsvp',
  body: object,
  isDone: (now: Card) => boolean,
): Promise<void> =>
  change(card.chat, card.m, {
    // An answer without the message leaves it to the next tick.
    send: async () => (await write.post<MessageReply | null>(pathOf(card, what), body))?.message,
    isDone: (copy) => isDone(copy.card as Card),
  });

export async function readAnswers<Reply>(card: CardProps, what: 'voters' | 'rsvps'): Promise<Reply> {
  const reply = await api.get<Reply | null>(pathOf(card, what));
  if (!reply) throw noConnection();
  return reply;
}

/*
 * Lets people of a chat vote in polls and answer ride proposals that hang on messages. Handlers
 * find the card through `cardOf`, change it in place, then call `changed()` for the reply. Voting
 * and answering demand the right to write; the other handlers ask for membership, and closing or
 * linking adds a check of its own.
 */
import { type PollVoters, type RideAnswer, type RideProposalRsvps } from '@/chat/cardRecords';
import { type MessageReply } from '@/chat/records';
import { personOf } from '@server/world/accounts';
import { changeMessage, type ChatRow, type MessageRow } from '@server/world/chats/rows';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { updateCards } from '../events/invitations';
import { chatOf, messageOf, runsChat, writableChat } from './access';
import { answeredWith, isClosed, messageRecord, votersOf } from './messageRecord';

// Votes in a poll, and answers to a ride proposal.

const ANSWERS: RideAnswer[] = ['GOING', 'MAYBE', 'NO'];

/**
 * A message without a card of this kind gives the same 404 as a missing message. `card` is the
 * stored object itself, so what a handler writes to it stays in the world.
 */
function cardOf<Kind extends 'poll' | 'ride'>(ask: Ask, kind: Kind, chat: ChatRow = chatOf(ask)) {
  const message = messageOf(ask, chat);
  const card = message[kind];
  if (!card) throw new Refusal(404, 'Сообщение не найдено');
  return {
    card: card as NonNullable<MessageRow[Kind]>,
    isOwn: message.userId === ask.me.id,
    // Must be called after the card has been altered, because it builds the record from the
    // message as it stands then.
    changed: (): MessageReply => ({ message: messageRecord(ask, chat, changeMessage(message)) }),
  };
}

export const chatCards: Family = {
  'POST /chats/:id/messages/:mid/vote'(ask) {
    const { card: poll, changed } = cardOf(ask, 'poll', writableChat(ask));
    if (isClosed(poll)) throw new Refusal(400, 'Голосование закрыто');
    // Going through the poll's own indices drops unknown and repeated ones: [2, 2, 9] in a poll of
    // three becomes [2]. Without `options` the list is empty.
    const chosen = [...poll.options.keys()].filter((idx) => ask.body.options?.includes(idx));
    if (chosen.length > 1 && !poll.multi) throw new Refusal(400, 'Можно выбрать один вариант');
    // This replaces the rider's former choice, so an empty list takes the vote back.
    poll.votes[ask.me.id] = chosen;
    return changed();
  },

  'POST /chats/:id/messages/:mid/close'(ask) {
    const { card: poll, isOwn, changed } = cardOf(ask, 'poll');
    // The author may close the poll even without running the chat.
    if (!isOwn && !runsChat(ask.world, chatOf(ask), ask.me.id)) {
      throw new Refusal(403, 'Закрыть голосование может его автор');
    }
    poll.closed = true;
    return changed();
  },

  'GET /chats/:id/messages/:mid/voters'(ask): PollVoters {
    const { card: poll } = cardOf(ask, 'poll');
    const users = (idx: number) => votersOf(poll, idx).map((id) => personOf(ask.world, id));
    return { options: poll.options.map((text, idx) => ({ text, users: users(idx) })) };
  },

  'POST /chats/:id/messages/:mid/rsvp'(ask) {
    const { card: ride, changed } = cardOf(ask, 'ride', writableChat(ask));
    if (ride.startsAt < now()) throw new Refusal(400, 'Выезд уже прошёл');
    // A status outside the three answers withdraws the rider's answer instead of failing.
    if (ANSWERS.includes(ask.body.status)) ride.answers[ask.me.id] = ask.body.status;
    else delete ride.answers[ask.me.id];
    return changed();
  },

  'GET /chats/:id/messages/:mid/rsvps'(ask): RideProposalRsvps {
    const { card: ride } = cardOf(ask, 'ride');
    // Names are picked out of the accounts, so the order is that of the accounts and an id without
    // one is left out.
    const people = (answer: RideAnswer) =>
      ask.world.accounts
        .filter(({ id }) => answeredWith(ride, answer).includes(id))
        .map(({ id, name, ostraId }) => ({ id, name, ostraId }));
    // An answer nobody gave still gets its key, with an empty list.
    return Object.fromEntries(ANSWERS.map((answer) => [answer, people(answer)]));
  },

  'POST /chats/:id/messages/:mid/link-event'(ask) {
    const { card: ride, isOwn, changed } = cardOf(ask, 'ride');
    if (!isOwn) throw new Refusal(403, 'Создать выезд может автор предложения');
    // An unknown event ends in a 404 before the proposal is touched.
    const event = rowOf(ask.world.events.rows, ask.body.eventId);
    ride.eventId = String(event.id);
    updateCards(ask, event);
    return changed();
  },
};

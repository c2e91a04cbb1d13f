/*
 * Turns a stored message row into the record one rider receives, so fields such as mine, my and
 * isHost depend on who asks. messageRecord is the way in: it looks at which card fields the row
 * carries, has the matching card built, and adds the reactions and the quoted message. The readers
 * of votes and answers work on plain maps from user id to choice. Nothing here changes a row, and
 * closed and past are worked out against the clock at each call.
 */
import { type ChatPoll, type ChatServiceCard, type RideAnswer, type RideProposal } from '@/chat/cardRecords';
import { type ChatMessage, type Reaction } from '@/chat/records';
import { REASONS } from '@/garage/serviceRequest';
import { bikeName } from '@/garage/vehicles';
import { personOf } from '@server/world/accounts';
import { type ChatRow, type MessageRow } from '@server/world/chats/rows';
import { hoursOf } from '@server/world/garage/book';
import { now } from '@server/world/time';

import { type Ask } from '../ask';

const MEDIA_WORDS = { image: 'Фото', video: 'Видео', file: 'Файл', voice: 'Голосовое сообщение' };

/** The line that stands for a message in the list of chats, in a quote and on the pinned bar. */
export function previewText({ text, poll, ride, cardOfRequest, media }: MessageRow): string {
  if (poll) return `📊 ${poll.question}`;
  if (ride) return `🏁 ${ride.title}`;
  if (cardOfRequest) return 'Заявка на обслуживание';
  const [first] = media ?? [];
  // Text wins over media, so a photo with a caption is previewed by its caption. Without text the
  // first attachment alone decides: two images give 'Фото'. A row with neither gives an empty
  // string.
  return text || (first ? (first.round ? 'Видеосообщение' : MEDIA_WORDS[first.kind]) : '');
}

export function reactionsOf({ reactions = {} }: MessageRow, userId: number): Reaction[] {
  const chosen = Object.values(reactions);
  // The set keeps one entry per emoji. With reactions {3: '🔥', 7: '👍', 9: '🔥'}, rider 7 gets 🔥
  // with count 2 and mine false, then 👍 with count 1 and mine true.
  return [...new Set(chosen)].map((emoji) => ({
    emoji,
    count: chosen.filter((one) => one === emoji).length,
    mine: reactions[userId] === emoji,
  }));
}

type Poll = NonNullable<MessageRow['poll']>;
type Ride = NonNullable<MessageRow['ride']>;

/**
 * A poll without closesAt stays open until closed is set; one with it counts as closed from that
 * very instant.
 */
export const isClosed = ({ closed, closesAt }: Poll): boolean =>
  Boolean(closed || (closesAt && closesAt <= now()));

/**
 * Votes map a user id to the option indexes chosen. Object keys are strings, hence the conversion
 * before ids are compared with numbers elsewhere.
 */
export const votersOf = ({ votes }: Poll, idx: number): number[] =>
  Object.keys(votes)
    .map(Number)
    .filter((id) => votes[id]?.includes(idx));

export const answeredWith = ({ answers }: Ride, answer: RideAnswer): number[] =>
  Object.keys(answers)
    .map(Number)
    .filter((id) => answers[id] === answer);

/**
 * Here voters counts people, not votes. With votes {1: [0, 2], 2: []} it is 1, while options 0 and
 * 2 each count 1: an empty choice adds nothing, and several choices add one person.
 */
const pollCard = ({ me }: Ask, poll: Poll): ChatPoll => ({
  question: poll.question,
  multi: poll.multi,
  closed: isClosed(poll),
  closesAt: poll.closesAt ?? null,
  voters: Object.values(poll.votes).filter((chosen) => chosen.length).length,
  options: poll.options.map((text, idx) => {
    const voters = votersOf(poll, idx);
    return { idx, text, count: voters.length, mine: voters.includes(me.id) };
  }),
});

function rideCard({ world, me }: Ask, ride: Ride, authorId: number): RideProposal {
  // The answers map is taken out before the spread, so the client gets totals, its own answer and
  // at most five people who are going, not everybody's reply.
  const { answers, ...proposal } = ride;
  const going = answeredWith(ride, 'GOING');
  return {
    ...proposal,
    counts: { GOING: going.length, MAYBE: answeredWith(ride, 'MAYBE').length },
    my: answers[me.id] ?? null,
    going: going.slice(0, 5).map((id) => personOf(world, id)),
    linked: Boolean(ride.eventId),
    past: ride.startsAt < now(),
    isHost: authorId === me.id,
  };
}

const requestRow = ({ world }: Ask, requestId: string) =>
  world.garage.requests.find(({ id }) => id === requestId);

function serviceCard(ask: Ask, requestId: string): ChatServiceCard {
  const request = requestRow(ask, requestId);
  const vehicle = ask.world.garage.vehicles.find(({ id }) => id === request?.motoId);
  // A request or vehicle that is no longer there still yields a card, marked gone, so the message
  // around it can be shown.
  if (!request || !vehicle) return { requestId, status: 'CANCELLED', gone: true };
  const { number, status, comment, plannedAt, priceEstimate } = request;
  return {
    requestId,
    number,
    status,
    comment,
    plannedAt,
    priceEstimate,
    moto: bikeName(vehicle),
    hours: hoursOf(vehicle),
    owner: request.ownerId === ask.me.id,
    reasonTitle: REASONS.find(([code]) => code === request.reason)?.[1],
    works: request.works?.map(({ title }) => title),
    executor: { kind: request.mechanicUserId ? 'mechanic' : 'provider' },
  };
}

/** A message as the rider who asks sees it. */
export function messageRecord(ask: Ask, chat: ChatRow, row: MessageRow): ChatMessage {
  const { id, seq, userId, createdAt, text, edited, media, linkPreview, poll, ride } = row;
  const mine = userId === ask.me.id;
  const head = { id, seq, userId, createdAt, mine, ...(mine && { clientMsgId: row.clientMsgId }) };
  // A deleted row ends here with its id, seq and author. Deleting empties text and media but
  // leaves poll or ride on the row, so this early return is what keeps the cards from being sent.
  if (row.deleted) return { ...head, deleted: true, text: null };
  const quoted = row.replyToId ? chat.messages.find((one) => one.id === row.replyToId) : undefined;
  return {
    ...head,
    text,
    edited,
    media,
    linkPreview,
    reactions: reactionsOf(row, ask.me.id),
    ...(row.forwardedFrom && { fwd: { name: row.forwardedFrom } }),
    ...(poll && { kind: 'poll' as const, card: pollCard(ask, poll) }),
    ...(ride && { kind: 'ride' as const, card: rideCard(ask, ride, userId) }),
    ...(row.cardOfRequest && { service: serviceCard(ask, row.cardOfRequest) }),
    ...(row.noteOnRequest && {
      serviceNote: { requestId: row.noteOnRequest, number: requestRow(ask, row.noteOnRequest)?.number },
    }),
    replyTo: quoted && {
      id: quoted.id,
      userId: quoted.userId,
      mine: quoted.userId === ask.me.id,
      text: quoted.deleted ? null : previewText(quoted),
    },
  };
}

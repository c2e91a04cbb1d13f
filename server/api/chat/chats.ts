/*
 * Serves the rider's list of chats, opens direct and group chats, and keeps what concerns a seat:
 * read position, typing, leaving. A chat is listed while the rider has a seat not marked as left
 * and still holds a role, so losing the role hides it even though the seat remains. Opening a chat
 * goes through `enter`, which checks access and clears the mark.
 */
import { type ChatsReply } from '@/chat/records';
import { type ChatRow, directChat, groupChat, lastSeqOf, seatOf } from '@server/world/chats/rows';
import { areFriends } from '@server/world/friends';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { chatOf, managedChat, rolesIn } from './access';
import { summaryOf, unreadIn } from './records';

const listed = ({ world, me }: Ask): ChatRow[] =>
  world.chats.rows.filter((chat) => {
    const seat = chat.seats[me.id];
    return seat && !seat.left && rolesIn(world, chat).has(me.id);
  });

/** Puts the chat into the rider's list, or back into it. */
function enter(ask: Ask, { id }: ChatRow) {
  // The id is handed over because `params.id` in these routes names an event or a club, or is
  // absent. `chatOf` refuses those without a role, so a group's chat opens for its own people.
  seatOf(chatOf(ask, id), ask.me.id).left = false;
  return { chat: { id } };
}

/** Bans of a club's chat come by the events' path too, with the club's id. */
const chatOfSubject = (ask: Ask): ChatRow => {
  const chat = ask.world.chats.rows.find(({ subjectId }) => subjectId === ask.params.id);
  if (!chat) throw new Refusal(404, 'Чат не найден');
  // The chat is passed on for the same reason: by default `managedChat` would look up the path's
  // id as a chat.
  return managedChat(ask, chat);
};

export const chats: Family = {
  'GET /chats': (ask): ChatsReply => ({
    chats: listed(ask)
      .map((chat) => summaryOf(ask, chat))
      .sort((a, b) => (b.pinnedAt ?? '').localeCompare(a.pinnedAt ?? '') || b.at!.localeCompare(a.at!)),
  }),

  'GET /chats/unread': (ask) => ({
    count: listed(ask)
      .filter(({ seats }) => !seats[ask.me.id]?.muted && !seats[ask.me.id]?.archived)
      .reduce((sum, chat) => sum + unreadIn(chat, ask.me.id), 0),
  }),

  'POST /chats/dm'(ask) {
    const { world, me } = ask;
    const peer = rowOf(world.accounts, ask.body.userId, 'Райдер не найден');
    if (peer.id === me.id) throw new Refusal(400, 'Нельзя написать самому себе');
    // Worked out before `directChat` is called, so it speaks of chats that existed before this
    // request.
    const known = world.chats.rows.some(({ pair }) => pair?.includes(me.id) && pair.includes(peer.id));
    const isRequest = !known && !areFriends(world, me.id, peer.id);
    // Friends and pairs with a known chat skip the policy. A peer who has set none accepts
    // everybody.
    if (isRequest && (world.chats.dmPolicy[peer.id] ?? 'all') !== 'all') {
      throw new Refusal(403, 'Этот райдер принимает сообщения только от друзей');
    }
    const chat = directChat(world.chats, me.id, peer.id);
    // While this is set, `whyNotWrite` stops the sender once the chat holds three messages.
    if (isRequest) chat.requestBy = me.id;
    return enter(ask, chat);
  },

  'GET /events/:id/chat': (ask) =>
    enter(ask, groupChat(ask.world.chats, 'event', String(rowOf(ask.world.events.rows, ask.params.id).id))),
  'GET /teams/:id/chat': (ask) =>
    enter(ask, groupChat(ask.world.chats, 'team', rowOf(ask.world.clubs, ask.params.id).id)),

  'POST /chats/:id/read'(ask) {
    const chat = chatOf(ask);
    // Marks the chat as read up to its last message, whichever the rider has actually seen.
    Object.assign(seatOf(chat, ask.me.id), { readSeq: lastSeqOf(chat), readAt: now() });
    return { ok: true };
  },

  'POST /chats/:id/typing'(ask) {
    seatOf(chatOf(ask), ask.me.id).typingAt = now();
    return { ok: true };
  },

  'POST /chats/:id/accept'(ask) {
    const chat = chatOf(ask);
    // The one who asked cannot accept their own request; the call changes nothing and still
    // answers ok.
    if (chat.requestBy !== ask.me.id) delete chat.requestBy;
    return { ok: true };
  },

  'POST /events/:id/chat/ban'(ask) {
    // The id is taken from the account found, since `banned` is searched by strict equality and
    // the body may hold it in another form.
    chatOfSubject(ask).banned.push(rowOf(ask.world.accounts, ask.body.userId).id);
    return { ok: true };
  },

  'DELETE /events/:id/chat/ban/:userId'(ask) {
    // All entries of that id go, so one call lifts a ban that was added twice.
    remove(chatOfSubject(ask).banned, (id) => id === Number(ask.params.userId));
    return { ok: true };
  },
};

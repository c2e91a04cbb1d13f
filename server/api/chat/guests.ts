/*
 * Brings guests into group chats, either picked by someone inside or arriving with the chat's
 * link. Both ways end in `admit`, which adds a guest and reopens the seat. The link lives in
 * `chat.invite`, one for the whole chat, and resetting it replaces the token that `linkedChat`
 * searches for. The two link routes at the end need no role in the chat: the token stands in for
 * it.
 */
import { randomUUID } from 'node:crypto';

import { type ChatInviteLink, type ChatInvitePreview } from '@/chat/infoRecords';
import { ORIGIN } from '@server/http/api';
import { personOf } from '@server/world/accounts';
import { type ChatRow, seatOf } from '@server/world/chats/rows';
import { areFriends } from '@server/world/friends';

import { type Ask, type Family, Refusal, remove } from '../ask';
import { canWrite, chatOf, eventOfChat, managedChat, rolesIn, runsChat } from './access';
import { subjectRecord } from './records';

// Guests of a group chat: invited as friends, or let in by its link.

/** Whoever may write, but for the guests themselves. */
export const canInvite = ({ world, me }: Ask, chat: ChatRow): boolean =>
  chat.kind !== 'dm' && canWrite(world, chat, me.id) && rolesIn(world, chat).get(me.id) !== 'guest';

/**
 * `chatOf` comes first, so outsiders get its refusal and guests get this one.
 */
function invitingChat(ask: Ask): ChatRow {
  const chat = chatOf(ask);
  if (!canInvite(ask, chat)) throw new Refusal(403, 'Приглашать в этот чат нельзя');
  return chat;
}

/**
 * The last 12 characters of a UUID are its final group, so the token has no dashes.
 */
const newLink = ({ me }: Ask) => ({ token: randomUUID().slice(-12), by: me.id });

function linkedChat({ world, params }: Ask): ChatRow {
  const chat = world.chats.rows.find(({ invite }) => invite && invite.token === params.token);
  if (!chat) throw new Refusal(404, 'Ссылка устарела или её сбросили. Попросите новую.');
  return chat;
}

function admit({ world }: Ask, chat: ChatRow, userId: number) {
  // Someone who already has a role is not added, or they would stay behind as a guest after losing
  // that role.
  if (!rolesIn(world, chat).has(userId)) chat.guests.push(userId);
  // Runs for those with a role too: a member who left the chat returns this way.
  seatOf(chat, userId).left = false;
}

export const chatGuests: Family = {
  'POST /chats/:id/guests'(ask) {
    const { world, me, body } = ask;
    const chat = invitingChat(ask);
    // Ids are made numbers before the set removes repeats, so ["7", 7] counts once. Those who are
    // no friends or are in the chat already are skipped without an error, and `added` tells who
    // remained.
    const added = [...new Set<number>((body.userIds ?? []).map(Number))].filter(
      (id) => areFriends(world, me.id, id) && !rolesIn(world, chat).has(id),
    );
    for (const id of added) admit(ask, chat, id);
    return { added };
  },

  'DELETE /chats/:id/guests/:userId'(ask) {
    // This touches the guest list alone. A person who also has a role from the club or event keeps
    // access.
    remove(managedChat(ask).guests, (id) => id === Number(ask.params.userId));
    return { ok: true };
  },

  'GET /chats/:id/invite-link'(ask): ChatInviteLink {
    const chat = invitingChat(ask);
    // An existing link is handed out again, so `by` stays with whoever asked first and the preview
    // names them as inviter.
    chat.invite ??= newLink(ask);
    return { url: `${ORIGIN}/c/${chat.invite.token}`, canReset: runsChat(ask.world, chat, ask.me.id) };
  },

  'POST /chats/:id/invite-link/reset'(ask) {
    // The old token stops working at once, and the inviter becomes the one who reset it. Guests
    // already let in stay.
    managedChat(ask).invite = newLink(ask);
    return { ok: true };
  },

  'GET /chat-invite/:token'(ask): ChatInvitePreview {
    const { world, me } = ask;
    const chat = linkedChat(ask);
    const { title, iconUrl } = subjectRecord(ask, chat)!;
    const event = eventOfChat(world, chat);
    // `already` is false for someone with a role who has left, so they can join again.
    return {
      chat: {
        id: chat.id,
        kind: chat.kind,
        title,
        iconUrl,
        ...(event ? { eventId: event.id, startDate: event.startDate } : { teamId: chat.subjectId }),
      },
      inviter: { name: personOf(world, chat.invite!.by).name },
      banned: chat.banned.includes(me.id),
      already: rolesIn(world, chat).has(me.id) && !chat.seats[me.id]?.left,
    };
  },

  'POST /chat-invite/:token/join'(ask) {
    const chat = linkedChat(ask);
    // Checked before `admit`, which itself knows nothing of bans.
    if (chat.banned.includes(ask.me.id)) throw new Refusal(403, 'Вас отстранили от этого чата');
    admit(ask, chat, ask.me.id);
    return { chatId: chat.id };
  },
};

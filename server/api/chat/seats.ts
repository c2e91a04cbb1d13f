/*
 * Keeps each rider's private settings: pin, mute, archive and leave for a single chat, and the two
 * policies on who may write to them or see their time. Chat settings are written to the rider's
 * seat in that chat, policies to tables keyed by user id, so one rider's choice does not alter
 * another's.
 */
import { type ChatPolicy } from '@/chat/infoRecords';
import { lastSeqOf, type Seat, seatOf } from '@server/world/chats/rows';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal } from '../ask';
import { chatOf } from './access';

// What a rider settles for themselves alone: a chat's place in their list, and who may reach them.

function changeSeat(ask: Ask, fields: Partial<Seat>) {
  // Returns just the fields written, which most of these routes send back as their whole answer.
  Object.assign(seatOf(chatOf(ask), ask.me.id), fields);
  return fields;
}

const POLICIES: ChatPolicy[] = ['all', 'contacts', 'none'];

/**
 * Builds a matching pair of read and write routes over one table; a rider who never chose reads as
 * 'all'.
 */
const policy = (path: string, table: 'dmPolicy' | 'seenPolicy'): Family => ({
  [`GET ${path}`]: ({ world, me }: Ask) => ({ policy: world.chats[table][me.id] ?? 'all' }),
  [`PUT ${path}`]({ world, me, body }: Ask) {
    if (!POLICIES.includes(body.policy)) throw new Refusal(400, 'Такой настройки нет');
    world.chats[table][me.id] = body.policy;
    return { policy: body.policy };
  },
});

/**
 * Archiving also drops the pin, so a chat is not both at once by this route; taking it out of the
 * archive does not bring the pin back.
 */
export const chatSeats: Family = {
  'POST /chats/:id/pin-top': (ask) => changeSeat(ask, { pinnedAt: ask.body.pinned ? now() : null }),
  'POST /chats/:id/mute': (ask) => changeSeat(ask, { muted: Boolean(ask.body.muted) }),
  'POST /chats/:id/archive': (ask) =>
    changeSeat(ask, ask.body.archived ? { archived: true, pinnedAt: null } : { archived: false }),

  'POST /chats/:id/leave'(ask) {
    const chat = chatOf(ask);
    // Leaving a direct chat also records how far it had run. For other kinds the value is false,
    // and spreading false adds no field.
    const cleared = chat.kind === 'dm' && { clearedSeq: lastSeqOf(chat) };
    changeSeat(ask, { left: true, archived: false, pinnedAt: null, ...cleared });
    return { ok: true };
  },

  ...policy('/profile/dm-policy', 'dmPolicy'),
  ...policy('/profile/seen-policy', 'seenPolicy'),
};

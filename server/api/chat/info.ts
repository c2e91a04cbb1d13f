/*
 * Feeds the chat's details page: its people and settings, its attachments by type, its icon and
 * its mode. Reading asks for a role in the chat, while changing the icon or mode goes through
 * `managedChat`. Attachments are not stored as a list of their own; `entriesOf` derives them from
 * visible messages at each request.
 */
import { type AttachmentsReply, type ChatAttachmentEntry, type ChatDetails } from '@/chat/infoRecords';
import { linkParts } from '@/chat/links/links';
import { personOf } from '@server/world/accounts';
import { groupChat, type MessageRow } from '@server/world/chats/rows';
import { mediaUrl } from '@server/world/media';

import { type Family, keepUpload, rowOf } from '../ask';
import { chatOf, managedChat, peerOf, rolesIn, runsChat, visibleMessages } from './access';
import { canInvite } from './guests';
import { peerRecord, presenceOf, subjectRecord } from './records';

/** Messages, however many files each carries. */
const PAGE = 30;

/**
 * Links are taken from the text, everything else from the media. One message may give several
 * entries or none.
 */
function entriesOf(
  { id: msgId, createdAt, text, media = [] }: MessageRow,
  type: string | null,
): ChatAttachmentEntry[] {
  if (type === 'link') {
    // Text that looks like a link but does not parse is left out, as `new URL` would throw on it.
    return linkParts(text).flatMap(({ url }) =>
      url && URL.canParse(url) ? [{ msgId, createdAt, url, host: new URL(url).host }] : [],
    );
  }
  return media.flatMap(({ id, kind, url, thumbUrl, durationS, name, size, round }) => {
    // Voice and round items never appear. "file" keeps files, and any type other than "link" and
    // "file", even a missing one, keeps pictures and videos.
    if (kind === 'voice' || round || (kind === 'file') !== (type === 'file')) return [];
    return [
      { msgId, id, kind, url, ...(kind === 'file' ? { name, size, createdAt } : { thumbUrl, durationS }) },
    ];
  });
}

export const chatInfo: Family = {
  'GET /chats/:id/info'(ask): ChatDetails {
    const { world, me } = ask;
    const chat = chatOf(ask);
    const peer = peerOf(chat, me.id);
    // In a direct chat the other rider is described by `peer`, so the list of members stays empty.
    const people = peer ? [] : [...rolesIn(world, chat)];
    return {
      chat: {
        kind: chat.kind,
        muted: Boolean(chat.seats[me.id]?.muted),
        canManage: runsChat(world, chat, me.id),
        canInvite: canInvite(ask, chat),
        peer: peerRecord(ask, chat),
        event: subjectRecord(ask, chat),
        blocked: world.blocks.some(({ from, to }) => from === me.id && to === peer),
        peerSeen: peer ? presenceOf(ask, peer) : null,
      },
      members: people.map(([id, role]) => ({
        ...personOf(world, id),
        role,
        me: id === me.id,
        banned: chat.banned.includes(id),
        seen: presenceOf(ask, id),
        joined: Boolean(chat.seats[id]?.readAt),
      })),
    };
  },

  'GET /chats/:id/attachments'(ask): AttachmentsReply {
    const type = ask.query.get('type');
    // Without `before` the limit is Infinity, and the page starts at the newest message.
    const before = Number(ask.query.get('before') ?? Infinity);
    // Messages that yield no entry are dropped before paging, so they take no room in a page.
    // `filter` has made a new array, so `reverse` leaves the chat's own order alone.
    const carriers = visibleMessages(chatOf(ask), ask.me.id)
      .filter((message) => message.seq < before && entriesOf(message, type).length)
      .reverse();
    // With 31 carriers the page holds 30 and `nextBefore` is the seq of the 30th, the oldest
    // shown; the next request starts below it. With exactly 30 it is null.
    return {
      items: carriers.slice(0, PAGE).flatMap((message) => entriesOf(message, type)),
      nextBefore: carriers.length > PAGE ? carriers[PAGE - 1]!.seq : null,
    };
  },

  async 'POST /chats/:id/icon'(ask) {
    // The right is checked before the upload, so a refused rider leaves no file behind.
    const chat = managedChat(ask);
    chat.iconUrl = mediaUrl((await keepUpload(ask, 'file')).path);
    return { iconUrl: chat.iconUrl };
  },

  'DELETE /chats/:id/icon'(ask) {
    const chat = managedChat(ask);
    chat.iconUrl = null;
    // The reply shows the icon that `subjectRecord` gives once the chat has none of its own.
    return { iconUrl: subjectRecord(ask, chat)?.iconUrl };
  },

  'PATCH /events/:id/chat/mode'(ask) {
    const event = rowOf(ask.world.events.rows, ask.params.id);
    const chat = managedChat(ask, groupChat(ask.world.chats, 'event', String(event.id)));
    // Any value but "ANNOUNCE" opens the discussion. In announce mode `canWrite` lets just those
    // who run the chat write.
    chat.mode = ask.body.mode === 'ANNOUNCE' ? 'ANNOUNCE' : 'DISCUSSION';
    return { mode: chat.mode };
  },
};

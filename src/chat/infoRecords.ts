import { type Id, type Sent } from '@/core/api/record';
import { type Person } from '@/people/records';

import { type ChatKind, type ChatPeer, type ChatSubject, type Presence } from './records';

// What is known about a chat besides its messages: its people, its files, its invitation.

export type ChatMember = Person &
  Sent<{
    /** "member", "guest", or a role of the event's team or the club's administration. */
    role: string;
    banned: boolean;
    me: boolean;
    seen: Presence;
    /** Has opened the chat at least once. */
    joined: boolean;
  }>;

/** GET /chats/:id/info. Rights come from its flags, never from a role. */
export type ChatDetails = {
  chat: { kind: ChatKind } & Sent<{
    muted: boolean;
    canManage: boolean;
    canInvite: boolean;
    /** The viewer has blocked the peer. */
    blocked: boolean;
    peerSeen: Presence;
    peer: ChatPeer;
    event: ChatSubject;
  }>;
  members?: ChatMember[] | null;
};

export type AttachmentType = 'media' | 'file' | 'link';

/** A photo or video, a file, or a link (which has `host` and no `id`). */
export type ChatAttachmentEntry = { msgId: Id; url: string } & Sent<{
  id: Id;
  kind: 'image' | 'video' | 'file';
  thumbUrl: string;
  durationS: number;
  name: string;
  size: number;
  host: string;
  createdAt: string;
}>;

export type AttachmentsReply = Sent<{ items: ChatAttachmentEntry[]; nextBefore: string | number }>;

export type ChatInviteLink = { url: string; canReset?: boolean | null };

/** GET /chat-invite/:token */
export type ChatInvitePreview = {
  chat: { id: Id; kind: ChatKind } & Sent<{
    title: string;
    iconUrl: string;
    startDate: string;
    teamId: Id;
    eventId: Id;
  }>;
} & Sent<{ inviter: Sent<{ name: string }>; banned: boolean; already: boolean }>;

/** Who may write to the rider, and who sees when they were online. */
export type ChatPolicy = 'all' | 'contacts' | 'none';

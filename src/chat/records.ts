import { type Id, type Sent } from '@/core/api/record';
import { type Person } from '@/people/records';

import { type ChatPoll, type ChatServiceCard, type RideProposal } from './cardRecords';

/** Every kind but "dm" is a group chat. */
export type ChatKind = 'dm' | 'team' | 'event';

/** With "ANNOUNCE" only the organisers write. */
export type ChatMode = 'ANNOUNCE' | 'DISCUSSION';

/** A direct chat with somebody who is no friend, until it is answered. */
export type ChatRequest = 'incoming' | 'outgoing';

export type Presence = Sent<{ online: boolean; at: string }>;

export type ChatPeer = Person & Sent<{ deleted: boolean }>;

/** What a group chat belongs to. In a club's chat `id` is the club's. */
export type ChatSubject = { id: Id } & Sent<{
  title: string;
  iconUrl: string;
  /** False while the icon is the club's logo. */
  customIcon: boolean;
  /** "org" for whoever runs the chat. */
  role: string;
  mode: ChatMode;
  /** The event is over. */
  readOnly: boolean;
  /** The viewer may read, but not write. */
  banned: boolean;
}>;

/** A row of GET /chats. */
export type ChatSummary = { id: Id; kind: ChatKind } & Sent<{
  peer: ChatPeer;
  event: ChatSubject;
  /** The `text` of a poll begins with "📊 ", that of a ride proposal with "🏁 ". */
  last: Sent<{ text: string; mine: boolean; by: string; deleted: boolean }>;
  at: string;
  unread: number;
  muted: boolean;
  pinned: boolean;
  pinnedAt: string;
  archived: boolean;
  request: ChatRequest;
}>;

export type ChatsReply = Sent<{ chats: ChatSummary[] }>;

export type ChatMediaKind = 'image' | 'video' | 'file' | 'voice';

type MediaFacts = Sent<{
  w: number;
  h: number;
  /** Bytes. */
  size: number;
  durationS: number;
  /** A round video message. */
  round: boolean;
  /** The handle by which a message names an uploaded file. */
  token: string;
}>;

/** A file on the server. */
export type ChatMediaItem = { id: Id; kind: ChatMediaKind; url: string } & MediaFacts &
  Sent<{
    thumbUrl: string;
    name: string;
    /** Of a voice message: its loudness, 0 to 31. */
    wave: number[];
  }>;

/** A file on the phone that waits to be sent. Once it has a `token`, it is not uploaded again. */
export type ChatAttachmentDraft = {
  lid: string;
  kind: ChatMediaKind;
  uri: string;
  name: string;
  mime: string;
} & MediaFacts;

/** What a bubble shows: the phone's own file until the message has been stored. */
export type ChatAttachment = ChatMediaItem | ChatAttachmentDraft;

/** What a recorder hands over. */
export type Recorded = { uri: string; durationS: number };

export type RecordingMode = 'voice' | 'round';

export type ComposerRecording = {
  mode: RecordingMode;
  /** It goes on without a finger on the button. */
  locked: boolean;
  /** When the recorder really began; 0 while it prepares. */
  started: number;
};

export const MEDIA_PER_MSG = 10;

export type LinkPreview = { url: string; host: string } & Sent<{
  title: string;
  siteName: string;
  description: string;
  image: Sent<{ url: string; w: number; h: number }>;
}>;

export type Reaction = { emoji: string; count: number; mine?: boolean | null };

/** The message that another one answers. Its `text` is null once it has been deleted. */
export type Quote = { id: Id } & Sent<{ mine: boolean; userId: Id; text: string }>;

export type ChatMessage = {
  id: Id;
  /** Grows with each message of the chat: the order of the list, and the cursor of paging and polling. */
  seq: number;
  userId: Id;
  createdAt: string;
} & Sent<{
  mine: boolean;
  text: string;
  edited: boolean;
  deleted: boolean;
  /** On the viewer's own: the id that the sending phone gave it. */
  clientMsgId: string;
  fwd: Sent<{ name: string }>;
  replyTo: Quote;
  media: ChatMediaItem[];
  reactions: Reaction[];
  kind: 'poll' | 'ride';
  card: ChatPoll | RideProposal;
  service: ChatServiceCard;
  serviceNote: Sent<{ requestId: Id; number: string | number }>;
  linkPreview: LinkPreview;
}>;

export type PinnedMessage = { id: Id } & Sent<{ userId: Id; text: string }>;

/** The chat as a whole. Its fields stand beside the messages in the first page and in every tick. */
export type ChatMeta = {
  kind: ChatKind;
  event: ChatSubject | null;
  /** Who may not write; filled for those who run the chat. */
  banned: Id[];
  peer: ChatPeer | null;
  request: ChatRequest | null;
  canWrite: boolean;
  muted: boolean;
  peerReadAt: string | null;
  pinned: PinnedMessage | null;
  typing: Id[];
  peerSeen: Presence | null;
  canPin: boolean;
  /** The viewer's profile has no name yet. */
  needName: boolean;
  /** The emoji that the chat offers. */
  reactions: string[];
  editHours: number;
};

export type ChatUsers = Record<string, Sent<{ name: string; avatarUrl: string }>>;

/** GET /chats/:id/messages: the newest page, the one `before` a `seq`, or what has come `after` one. */
export type MessagesReply = Sent<
  ChatMeta & {
    /** Oldest first. */
    messages: ChatMessage[];
    users: ChatUsers;
    hasMore: boolean;
    /** The server's clock, which the next tick sends back as `since`. */
    now: string;
    deleted: Id[];
    changed: ChatMessage[];
  }
>;

/** The answer to a new message, an edit, a vote. `accepted`: the message has answered the peer's request. */
export type MessageReply = Sent<{ message: ChatMessage; accepted: boolean }>;

export type ForwardReply = Sent<{ sent: Id[]; failed: Sent<{ error: string }>[] }>;

export type SearchReply = Sent<{ messages: ChatMessage[]; users: ChatUsers }>;

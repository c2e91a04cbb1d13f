import { type Id, type Sent } from '@/core/api/record';

/** A chat in an outside messenger. `label` stands in place of the messenger's name. */
export type ChatLink = { kind: string; url: string; label?: string | null };

export type EventRegulation = { kind: 'FILE' | 'LINK'; url: string; name?: string | null };

/** The event's chat in the app. */
export type EventChatSummary = Sent<{
  /** With "ANNOUNCE" only the organiser writes. */
  mode: string;
  readOnly: boolean;
  faces: ({ id: Id } & Sent<{ name: string; avatarUrl: string }>)[];
  members: number;
  unread: number;
  last: Sent<{ by: string; mine: boolean; text: string; at: string }>;
}>;

import { type Id, type Sent } from '@/core/api/record';

/** GET /teams/:id/chat-preview */
export type ClubChatPreview = Sent<{
  chatId: Id;
  unread: number;
  poll: Sent<{ question: string; voted: boolean }>;
  last: Sent<{ mine: boolean; by: string; text: string }>;
  ride: Sent<{ title: string; startsAt: string }>;
  /** The page shows no card of the chat. */
  disabled: boolean;
}>;

export type RideAnswer = 'GOING' | 'DECLINED';

/** A ride of the community. Its `id` is the event's. */
export type ClubRide = { id: Id } & Sent<{
  title: string;
  startDate: string;
  city: string;
  myRsvp: RideAnswer | 'PENDING';
  goingCount: number;
  /** Of some of them. */
  goingNames: string[];
}>;

/** A post of the community's own feed. */
export type TeamPost = Sent<{
  id: Id;
  author: string;
  avatarUrl: string;
  createdAt: string;
  text: string;
  imageUrl: string;
  pinned: boolean;
  liked: boolean;
  likes: number;
  comments: number;
}>;

export type TeamComment = { id: Id } & Sent<{ author: string; avatarUrl: string; text: string }>;

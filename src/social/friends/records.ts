import { type Id, type Sent } from '@/core/api/record';
import { type Person } from '@/people/records';

/** "incoming": they have asked the rider. "outgoing": the rider has asked them. */
export type Relation = 'none' | 'incoming' | 'outgoing' | 'friend' | 'blocked';

/** Somebody offered for friendship: by a search, the phone book, a suggestion or a shared event. */
export type RiderCandidate = Person &
  Sent<{
    /** The key of every friend request. */
    ostraId: string;
    status: Relation;
    bike: string;
    city: string;
    mutualCount: number;
    sharedClub: string;
    /** Why the server suggests them. */
    reasonText: string;
    /** The digest of the phone book that they matched. */
    hash: string;
    /** Put beside them on the phone: the server never learns it. */
    bookName: string;
  }>;

/** Incoming or outgoing. `id` is the request's own, `user_id` the other rider's. */
export type FriendRequest = { id: Id; user_id: Id } & Sent<{
  name: string;
  avatarUrl: string;
  bike: string;
  city: string;
  team: string;
}>;

export type BlockedPerson = { friendship_id: Id } & Sent<{ name: string; avatarUrl: string }>;

export type RequestsReply = Sent<{ requests: FriendRequest[]; count: number }>;
export type OutgoingReply = Sent<{ outgoing: FriendRequest[] }>;
export type BlockedReply = Sent<{ blocked: BlockedPerson[] }>;
export type SearchReply = Sent<{ users: RiderCandidate[] }>;
export type SuggestionsReply = Sent<{ suggestions: RiderCandidate[] }>;
export type ContactDiscoveryRequest = { hashes: string[] };
export type DiscoveryReply = Sent<{ contacts: RiderCandidate[] }>;
export type CoRiders = Sent<{ event: Sent<{ title: string; startDate: string }>; riders: RiderCandidate[] }>;
export type BatchReply = Sent<{ sent: Sent<{ ostraId: string; status: string }>[]; sentCount: number }>;

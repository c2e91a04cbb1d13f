import { type Id, type Sent } from '@/core/api/record';

type Person = { userId: Id } & Sent<{ name: string; avatarUrl: string }>;

export type RaceParticipant = Person &
  Sent<{ registrationId: string; bike: string; className: string; startNumber: number; status: string }>;

/** Somebody who takes part in a tour or a training. */
export type EventParticipant = Person &
  Sent<{
    bike: string;
    team: string;
    isMe: boolean;
    online: boolean;
    /** `ready` goes from 0 to 5. */
    stats: Sent<{ ready: number; tours: number; rides: number }>;
  }> &
  FriendlyPart;

type FriendlyPart = Sent<{
  /** "GOING", "MAYBE", "DECLINED", or "PENDING" until the invitation is answered. */
  status: string;
  isHost: boolean;
  /** Of the rider's track for this ride; may be 0. */
  rodeKm: number;
  /** Marked as present without a track, or as not gone. */
  attended: boolean;
  live: { online?: boolean };
}>;
export type FriendlyParticipant = EventParticipant;

/** `matched` are those that a search has found. */
export type ParticipantCounts = Sent<
  Record<'admitted' | 'online' | 'rode' | 'going' | 'maybe' | 'pending' | 'matched', number> & {
    hasMore: boolean;
  }
>;

/** The event's team as its riders see it. */
export type EventTeamMember = Person &
  Sent<{
    /** "org", "judge", "marshal", "tech", "lead", "coach", "tail". */
    role: string;
    /** Also gives technical help. */
    tech: boolean;
    note: string;
    online: boolean;
  }>;

/** The event's staff as its organiser sees it. */
export type EventStaffMember = Person & { id: Id } & Sent<{
    phone: string;
    /** "BOTH", "ORGANIZER", "MODERATOR", "GUIDE", "TECH", "MARSHAL". */
    role: string;
    /** A guide's: begins with "LEAD", "TAIL" or "COACH", and holds "TECH" when the guide is the mechanic too. */
    kind: string;
  }>;

/** The answer of `GET /events/:id/admins`. */
export type EventStaffTeam = Sent<{
  admins: EventStaffMember[];
  owner: Person;
  canManage: boolean;
  ownerIsMe: boolean;
  /** Where it is sent, it decides what only the owner may do. */
  isOwner: boolean;
}>;

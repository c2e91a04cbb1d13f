import { type Id, type Sent } from '@/core/api/record';

type Person = { userId: Id } & Sent<{ name: string; avatarUrl: string }>;

export type InviteCandidate = Person &
  Sent<{
    ostraId: string;
    phone: string;
    bike: string;
    team: string;
    invited: boolean;
    /** The name of a club of theirs that holds an invitation. */
    clubInvited: string;
    /** Has booked or registered. */
    booked: boolean;
  }>;

export type InviteClub = { id: Id; name: string } & Sent<{
  logoUrl: string;
  members: InviteCandidate[];
  canInviteClub: boolean;
  clubInvited: boolean;
  invitedInfo: Sent<{ at: string; by: string; answered: number; members: number }>;
}>;

export type InvitedRider = Person &
  Sent<{
    /** "GOING", "MAYBE", "DECLINED", "PENDING". */
    status: string;
    host: boolean;
    /** Has ridden it. */
    finished: boolean;
    /** While on the track. The battery is in per cent. */
    live: Sent<{ online: boolean; contactAgeSec: number; battery: number; lowPower: boolean }>;
  }>;

/** The answer of `GET /events/:id/invite-candidates`. */
export type InviteCandidates = Sent<{
  frequent: InviteCandidate[];
  contacts: InviteCandidate[];
  teams: InviteClub[];
  already: InvitedRider[];
}>;

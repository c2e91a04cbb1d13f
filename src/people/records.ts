import { type Id, type Sent } from '@/core/api/record';

/** The least that any list knows of a rider. */
export type Person = { id: Id } & Sent<{ name: string; avatarUrl: string }>;

export type RiderStats = Sent<{
  /** The readiness, 0 to 5. */
  ready: number;
  tours: number;
  rides: number;
}>;

/** A row of GET /friends. `id` is the friend's own. */
export type FriendSummary = Person & { friendship_id: Id } & Sent<{
    bike: string;
    city: string;
    /** The name of the friend's team or club. */
    team: string;
    ostraId: string;
    regionGroup: string;
    /** On the track now. */
    live: boolean;
    ridesTogether: number;
    lastTogetherAt: string;
    stats: RiderStats;
  }>;

export type FriendsReply = Sent<{ friends: FriendSummary[]; myRegionGroup: string }>;

export type TeamRole = 'OWNER' | 'ADMIN' | 'MODERATOR' | 'TREASURER' | 'MECHANIC' | 'MEMBER';

/** A team or a club as lists show it. The catalogue fills what helps to choose one, the own list the membership. */
export type CommunitySummary = { id: Id; name: string } & Sent<{
  /** "клуб", or any other word for a team. */
  label: string;
  logoUrl: string;
  city: string;
  region: string;
  regionGroup: string;
  memberCount: number;
  visibility: 'open' | 'request';
  myStatus: 'member' | 'requested' | 'invited';
  mine: boolean;
  role: TeamRole;
  friends: { count: number; sample?: Person[] | null };
  /** `startDate` in the catalogue; `id`, `date` and `riders` in the own list. */
  nextRide: Sent<{ id: Id; title: string; startDate: string; date: string; riders: number }>;
  /** Events of the last thirty days. */
  activity30: number;
  isPrimary: boolean;
  /** What is new there for the rider. */
  badge: number;
}>;

export type TeamsReply = Sent<{ teams: CommunitySummary[] }>;

export type ReadinessKey = 'profile' | 'vehicle' | 'document' | 'ride' | 'notify';

/** `n` of five things are done. Which ones, the server tells only their owner. */
export type RiderReadiness = Sent<{ n: number } & Record<ReadinessKey, boolean>>;

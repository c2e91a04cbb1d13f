import { type Id, type Sent } from '@/core/api/record';
import { type TeamRole } from '@/people/records';

export type TeamMember = { userId: Id } & Sent<{
  name: string;
  avatarUrl: string;
  role: TeamRole;
  roleTitle: string;
  rating: number;
}>;

export type TeamRight =
  'editTeam' | 'manageRequests' | 'moderate' | 'setRole' | 'kick' | 'merch' | 'viewAudit';

/** A block of the page that the community can switch off. */
export type FeatureKey = 'merch' | 'standings' | 'analytics';

/** GET /teams/:id */
export type TeamRecord = Sent<{
  id: Id;
  name: string;
  /** "клуб", or any other word for a team. */
  label: string;
  city: string;
  region: string;
  description: string;
  logoUrl: string;
  /** Anything but "open" is by request. */
  visibility: 'open' | 'request';
  features: Sent<Record<FeatureKey, boolean>>;
  memberCount: number;
  members: TeamMember[];
  friendsIn: number;
  /** Absent for a visitor. */
  myRole: TeamRole;
  myRoleTitle: string;
  perms: Sent<Record<TeamRight, boolean>>;
  myRequest: Sent<{ status: 'pending' | 'declined'; reason: string }>;
  /** `mine`: the ownership is offered to the one who asks. */
  pendingTransfer: { id: Id } & Sent<{ mine: boolean; toName: string }>;
}>;

export type TeamInvite = { id: Id; teamId: Id } & Sent<{ teamName: string; logoUrl: string }>;
export type JoinRequest = { id: Id; teamId: Id } & Sent<{
  teamName: string;
  userName: string;
  avatarUrl: string;
}>;
export type TransferOffer = { id: Id } & Sent<{ teamName: string; fromName: string }>;

/** GET /teams/my/requests: what waits for the rider's answer. */
export type TeamInbox = Sent<{
  invites: TeamInvite[];
  requests: JoinRequest[];
  transferOffers: TransferOffer[];
}>;

export type ClubBarrier = { uid: string } & Sent<{ name: string; address: string }>;
export type BarriersReply = Sent<{ barriers: ClubBarrier[] }>;

export type StageRider = { userId: Id } & Sent<{
  place: number;
  name: string;
  className: string;
  points: number;
}>;
export type Stage = { eventId: Id } & Sent<{
  title: string;
  date: string;
  points: number;
  riders: StageRider[];
}>;
type Standing = Sent<{ rank: number; points: number; riders: number; events: number }>;
export type StandingsRow = Standing & { teamId: Id } & Sent<{ name: string }>;

/** GET /teams/:id/standings */
export type TeamStandings = Sent<{
  season: string | number;
  /** The community's own place; none while it has no points. */
  me: Standing;
  stages: Stage[];
  table: StandingsRow[];
}>;

import { type Id, type Sent } from '@/core/api/record';
import { type Post } from '@/feed/records';
import { type RiderReadiness } from '@/people/records';
import { type SocialLink } from '@/profile/records';

/** A title or a regalia that riders list about themselves. */
export type ProAchievement = Sent<{ title: string; desc: string }>;

export type PassportUser = Sent<{
  name: string;
  avatarUrl: string;
  city: string;
  /** The racing number. */
  number: string | number;
  ostraId: string;
  /** Only for a rider without `teams`. */
  team: string;
  rating: number;
}>;

export type PassportSummary = Sent<{
  km: number;
  hours: number;
  outings: number;
  /** "Cities" are regions, named as in `RU_REGIONS`. */
  citiesCount: number;
  cities: string[];
  podiums: number;
  tracksPublished: number;
  posts: number;
  /** Of the last 90 days. */
  reach90: Sent<Record<'views' | 'followers' | 'outings' | 'posts', number>>;
}>;

export type Participation = Sent<
  Record<'races' | 'racesFinished' | 'trainings' | 'tours' | 'rating', number>
>;

export type PassportTeam = Sent<{ id: Id; name: string; isPrimary: boolean }>;

/** `id` is a ride's or an event's, as `src` says. */
export type PassportOuting = { src: 'RIDE' | 'EVENT'; id: Id } & Sent<{
  type: string;
  title: string;
  city: string;
  date: string;
  km: number;
}>;

export type PassportVehicle = { id: Id } & Sent<{
  name: string;
  year: number;
  motoHours: number;
  lastService: string;
  /** How many works are. */
  overdue: number;
  /** "ok", "attention" */
  health: string;
}>;

export type PassportAwards = Sent<{
  earned: ({ key: string } & Sent<{ label: string; iconUrl: string }>)[];
  earnedCount: number;
  total: number;
}>;

/** The reply of GET /profile/stats and of GET /users/:id/stats. */
export type PassportStats = Sent<{
  user: PassportUser;
  summary: PassportSummary;
  stats: Participation;
  teams: PassportTeam[];
  /** Without it the rider cannot be followed. */
  isFollowing: boolean;
  isAmbassador: boolean;
  socials: SocialLink[];
  followers: number;
  readiness: RiderReadiness;
  motorcycles: PassportVehicle[];
  motoHealth: string;
  outings: PassportOuting[];
  proAchievements: ProAchievement[];
  achievements: PassportAwards;
}>;

export type PassportPosts = Sent<{ total: number; posts: Post[] }>;

/** `status`: "ACCEPTED", "INCOMING" (the rider has asked the viewer), "OUTGOING" or "NONE". */
export type FriendshipStatus = Sent<{ status: string; friendshipId: Id }>;
